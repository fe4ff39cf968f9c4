import type { Answer } from '../../trelliskit/request';
import { isCode, listOf } from '../../trelliskit/rules/json';
import { Api, isEdition, launchText, type Operation } from '../../trelliskit/session';
import { reports } from '../operations';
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
  visitType?: string;
}

export interface ListPage {
  records: ReportRecord[];
  /** How many there are in all, where the answer decides it. */
  total?: number;
}

/** Loads the page of the list after those that are there. */
export async function loadListPage({ query, loaded, given, visitType }: Asked): Promise<Answer<ListPage>> {
  if (!loaded && (visitType === '2' || isCode(query.reportType, '7'))) return loadExam(query);
  const pageNum = loaded ? pagesOf(loaded) + 1 : 0;
  const { patientId, visitId, reportType, hospitalNo } = query;
  const answer = await (given
    ? askReports(furtherPages(), { ...query, pageNum })
    : askReports(reports.Getqueryvisitdocindexpage, {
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

function furtherPages(): Operation {
  if (!isEdition('TEPOM'))
    return isCode(launchText('moduleName'), 'Scan_reports')
      ? reports.kQuerydocindexpageUrl
      : reports.Getqueryvisitdocindexpage;
  // Lists by class have an operation of their own where the app's host supplies it.
  const { kDoc_Getdocsbyreportclass: url, kDoc_GetdocsbyreportclassVersion: version = '' } = Api;
  if (url && isCode(launchText('doctorReportType'), 'Classify_reports')) return () => ({ url, version });
  return reports.kDoc_Getqueryvisitdocindexpage;
}

/** A physical exam is kept as pictures, each of which becomes a report. */
async function loadExam({ patientId, hospitalNo }: Fields): Promise<Answer<ListPage>> {
  const answer = await askReports(reports.kGetmedicalreport, { patientId, hospitalNo, patientName: '' });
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
