export { jsonForPage } from '../../trelliskit/rules/json';
export { noElectronicVersionText, reportErrorMessage, unreachableText } from './error-messages';
export { getErrorPage } from './error-page';
export { withNotice } from './notice';
export {
  type BaseReportRecord,
  getReportNameWithReportType,
  type ReportResponse,
  type ReportTemplate,
  ReportTypeEnum,
  reportsIn,
} from './records';
export { getPreDataForTemWithDocDic, getTemplate, reportHtmlPage } from './report-page';
export { getRequestUrl } from './request-url';
export { reportSettings } from './settings';
export { pageTemplate } from './templates';
