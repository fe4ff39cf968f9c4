import { fileAddress } from '../device/files';
import type { PdfPageProps } from './pdfPage';

/** Shows a PDF in the browser's built-in viewer, which prompts for the password itself. */
export const PdfPage = ({ file }: PdfPageProps) => (
  <iframe title="PDF" src={fileAddress(file)} style={{ flex: 1, border: 0 }} />
);
