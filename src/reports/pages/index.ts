export { jsonForPage } from '../../trelliskit/rules/json';
export { getErrorPage, noElectronicVersion, unreachable } from './error-page';
export {
  getReportNameWithReportType,
  type ReportAnswer,
  type ReportRecord,
  type ReportTemplate,
  ReportTypeEnum,
} from './records';
export { getPreDataForTemWithDocDic, getTemplate, reportPage } from './report-page';
export { getRequestUrl } from './request-url';
export { reportSettings } from './settings';
export { template } from './templates';
