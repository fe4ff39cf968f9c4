import type { Answer, Failure } from '../../trelliskit/request';
import { is, textOf } from '../../trelliskit/rules/json';
import { isEdition, launchText } from '../../trelliskit/session';
import { HospitalNo } from '../../trelliskit/session/editions';
import { getErrorPage, getRequestUrl, noElectronicVersion, reportPage, unreachable } from '../pages';
import { AuditStatusImages, jpegOf, picturePage } from './picture-page';
import { documentKey, type Fields, fieldsOf, isInternet, isUnderReview, type ReportRecord } from './record';
import { askReports } from './request';

export interface LoadedReport {
  /** The record, with what the answer told of it. */
  record: ReportRecord;
  html: string;
  /** What the hospital answered beside the report itself. */
  facts: Fields;
}

const noPage: Failure = { ok: false, code: noElectronicVersion, message: '' };
const unreadable: Failure = { ok: false, code: '', message: '' };

const loaded = (record: ReportRecord, html: string, facts: Fields = {}): Answer<LoadedReport> => ({
  ok: true,
  code: '0',
  message: '',
  data: { record, html, facts },
});

/** What stands in place of a report that didn't come. */
export const failurePage = ({ code, message }: Failure) => getErrorPage(code || unreachable, message);

/** Some reports will never come, however often they are asked for. */
export const isWorthRetrying = ({ code }: Failure) => !is(code, noElectronicVersion, '47');

/** Loads a report and makes the page that shows it, by the form in which the hospital has it. */
export async function loadReport(record: ReportRecord): Promise<Answer<LoadedReport>> {
  try {
    if (isInternet(record)) return await loadData(record, internetFields(record));
    if (isUnderReview(record)) return loaded(record, reviewPage(record));
    if (is(record.existFlag, '0')) return await loadData(record, hospitalFields(record));
    if (is(record.existFlag, '2')) return await loadMarkup(record);
    return await loadPicture(record);
  } catch {
    return unreadable; // an answer that no page can be made of
  }
}

const reviewPage = ({ auditStatus }: ReportRecord) =>
  is(auditStatus, '3')
    ? picturePage(AuditStatusImages.failureImg, '审核未通过')
    : picturePage(AuditStatusImages.examineImg, '资料审核中');

const hospitalFields = ({ hospitalNo, patientId, reportNo, visitId }: ReportRecord): Fields => ({
  hospitalNo,
  patientId,
  reportNo,
  visitId,
  hpData: '0',
  rarFlag: '0',
});

function internetFields({ reportType, molevmedical, docId, ...record }: ReportRecord): Fields {
  if (is(reportType, '5')) return { pUserId: launchText('userId'), recipeOrderId: docId };
  if (!is(reportType, '6')) return { orderId: docId };
  const hospitalNo = launchText('hospitalNo');
  if (!is(hospitalNo, HospitalNo.MOLEV, HospitalNo.SAVIK) || !is(molevmedical, '1'))
    return { medicalRecordId: docId };
  const { patientId, visitId, reportNo } = record;
  return { patientId, visitId, reportNo, hospitalNo };
}

async function loadData(record: ReportRecord, fields: Fields): Promise<Answer<LoadedReport>> {
  const request = getRequestUrl(record) || undefined;
  if (!request?.requestUrlHomeStr) return noPage;
  const version = request.requestUrlHomeStrHeaders['api-version'] ?? '';
  const answer = await askReports({ url: request.requestUrlHomeStr, version }, fields);
  if (!answer.ok) return answer;

  const facts = fieldsOf(answer.data);
  const herbal = isEdition('TIGAM') && !isInternet(record) && is(facts.recipeType, '2');
  const known = herbal ? { ...record, medicinalHerb: true, decocting: facts.decocting } : record;
  const onPaper =
    !isInternet(record) && is(record.reportType, '4') && is(record.hospitalNo, HospitalNo.PAVEK);
  const html = onPaper
    ? getErrorPage('tips', '本报告需要下载后查看')
    : reportPage(known, { errCode: '0', errMsg: answer.message, data: answer.data });
  return loaded(known, html, facts);
}

async function loadMarkup(record: ReportRecord): Promise<Answer<LoadedReport>> {
  const key = is(launchText('app'), '2') ? 'kDoc_GetMedical_list' : 'kGetMedical_list';
  const answer = await askReports(key, hospitalFields(record));
  if (!answer.ok) return answer;
  return loaded(record, reportPage(record, { errCode: '0', errMsg: answer.message, data: answer.data }));
}

function pictureKey({ reportType }: ReportRecord): string {
  if (isEdition('PAVEK')) return 'kDoc_Getstream';
  if (is(reportType, '7')) return 'kReportstream';
  if (isEdition('TEPOM')) return 'kDoc_Getstream';
  return isEdition('NOVAL_Doctor') ? 'kReportstream' : 'kDocStreamOC';
}

async function loadPicture(record: ReportRecord): Promise<Answer<LoadedReport>> {
  const answer = await askPicture(pictureKey(record), record);
  if (!answer.ok) return answer;
  const { reportValue, ...facts } = fieldsOf(answer.data);
  const picture = textOf(reportValue);
  return picture ? loaded(record, picturePage(jpegOf(picture)), facts) : noPage;
}

/** Asks for a document's picture, which comes as the base64 text `reportValue`. */
export const askPicture = (key: string, record: ReportRecord) => {
  const { hospitalNo, patientId, reportNo, visitId, resourceFlag } = record;
  return askReports<unknown>(key, {
    hospitalNo,
    fileType: '0',
    docrowkey: documentKey(record),
    resourceFlag,
    patientId,
    reportNo,
    visitId,
  });
};
