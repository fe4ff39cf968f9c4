import type { Answer } from '../../trelliskit/request';
import { is, listOf } from '../../trelliskit/rules/json';
import { Api, isEdition, launchText } from '../../trelliskit/session';
import { type Fields, fieldsOf, type ReportRecord } from './record';
import { askReports } from './request';

const PAGE = 20;
const pagesOf = (count: number) => Math.ceil(count / PAGE);

interface Place {
  index: number;
  /** How many reports are there, and how many there are in all. */
  loaded: number;
  total: number;
}

/** Where a turn leads: to a report, whether it is loaded already or not, or against an end of the list. */
export function turn({ index, loaded, total }: Place, step: 1 | -1): number | 'first' | 'last' {
  const next = index + step;
  if (next < 0) return 'first';
  const known = next < loaded || pagesOf(loaded) < pagesOf(total);
  return next < total && known ? next : 'last';
}

interface Asked {
  query: Fields;
  /** How many reports are there already. */
  loaded: number;
  /** The caller gave the first of them. */
  given: boolean;
}

export interface ListPage {
  records: ReportRecord[];
  /** How many there are in all, where the answer decides it. */
  total?: number;
}

/** Loads the page of the list after those that are there. */
export async function loadListPage({ query, loaded, given }: Asked): Promise<Answer<ListPage>> {
  if (!loaded && (is(launchText('visitType'), '2') || is(query.reportType, '7'))) return loadExam(query);
  const pageNum = loaded ? pagesOf(loaded) + 1 : 0;
  const { patientId, visitId, reportType, hospitalNo } = query;
  const answer = await (given
    ? askReports<Fields>(furtherPages(), { ...query, pageNum })
    : askReports<Fields>('Getqueryvisitdocindexpage', {
        patientId,
        visitId,
        reportType,
        hospitalNo,
        pageNum,
        pageSize: String(PAGE),
      }));
  if (!answer.ok) return answer;
  return { ...answer, data: { records: listOf(fieldsOf(answer.data).list) } };
}

function furtherPages(): string {
  if (!isEdition('TEPOM'))
    return is(launchText('moduleName'), 'Scan_reports')
      ? 'kQuerydocindexpageUrl'
      : 'Getqueryvisitdocindexpage';
  // Lists by class have an operation of their own where the app's host supplies it.
  const byClass = is(launchText('doctorReportType'), 'Classify_reports') && Api.kDoc_Getdocsbyreportclass;
  return byClass ? 'kDoc_Getdocsbyreportclass' : 'kDoc_Getqueryvisitdocindexpage';
}

/** A physical exam is kept as pictures, each of which becomes a report. */
async function loadExam({ patientId, hospitalNo }: Fields): Promise<Answer<ListPage>> {
  const answer = await askReports<Fields>('kGetmedicalreport', { patientId, hospitalNo, patientName: '' });
  if (!answer.ok) return answer;
  const { hospitalNo: hospital, ...exam } = fieldsOf(answer.data);
  const { reportUrl, dataResource, fileType, imageAccNo, patientId: patient, visitId } = exam;
  const { reportDateTime, partFirstClassCode, reportNo, visitDateTime, reportName } = exam;
  const records = listOf<Fields>(exam.docrowkeyList).map(picture => ({
    ...picture,
    ...{ reportUrl, dataResource, fileType, imageAccNo, visitId },
    ...{ reportDateTime, partFirstClassCode, reportNo, visitDateTime, reportName },
    docRowkey: picture.IMG_ROWKEY,
    hospitalNo: hospital,
    patientId: patient,
    docId: visitId,
    resourceFlag: '1',
    reportType: '7',
    existFlag: '1',
    reportClass: '体检',
    imageFileIsExist: '0',
  })) as ReportRecord[];
  return { ...answer, data: { records, total: records.length } };
}
