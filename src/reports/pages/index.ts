export { jsonForPage } from '../../trelliskit/rules/json';
export { getErrorPage } from './error-page';
export { withNotice } from './notice';
export { noElectronicVersion, reasonOfReport, unreachable } from './reasons';
export {
  type DrawnRecord,
  getReportNameWithReportType,
  type ReportAnswer,
  type ReportTemplate,
  ReportTypeEnum,
  reportsIn,
} from './records';
export { getPreDataForTemWithDocDic, getTemplate, reportPage } from './report-page';
export { getRequestUrl } from './request-url';
export { reportSettings } from './settings';
export { template } from './templates';
