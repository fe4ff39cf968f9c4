export { LookDcimWebview } from './pages/LookDcimWebview';
export { PDFDisplayPage } from './pages/PDFDisplayPage';
export { SelectPdfReportPage } from './pages/SelectPdfReportPage';
