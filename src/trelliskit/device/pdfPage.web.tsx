import { fileAddress } from '../device/files';
import type { PdfPageProps } from './pdfPage';

/** A browser shows PDFs by itself, and asks for their passwords. */
export const PdfPage = ({ file }: PdfPageProps) => (
  <iframe title="PDF" src={fileAddress(file)} style={{ flex: 1, border: 0 }} />
);
