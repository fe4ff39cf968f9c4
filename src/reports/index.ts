import { prescriptionRoutes } from '../medicines';
import { textOf } from '../trelliskit/rules/json';
import { screensOf } from '../trelliskit/screens/lazy';
import type { Routes } from '../trelliskit/screens/navigation';
import type { Route } from '../trelliskit/screens/service';
import type { Service } from '../trelliskit/service';
import { completed, type ReportHandOver } from './viewer/handOver';
import type { LockedPdf } from './viewer/pdf';
import type { ReportRecord } from './viewer/record';

export { reportEndpoints } from './endpoints';
export { reports } from './operations';
export { reasonOfReport } from './pages/reasons';
export { getReportNameWithReportType, reportsIn } from './pages/records';
export { handOverOf, type ReportHandOver } from './viewer/handOver';
export { picturePage, reviewPage } from './viewer/picture-page';
export type { ReportRecord } from './viewer/record';
export { FurthconsultInterfaceManager } from './viewer/request';
export { isChoosing, sendSelection } from './viewer/selection';

declare module '../trelliskit/screens/navigation' {
  interface Screens {
    Scanreport: ReportHandOver;
    /** The same, as hosts name it in consultations and nursing. */
    ScanReport: ReportHandOver;
    PDFDisplayPage: { filePath: string };
    LookDcimWebview: { imageUrl: string };
    SelectPdfReportPage: { parmas: ReportRecord };
    /** An online prescription order, as the platform has sent it. */
    OriginalPrescriptionPage: { prescriptionInfo?: unknown };
  }
}

const screen = screensOf(() => import('./viewer/screens'));

/** What a service needs among its routes to show reports, and all that they lead to. */
export const reportRoutes = {
  Scanreport: screensOf(() => import('./viewer/ScanReportPage'))('ScanReportPage'),
  ScanReport: screensOf(() => import('./viewer/ScanReportPage'))('ScanReportPage'),
  PDFDisplayPage: screen('PDFDisplayPage'),
  LookDcimWebview: screen('LookDcimWebview'),
  SelectPdfReportPage: screen('SelectPdfReportPage'),
  ...prescriptionRoutes,
} satisfies Routes;

/**
 * Offers to save or mail a PDF that the patient's ID number unlocks. Answers with the saved file that the user wants
 * to read: `open('PDFDisplayPage', { filePath })`.
 */
export const offerPdf = async (service: Service, pdf: LockedPdf) =>
  (await import('./viewer/toolBar/PdfSheet')).offerPdf(service, pdf);

/** What a service needs to show the sheet behind an online prescription order. */
export const originalPrescriptionRoutes = {
  OriginalPrescriptionPage: screensOf(() => import('./original/OriginalPrescriptionPage'))(
    'OriginalPrescriptionPage',
  ),
} satisfies Routes;

/**
 * Usage reports name the viewer by the type of the report that it was opened on; where a service has one name for
 * it, by that (`ScanReport` in consultations and nursing).
 */
export const reportPageName = ({ name, params }: Route, viewerName?: 'ScanReport'): string => {
  if (name !== 'Scanreport') return name;
  if (viewerName) return viewerName;
  const { records, index } = completed(params as ReportHandOver);
  return `Scanreport_${textOf(records[index]?.reportType) || '未分类'}`;
};
