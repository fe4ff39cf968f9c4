import { type Failure, type Result, success } from '../../trelliskit/request';
import { type Fields, matchesCode, textOf } from '../../trelliskit/rules/json';
import { isOutcomeUnknown, UNREADABLE_RESPONSE } from '../../trelliskit/rules/result';
import type { Service } from '../../trelliskit/service';
import type { Operation } from '../../trelliskit/service/endpoints';
import { reportOperations } from '../operations';
import {
  errorHtmlPage,
  getRequestUrl,
  noElectronicVersionText,
  nonEmptyReportsOf,
  reportErrorMessageOf,
  reportHtmlPage,
  unreachableText,
  withNotice,
} from '../pages';
import {
  detectsHerbalPrescriptions,
  documentImageOperation,
  hospitalNoForOnSiteVisit,
  isMarkedOnSite,
  isOnlyInPdf,
  readsPdfFlagFromList,
  usesDoctorEndpoints,
} from '../rules';
import { auditStatusHtmlPageOf, pictureHtmlPageOf } from './picture-page';
import {
  documentFileKeyOf,
  isOnlineConsultationRecord,
  isUnapprovedUpload,
  type ReportRecord,
} from './record';
import { requestReports } from './request';

export interface LoadedReport {
  /**
   * The report's entry in the report list, updated from the loaded report:
   * - `pdfFileIsExist`, unless `readsPdfFlagFromList` applies.
   * - `medicinalHerb` and `decocting` of a herbal prescription, only if `detectsHerbalPrescriptions` applies.
   */
  record: ReportRecord;
  /** The complete page to show. This is an error page if, for example, the hospital has no layout for the report. */
  html: string;
  /** The response's fields, which include metadata such as image links and medication guides. */
  reportFields: Fields;
}

const noElectronicVersionFailure: Failure = { ok: false, code: noElectronicVersionText, message: '' };

function loadedReportOf(
  service: Service,
  listedRecord: ReportRecord,
  html: string,
  reportFields: Fields = {},
): Result<LoadedReport> {
  const record = readsPdfFlagFromList(service)
    ? listedRecord
    : { ...listedRecord, pdfFileIsExist: textOf(reportFields.pdfFileIsExist) || '0' };
  return success({ record, html, reportFields });
}

export const withReportMessage = (failure: Failure): Failure => ({
  ...failure,
  message: reportErrorMessageOf(isOutcomeUnknown(failure) ? unreachableText : failure.code, failure.message),
});

/**
 * Returns whether a failed load is worth retrying. The codes `noElectronicVersionText` and "47" both mean that the
 * report has no electronic version, so a retry can't succeed.
 */
export const isWorthRetrying = ({ code }: Failure) => !matchesCode(code, noElectronicVersionText, '47');

/** Loads a report and builds its HTML page. The hospital may store the report as data, markup or an image. */
export async function loadReport(service: Service, record: ReportRecord): Promise<Result<LoadedReport>> {
  try {
    if (isOnlineConsultationRecord(record))
      return await loadStructuredReport(service, record, onlineRequestFieldsOf(service, record));
    if (isUnapprovedUpload(record)) return loadedReportOf(service, record, auditStatusHtmlPageOf(record));
    if (matchesCode(record.existFlag, '0'))
      return await loadStructuredReport(service, record, hospitalRequestFieldsOf(record));
    if (matchesCode(record.existFlag, '2')) return await loadMarkupReport(service, record);
    return await loadPictureReport(service, record);
  } catch {
    return UNREADABLE_RESPONSE; // the response couldn't be turned into a page
  }
}

const hospitalRequestFieldsOf = ({ hospitalNo, patientId, reportNo, visitId }: ReportRecord): Fields => ({
  hospitalNo,
  patientId,
  reportNo,
  visitId,
  hpData: '0',
  rarFlag: '0',
});

function onlineRequestFieldsOf({ service, launchText }: Service, record: ReportRecord): Fields {
  const { reportType, docId, patientId, visitId, reportNo, hospitalNo } = record;
  if (matchesCode(reportType, '5')) return { pUserId: launchText('userId'), recipeOrderId: docId };
  if (!matchesCode(reportType, '6')) return { orderId: docId };
  if (!isMarkedOnSite(record)) return { medicalRecordId: docId };
  return { patientId, visitId, reportNo, hospitalNo: hospitalNoForOnSiteVisit(service, hospitalNo) };
}

async function loadStructuredReport(
  service: Service,
  record: ReportRecord,
  fields: Fields,
): Promise<Result<LoadedReport>> {
  const request = getRequestUrl(service, record) || undefined;
  if (!request?.requestUrlHomeStr) return noElectronicVersionFailure;
  const version = request.requestUrlHomeStrHeaders['api-version'] ?? '';
  const result = await requestReports(service, { url: request.requestUrlHomeStr, version }, fields);
  if (!result.ok) return result;
  const parsedReports = nonEmptyReportsOf(result.data, fields);
  const [firstReport] = parsedReports;
  if (!firstReport) return UNREADABLE_RESPONSE;

  const isHerbal =
    detectsHerbalPrescriptions(service) &&
    !isOnlineConsultationRecord(record) &&
    matchesCode(firstReport.recipeType, '2');
  const updatedRecord = isHerbal
    ? { ...record, medicinalHerb: true, decocting: firstReport.decocting }
    : record;
  const html = isOnlyInPdf(record)
    ? errorHtmlPage('tips', '本报告需要下载后查看')
    : reportHtmlPage(service, updatedRecord, { errCode: '0', errMsg: result.message, data: parsedReports });
  return loadedReportOf(service, updatedRecord, html, firstReport);
}

async function loadMarkupReport(service: Service, record: ReportRecord): Promise<Result<LoadedReport>> {
  const operation = usesDoctorEndpoints(service)
    ? reportOperations.kDoc_GetMedical_list
    : reportOperations.kGetMedical_list;
  const fields = hospitalRequestFieldsOf(record);
  const result = await requestReports(service, operation, fields);
  if (!result.ok) return result;
  const parsedReports = nonEmptyReportsOf(result.data, fields);
  const reportsOrMarkup = parsedReports.length ? parsedReports : textOf(result.data).trim();
  if (!reportsOrMarkup) return UNREADABLE_RESPONSE;
  return loadedReportOf(
    service,
    record,
    reportHtmlPage(service, record, { errCode: '0', errMsg: result.message, data: reportsOrMarkup }),
    parsedReports[0],
  );
}

async function loadPictureReport(service: Service, record: ReportRecord): Promise<Result<LoadedReport>> {
  const result = await requestDocumentImage(service, documentImageOperation(service, record), record);
  if (!result.ok) return result;
  const [report] = nonEmptyReportsOf(result.data);
  if (!report) return UNREADABLE_RESPONSE;
  const picturePage = pictureHtmlPageOf(report);
  // A report without a picture also counts as loaded, so that the toolbar can offer its PDF and medical images.
  const html = picturePage ? withNotice(service, picturePage) : errorHtmlPage('tips', '该报告暂无图片');
  const { reportValue: _, ...reportFields } = report;
  return loadedReportOf(service, record, html, reportFields);
}

/** Requests a document's image, which is returned as base64 in `reportValue`. */
export const requestDocumentImage = (service: Service, operation: Operation, record: ReportRecord) => {
  const { hospitalNo, patientId, reportNo, visitId, resourceFlag } = record;
  return requestReports(service, operation, {
    hospitalNo,
    fileType: '0',
    docrowkey: documentFileKeyOf(record),
    resourceFlag,
    patientId,
    reportNo,
    visitId,
  });
};
