import { fileUrlOf } from '../device/files';
import type { PdfPageProps } from './pdfPage';

/**
 * Shows a PDF in the browser's built-in viewer. The `password` prop is unused, because the viewer asks the user for it.
 */
export const PdfPage = ({ fileName }: PdfPageProps) => (
  <iframe title="PDF" src={fileUrlOf(fileName)} style={{ flex: 1, border: 0 }} />
);
