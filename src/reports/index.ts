import { medicineRoutes } from '../medicines';
import { textOf } from '../trelliskit/rules/json';
import { lazyScreens } from '../trelliskit/screens/lazy';
import type { Routes } from '../trelliskit/screens/navigation';
import type { Route } from '../trelliskit/screens/service';
import type { Service } from '../trelliskit/service';
import type { LockedPdf } from './viewer/pdf';
import type { ReportRecord } from './viewer/record';
import { type ReportViewerParams, withViewerDefaults } from './viewer/viewerParams';

export { reportEndpoints } from './endpoints';
export { reportOperations } from './operations';
export { reportErrorMessageOf } from './pages/error-messages';
export { getReportNameWithReportType, nonEmptyReportsOf, reportTitleOf } from './pages/records';
export { auditStatusHtmlPageOf, pictureHtmlPageOf } from './viewer/picture-page';
export type { ReportRecord } from './viewer/record';
export { FurthconsultInterfaceManager } from './viewer/request';
export { canSelectRecords, sendSelection } from './viewer/selection';
export { type ReportViewerParams, viewerParamsOf } from './viewer/viewerParams';

declare module '../trelliskit/screens/navigation' {
  interface Screens {
    Scanreport: ReportViewerParams;
    /** Alias of `Scanreport`. A host can pass this name as `targetPage` when it opens the home nursing service. */
    ScanReport: ReportViewerParams;
    PDFDisplayPage: { filePath: string };
    LookDcimWebview: { imageUrl: string };
    SelectPdfReportPage: { parmas: ReportRecord };
    /** Shows the original prescription form of an online order. `prescriptionInfo` holds the order's fields. */
    OriginalPrescriptionPage: { prescriptionInfo?: unknown };
  }
}

const viewerScreen = lazyScreens(() => import('./viewer/screens'));

/** The routes that a service needs to show reports: the viewer and the screens that its toolbar opens. */
export const reportRoutes = {
  Scanreport: lazyScreens(() => import('./viewer/ScanReportPage'))('ScanReportPage'),
  ScanReport: lazyScreens(() => import('./viewer/ScanReportPage'))('ScanReportPage'),
  PDFDisplayPage: viewerScreen('PDFDisplayPage'),
  LookDcimWebview: viewerScreen('LookDcimWebview'),
  SelectPdfReportPage: viewerScreen('SelectPdfReportPage'),
  ...medicineRoutes,
} satisfies Routes;

/**
 * Shows a bottom sheet for downloading a password-protected PDF. Some editions also offer to email the PDF.
 * Resolves to the saved file's path if the user chooses to read the PDF, or to `undefined` otherwise. The caller should
 * open the file in `PDFDisplayPage`.
 */
export const showPdfSheet = async (service: Service, pdf: LockedPdf) =>
  (await import('./viewer/toolBar/PdfSheet')).showPdfSheet(service, pdf);

/** The route that a service needs to show the original prescription form of an online order. */
export const originalPrescriptionRoutes = {
  OriginalPrescriptionPage: lazyScreens(() => import('./original/OriginalPrescriptionPage'))(
    'OriginalPrescriptionPage',
  ),
} satisfies Routes;

/**
 * Returns a route's name for usage analytics. For the report viewer, the name includes the report type, such as
 * "Scanreport_1". Pass `viewerName` to give the viewer a fixed name instead.
 */
export const usageRouteNameOf = ({ name, params }: Route, viewerName?: 'ScanReport'): string => {
  if (name !== 'Scanreport') return name;
  if (viewerName) return viewerName;
  const { records, index } = withViewerDefaults(params as ReportViewerParams);
  return `Scanreport_${textOf(records[index]?.reportType) || '未分类'}`;
};
