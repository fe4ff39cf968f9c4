export { jsonForPage } from '../../trelliskit/rules/json';
export { noElectronicVersionText, reportErrorMessageOf, unreachableText } from './error-messages';
export { errorHtmlPage } from './error-page';
export { withNotice } from './notice';
export {
  type BaseReportRecord,
  getReportNameWithReportType,
  nonEmptyReportsOf,
  type ReportResponse,
  type ReportTemplate,
  ReportTypeEnum,
} from './records';
export { getPreDataForTemWithDocDic, getTemplate, reportHtmlPage } from './report-page';
export { getRequestUrl } from './request-url';
export { reportSettings } from './settings';
export { pageTemplate } from './templates';
