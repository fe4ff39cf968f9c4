import { type Failure, type Result, success } from '../../trelliskit/request';
import { isOutcomeUnknown, UNREADABLE } from '../../trelliskit/rules/answer';
import { type Fields, isCode, textOf } from '../../trelliskit/rules/json';
import type { Service } from '../../trelliskit/service';
import type { Operation } from '../../trelliskit/service/endpoints';
import { reports } from '../operations';
import {
  getErrorPage,
  getRequestUrl,
  noElectronicVersion,
  reasonOfReport,
  reportPage,
  reportsIn,
  unreachable,
  withNotice,
} from '../pages';
import {
  asksDoctorPlatform,
  documentPictures,
  isOnlyInPdf,
  isOwnRecord,
  listTellsPdf,
  ownRecordsAt,
  tellsHerbs,
} from '../rules';
import { picturePage, reviewPage } from './picture-page';
import { documentKey, isInternet, isUnderReview, type ReportRecord } from './record';
import { askReports } from './request';

export interface LoadedReport {
  /**
   * The report's entry in the report list. Unless the list already says whether a PDF exists (`listTellsPdf`),
   * `pdfFileIsExist` comes from the loaded report.
   */
  record: ReportRecord;
  html: string;
  /** The response's fields, which include metadata such as image links and medication guides. */
  facts: Fields;
}

const noPage: Failure = { ok: false, code: noElectronicVersion, message: '' };

function loaded(
  service: Service,
  listed: ReportRecord,
  html: string,
  facts: Fields = {},
): Result<LoadedReport> {
  const record = listTellsPdf(service)
    ? listed
    : { ...listed, pdfFileIsExist: textOf(facts.pdfFileIsExist) || '0' };
  return success({ record, html, facts });
}

/** Returns the failure with a report-specific error message. */
export const toldOfReport = (failure: Failure): Failure => ({
  ...failure,
  message: reasonOfReport(isOutcomeUnknown(failure) ? unreachable : failure.code, failure.message),
});

/**
 * Returns whether a failed load is worth retrying. The codes `noElectronicVersion` and "47" both mean that the report
 * has no electronic version, so a retry can't succeed.
 */
export const isWorthRetrying = ({ code }: Failure) => !isCode(code, noElectronicVersion, '47');

/** Loads a report and builds its HTML page. The hospital may store the report as data, markup or an image. */
export async function loadReport(service: Service, record: ReportRecord): Promise<Result<LoadedReport>> {
  try {
    if (isInternet(record)) return await loadData(service, record, internetFields(service, record));
    if (isUnderReview(record)) return loaded(service, record, reviewPage(record));
    if (isCode(record.existFlag, '0')) return await loadData(service, record, hospitalFields(record));
    if (isCode(record.existFlag, '2')) return await loadMarkup(service, record);
    return await loadPicture(service, record);
  } catch {
    return UNREADABLE; // the response couldn't be turned into a page
  }
}

const hospitalFields = ({ hospitalNo, patientId, reportNo, visitId }: ReportRecord): Fields => ({
  hospitalNo,
  patientId,
  reportNo,
  visitId,
  hpData: '0',
  rarFlag: '0',
});

function internetFields({ service, launchText }: Service, record: ReportRecord): Fields {
  const { reportType, docId, patientId, visitId, reportNo, hospitalNo } = record;
  if (isCode(reportType, '5')) return { pUserId: launchText('userId'), recipeOrderId: docId };
  if (!isCode(reportType, '6')) return { orderId: docId };
  if (!isOwnRecord(record)) return { medicalRecordId: docId };
  return { patientId, visitId, reportNo, hospitalNo: ownRecordsAt(service, hospitalNo) };
}

async function loadData(
  service: Service,
  record: ReportRecord,
  fields: Fields,
): Promise<Result<LoadedReport>> {
  const request = getRequestUrl(service, record) || undefined;
  if (!request?.requestUrlHomeStr) return noPage;
  const version = request.requestUrlHomeStrHeaders['api-version'] ?? '';
  const result = await askReports(service, { url: request.requestUrlHomeStr, version }, fields);
  if (!result.ok) return result;
  const data = reportsIn(result.data, fields);
  const [facts] = data;
  if (!facts) return UNREADABLE;

  const herbal = tellsHerbs(service) && !isInternet(record) && isCode(facts.recipeType, '2');
  const known = herbal ? { ...record, medicinalHerb: true, decocting: facts.decocting } : record;
  const html = isOnlyInPdf(record)
    ? getErrorPage('tips', '本报告需要下载后查看')
    : reportPage(service, known, { errCode: '0', errMsg: result.message, data });
  return loaded(service, known, html, facts);
}

async function loadMarkup(service: Service, record: ReportRecord): Promise<Result<LoadedReport>> {
  const markup = asksDoctorPlatform(service) ? reports.kDoc_GetMedical_list : reports.kGetMedical_list;
  const fields = hospitalFields(record);
  const result = await askReports(service, markup, fields);
  if (!result.ok) return result;
  const came = reportsIn(result.data, fields);
  const data = came.length ? came : textOf(result.data).trim();
  if (!data) return UNREADABLE;
  return loaded(
    service,
    record,
    reportPage(service, record, { errCode: '0', errMsg: result.message, data }),
    came[0],
  );
}

async function loadPicture(service: Service, record: ReportRecord): Promise<Result<LoadedReport>> {
  const result = await askPicture(service, documentPictures(service, record), record);
  if (!result.ok) return result;
  const [received] = reportsIn(result.data);
  if (!received) return UNREADABLE;
  const page = picturePage(received);
  const { reportValue: _, ...facts } = received;
  return page ? loaded(service, record, withNotice(service, page), facts) : noPage;
}

/** Requests a document's image, which is returned as base64 in `reportValue`. */
export const askPicture = (service: Service, picture: Operation, record: ReportRecord) => {
  const { hospitalNo, patientId, reportNo, visitId, resourceFlag } = record;
  return askReports(service, picture, {
    hospitalNo,
    fileType: '0',
    docrowkey: documentKey(record),
    resourceFlag,
    patientId,
    reportNo,
    visitId,
  });
};
