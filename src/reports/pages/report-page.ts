import { normalizeTimes } from '../../trelliskit/rules/dates';
import { type Fields, jsonForPage, listOf, textOf } from '../../trelliskit/rules/json';
import type { Service } from '../../trelliskit/service';
import { isOwnRecord } from '../rules';
import { getErrorPage } from './error-page';
import { markupPage, wrappers } from './hospital-html';
import { commonPages, hospitalOf, type PageChoice } from './hospitals';
import { withNotice } from './notice';
import { data, internetOrder, outpatientRecord, recordItems, type Shape } from './payload';
import { noElectronicVersion } from './reasons';
import {
  type DrawnRecord,
  getReportNameWithReportType,
  isInternet,
  type ReportAnswer,
  type ReportTemplate,
  type ReportType,
} from './records';
import { template } from './templates';

const titled: readonly ReportType[] = ['0', '7', '-1'];

const pageFor = (choice: PageChoice | undefined, record: DrawnRecord) =>
  typeof choice === 'function' ? choice(record) : choice;

/** Name of a record's page. Some hospitals have a title in a page's place; others have nothing. */
export function choosePage(record: DrawnRecord): { page?: string; title?: string } {
  const hospital = hospitalOf(record);
  const { reportType } = record;
  if (isInternet(record) && hospital.internet)
    return { page: hospital.internet[String(reportType) as ReportType] };

  const loose = hospital.looseTypes && reportType !== undefined;
  const type = String(loose ? Number(reportType) : reportType) as ReportType;
  const page = hospital.pages[type];
  if (page) return { page: pageFor(page, record) };
  return { title: (hospital.titled ?? titled).includes(type) ? getReportNameWithReportType(type) : '' };
}

/** The page that draws a record, a bare title in its place, or nothing. */
export function getTemplate(service: Service, record: DrawnRecord): ReportTemplate | string | undefined {
  const { page, title } = choosePage(record);
  return page ? template(service, page) : title;
}

/** Shape of what a record's page takes. */
export function shapeOf(record: DrawnRecord): Shape {
  const { internet, payloads = {}, payload = data } = hospitalOf(record);
  const type = String(record.reportType);
  if (isInternet(record)) {
    if (internet && (type === '1' || type === '2')) return data;
    if (type === '5') return internetOrder;
    if (type === '6') return internet ? recordItems : outpatientRecord;
  }
  return payloads[type as ReportType] ?? payload;
}

/**
 * What the record's page takes between its halves, for each report that came. Their prices, dates and diagnoses are
 * formatted in place.
 */
export function getPreDataForTemWithDocDic(
  service: Service,
  record: DrawnRecord,
  answer: ReportAnswer,
): string {
  const shape = shapeOf(record);
  const shaped = listOf<Fields>([answer.data].flat()).map(report =>
    shape.of({ ...answer, data: report }, record, service),
  );
  return jsonForPage(normalizeTimes(shaped.length === 1 ? shaped[0] : shaped));
}

/** Page of what an internet hospital has ordered, where its records have the hospital's own pages. */
const orderPage = (record: DrawnRecord): string | undefined =>
  isInternet(record) && !isOwnRecord(record)
    ? pageFor(hospitalOf(record).orders?.[String(record.reportType) as ReportType], record)
    : undefined;

/** Where a hospital has no page for data, or only a frame for markup of its own, the common one draws it. */
function pageForData(record: DrawnRecord): string | undefined {
  const page = orderPage(record) ?? choosePage(record).page;
  return page && !wrappers.includes(page) ? page : commonPages[String(record.reportType)];
}

/** The whole page of a report that the platform has answered for: always something to read. */
export function reportPage(service: Service, record: DrawnRecord, answer: ReportAnswer): string {
  const answered = { ...record, _reportData: [answer.data].flat()[0] };
  const markup = textOf(answer.data);
  if (markup) {
    // Hospitals send their own markup also where their pages take data, or where they have none.
    return withNotice(service, markupPage(service, choosePage(answered).page ?? '', markup));
  }
  const name = pageForData(answered);
  if (!name) return getErrorPage(noElectronicVersion);
  const { temPre, temEnd } = template(service, name);
  return withNotice(service, temPre + getPreDataForTemWithDocDic(service, record, answer) + temEnd);
}
