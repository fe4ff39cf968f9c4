import type { Result } from '../../trelliskit/request';
import { type Fields, fieldsOf, listOf, matchesCode } from '../../trelliskit/rules/json';
import { UNREADABLE_RESPONSE } from '../../trelliskit/rules/result';
import { type Page, pageParser } from '../../trelliskit/screens/load';
import type { Service } from '../../trelliskit/service';
import type { Operation } from '../../trelliskit/service/endpoints';
import { reportOperations } from '../operations';
import { usesDoctorEndpoints } from '../rules';
import type { ReportRecord } from './record';
import { requestReports } from './request';
import { isPhysicalExam, type ReportViewerParams } from './viewerParams';

const PAGE_SIZE = 20;
const pageCountOf = (count: number) => Math.ceil(count / PAGE_SIZE);

/**
 * Returns the next page number, or `undefined` if no pages remain. `loadedCount` and `totalCount` are counts of
 * reports.
 */
export const nextPageNumberAfter = (loadedCount: number, totalCount: number): number | undefined =>
  pageCountOf(loadedCount) < pageCountOf(totalCount) ? pageCountOf(loadedCount) + 1 : undefined;

const parsePage = pageParser(raw => raw as ReportRecord);

/**
 * Loads one page of the report list. Pages are numbered from 1, but the first page is requested with `pageNumber` set
 * to 0.
 */
export async function loadReportRows(
  service: Service,
  pageNumber: number,
  params: ReportViewerParams,
): Promise<Result<Page<ReportRecord>>> {
  // `records` holds any reports that the previous screen has already loaded.
  const { records = [], total: initialTotal = 0, query = {} } = params;
  if (!records.length && isPhysicalExam(params)) return loadPhysicalExam(service, query);
  const result = records.length
    ? await requestReports(service, nextPageOperation(service), { ...query, pageNum: pageNumber })
    : await requestVisitReports(service, query, pageNumber);
  if (!result.ok) return result;
  // The previous screen has counted reports, so a first page without data can't mean that there are none.
  if (!pageNumber && !result.data && initialTotal > 0) return UNREADABLE_RESPONSE;
  const { rows, total = initialTotal } = parsePage(result.data);
  // An empty page ends the list, even if the platform's `total` says that more reports exist.
  const nextPageNumber = rows.length
    ? nextPageNumberAfter(Math.max(1, pageNumber) * PAGE_SIZE, total)
    : undefined;
  return { ...result, data: { rows, total, next: nextPageNumber } };
}

/** Requests a page of a visit's reports. Used if the previous screen hasn't loaded any of them. */
function requestVisitReports(
  service: Service,
  { patientId, visitId, reportType, hospitalNo }: Fields,
  pageNumber: number,
): Promise<Result<unknown>> {
  return requestReports(service, reportOperations.Getqueryvisitdocindexpage, {
    patientId,
    visitId,
    reportType,
    hospitalNo,
    pageNum: pageNumber,
    pageSize: String(PAGE_SIZE),
  });
}

function nextPageOperation({ service, launchText, endpoints }: Service): Operation {
  if (!usesDoctorEndpoints(service))
    return matchesCode(launchText('moduleName'), 'Scan_reports')
      ? reportOperations.kQuerydocindexpageUrl
      : reportOperations.Getqueryvisitdocindexpage;
  // Staff can list reports by category. That list has its own endpoint, which not every service defines.
  const { kDoc_Getdocsbyreportclass: categoryEndpoint } = endpoints;
  if (categoryEndpoint && matchesCode(launchText('doctorReportType'), 'Classify_reports'))
    return () => categoryEndpoint;
  return reportOperations.kDoc_Getqueryvisitdocindexpage;
}

/** Loads a physical exam, which is stored as images, and returns each image as a separate report. */
async function loadPhysicalExam(
  service: Service,
  { patientId, hospitalNo }: Fields,
): Promise<Result<Page<ReportRecord>>> {
  const result = await requestReports(service, reportOperations.kGetmedicalreport, {
    patientId,
    hospitalNo,
    patientName: '',
  });
  if (!result.ok) return result;
  const exam = fieldsOf(result.data);
  const rows = listOf<Fields>(exam.docrowkeyList).map(picture => ({
    ...picture,
    reportUrl: exam.reportUrl,
    dataResource: exam.dataResource,
    fileType: exam.fileType,
    imageAccNo: exam.imageAccNo,
    visitId: exam.visitId,
    reportDateTime: exam.reportDateTime,
    partFirstClassCode: exam.partFirstClassCode,
    reportNo: exam.reportNo,
    visitDateTime: exam.visitDateTime,
    reportName: exam.reportName,
    docRowkey: picture.IMG_ROWKEY,
    hospitalNo: exam.hospitalNo,
    patientId: exam.patientId,
    docId: exam.visitId,
    resourceFlag: '1',
    reportType: '7',
    existFlag: '1',
    reportClass: '体检',
    imageFileIsExist: '0',
  })) as ReportRecord[];
  return { ...result, data: { rows, total: rows.length } };
}
