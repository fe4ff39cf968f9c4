import { type Answer, answerWith, type Failure } from '../../trelliskit/request';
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
  /** The record, with what the answer told of it. */
  record: ReportRecord;
  html: string;
  /** What the hospital answered beside the report itself. */
  facts: Fields;
}

const noPage: Failure = { ok: false, code: noElectronicVersion, message: '' };

function loaded(
  service: Service,
  listed: ReportRecord,
  html: string,
  facts: Fields = {},
): Answer<LoadedReport> {
  const record = listTellsPdf(service)
    ? listed
    : { ...listed, pdfFileIsExist: textOf(facts.pdfFileIsExist) || '0' };
  return answerWith({ record, html, facts });
}

/** A report that didn't come says why in words of its own. */
export const toldOfReport = (failed: Failure): Failure => ({
  ...failed,
  message: reasonOfReport(isOutcomeUnknown(failed) ? unreachable : failed.code, failed.message),
});

/** Some reports will never come, however often they are asked for. */
export const isWorthRetrying = ({ code }: Failure) => !isCode(code, noElectronicVersion, '47');

/** Loads a report and makes the page that shows it, by the form in which the hospital has it. */
export async function loadReport(service: Service, record: ReportRecord): Promise<Answer<LoadedReport>> {
  try {
    if (isInternet(record)) return await loadData(service, record, internetFields(service, record));
    if (isUnderReview(record)) return loaded(service, record, reviewPage(record));
    if (isCode(record.existFlag, '0')) return await loadData(service, record, hospitalFields(record));
    if (isCode(record.existFlag, '2')) return await loadMarkup(service, record);
    return await loadPicture(service, record);
  } catch {
    return UNREADABLE; // an answer that no page can be made of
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
): Promise<Answer<LoadedReport>> {
  const request = getRequestUrl(service, record) || undefined;
  if (!request?.requestUrlHomeStr) return noPage;
  const version = request.requestUrlHomeStrHeaders['api-version'] ?? '';
  const answer = await askReports(service, { url: request.requestUrlHomeStr, version }, fields);
  if (!answer.ok) return answer;
  const data = reportsIn(answer.data, fields);
  const [facts] = data;
  if (!facts) return UNREADABLE;

  const herbal = tellsHerbs(service) && !isInternet(record) && isCode(facts.recipeType, '2');
  const known = herbal ? { ...record, medicinalHerb: true, decocting: facts.decocting } : record;
  const html = isOnlyInPdf(record)
    ? getErrorPage('tips', '本报告需要下载后查看')
    : reportPage(service, known, { errCode: '0', errMsg: answer.message, data });
  return loaded(service, known, html, facts);
}

async function loadMarkup(service: Service, record: ReportRecord): Promise<Answer<LoadedReport>> {
  const markup = asksDoctorPlatform(service) ? reports.kDoc_GetMedical_list : reports.kGetMedical_list;
  const fields = hospitalFields(record);
  const answer = await askReports(service, markup, fields);
  if (!answer.ok) return answer;
  const came = reportsIn(answer.data, fields);
  const data = came.length ? came : textOf(answer.data).trim();
  if (!data) return UNREADABLE;
  return loaded(
    service,
    record,
    reportPage(service, record, { errCode: '0', errMsg: answer.message, data }),
    came[0],
  );
}

async function loadPicture(service: Service, record: ReportRecord): Promise<Answer<LoadedReport>> {
  const answer = await askPicture(service, documentPictures(service, record), record);
  if (!answer.ok) return answer;
  const [received] = reportsIn(answer.data);
  if (!received) return UNREADABLE;
  const page = picturePage(received);
  const { reportValue: _, ...facts } = received;
  return page ? loaded(service, record, withNotice(service, page), facts) : noPage;
}

/** Asks for a document's picture, which comes as the base64 text `reportValue`. */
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
