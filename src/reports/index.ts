import { textOf } from '../trelliskit/rules/json';
import { screensOf } from '../trelliskit/screens/lazy';
import type { Routes } from '../trelliskit/screens/navigation';
import type { Route } from '../trelliskit/screens/service';
import { completed, type ReportHandOver } from './viewer/handOver';
import type { Fields, ReportRecord } from './viewer/record';

export { reportEndpoints } from './endpoints';
export { reports } from './operations';
export { handOverOf, type ReportHandOver } from './viewer/handOver';
export type { ReportRecord } from './viewer/record';
export { isChoosing, sendSelection } from './viewer/selection';

/** What the pages on medicines are given beside the medicine itself: whose prescription at which hospital it is. */
interface MedicineAsked {
  otherParam: Fields;
  hospitalNo?: string;
}

declare module '../trelliskit/screens/navigation' {
  interface Screens {
    Scanreport: ReportHandOver;
    PDFDisplayPage: { filePath: string };
    LookDcimWebview: { imageUrl: string };
    SelectPdfReportPage: { parmas: ReportRecord };

    // Still to come: pharmacies nearby, and how to take a medicine.
    NearHosPage: undefined;
    NearByHospitalsRILOM: undefined;
    MedicinalHerbDrugDetail: { parmas: Fields };
    DrugList: MedicineAsked;
    DrugDetail: MedicineAsked;
    UsageDetail: MedicineAsked;
  }
}

const screen = screensOf(() => import('./viewer/screens'));

/** What a service needs among its routes to show reports. */
export const reportRoutes = {
  Scanreport: screen('ScanReportPage'),
  PDFDisplayPage: screen('PDFDisplayPage'),
  LookDcimWebview: screen('LookDcimWebview'),
  SelectPdfReportPage: screen('SelectPdfReportPage'),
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
