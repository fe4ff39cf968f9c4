import type { Result } from '../../trelliskit/request';
import { UNREADABLE } from '../../trelliskit/rules/answer';
import { type Fields, fieldsOf, isCode, listOf } from '../../trelliskit/rules/json';
import { type Page, pageParser } from '../../trelliskit/screens/load';
import type { Service } from '../../trelliskit/service';
import type { Operation } from '../../trelliskit/service/endpoints';
import { reports } from '../operations';
import { asksDoctorPlatform } from '../rules';
import { isExam, type ReportHandOver } from './handOver';
import type { ReportRecord } from './record';
import { askReports } from './request';

const PAGE = 20;
const pagesOf = (count: number) => Math.ceil(count / PAGE);

/** Returns the next page number, or `undefined` if no pages remain. `loaded` and `total` are counts of reports. */
export const pageAfter = (loaded: number, total: number): number | undefined =>
  pagesOf(loaded) < pagesOf(total) ? pagesOf(loaded) + 1 : undefined;

const readPage = pageParser(raw => raw as ReportRecord);

/**
 * Loads one page of the report list. Pages are numbered from 1, but the first page is requested with `page` set to 0.
 */
export async function loadListPage(
  service: Service,
  page: number,
  handOver: ReportHandOver,
): Promise<Result<Page<ReportRecord>>> {
  // `records` holds any reports that the previous screen has already loaded.
  const { records = [], total: said = 0, query = {} } = handOver;
  if (!records.length && isExam(handOver)) return loadExam(service, query);
  const { patientId, visitId, reportType, hospitalNo } = query;
  const result = await (records.length
    ? askReports(service, furtherPages(service), { ...query, pageNum: page })
    : askReports(service, reports.Getqueryvisitdocindexpage, {
        patientId,
        visitId,
        reportType,
        hospitalNo,
        pageNum: page,
        pageSize: String(PAGE),
      }));
  if (!result.ok) return result;
  // The previous screen has counted reports, so a first page without data can't mean that there are none.
  if (!page && !result.data && said > 0) return UNREADABLE;
  const { rows, total = said } = readPage(result.data);
  // An empty page ends the list, even if the platform's `total` says that more reports exist.
  const next = rows.length ? pageAfter(Math.max(1, page) * PAGE, total) : undefined;
  return { ...result, data: { rows, total, next } };
}

function furtherPages({ service, launchText, endpoints }: Service): Operation {
  if (!asksDoctorPlatform(service))
    return isCode(launchText('moduleName'), 'Scan_reports')
      ? reports.kQuerydocindexpageUrl
      : reports.Getqueryvisitdocindexpage;
  // Staff can list reports by category. That list has its own endpoint, which not every service defines.
  const { kDoc_Getdocsbyreportclass: byClass } = endpoints;
  if (byClass && isCode(launchText('doctorReportType'), 'Classify_reports')) return () => byClass;
  return reports.kDoc_Getqueryvisitdocindexpage;
}

/** Loads a physical exam, which is stored as images, and returns each image as a separate report. */
async function loadExam(
  service: Service,
  { patientId, hospitalNo }: Fields,
): Promise<Result<Page<ReportRecord>>> {
  const result = await askReports(service, reports.kGetmedicalreport, {
    patientId,
    hospitalNo,
    patientName: '',
  });
  if (!result.ok) return result;
  const { hospitalNo: hospital, ...exam } = fieldsOf(result.data);
  const { reportUrl, dataResource, fileType, imageAccNo, patientId: patient, visitId } = exam;
  const { reportDateTime, partFirstClassCode, reportNo, visitDateTime, reportName } = exam;
  const rows = listOf<Fields>(exam.docrowkeyList).map(picture => ({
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
  return { ...result, data: { rows, total: rows.length } };
}
