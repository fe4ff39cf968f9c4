import { textOf } from '../../trelliskit/rules/json';
import { defineService, type Route } from '../../trelliskit/screens/service';
import { readContext } from './context';
import { reportEndpoints } from './endpoints';
import { LookDcimWebview } from './pages/LookDcimWebview';
import { PDFDisplayPage } from './pages/PDFDisplayPage';
import { SelectPdfReportPage } from './pages/SelectPdfReportPage';

import { ScanReportPage } from './ScanReportPage';

export { useOpenReports } from './context';
export { AuditStatusImages, jpegOf, picturePage } from './picture-page';
export type { ReportRecord } from './record';
export { isChoosing, sendSelection } from './selection';
export { reportEndpoints };

/** What a service needs among its routes to show reports. */
export const reportRoutes = {
  Scanreport: ScanReportPage,
  PDFDisplayPage,
  LookDcimWebview,
  SelectPdfReportPage,
};

/** Usage reports name the viewer by the type of the report that it was opened on. */
export const reportPageName = ({ name }: Route): string => {
  if (name !== 'Scanreport') return name;
  const { records, index } = readContext();
  return `Scanreport_${textOf(records[index]?.reportType) || '未分类'}`;
};

export const ScanReportsRoot = defineService({
  endpoints: [reportEndpoints],
  routes: reportRoutes,
  report: route => `RN_${reportPageName(route)}`,
  firstReport: () => {
    const { records, index, query } = readContext();
    const type = records.length ? textOf(records[index]?.reportType) || '-1' : textOf(query.reportType);
    return `RN_Scanreport_${type}`;
  },
});
