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

/**
 * Returns the name of the hospital's layout for a record as `page`. For some report types that have no layout, `title`
 * holds the name of the report type. In all other cases, `title` is empty or missing.
 */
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

/**
 * Returns the HTML template for a record. A record without a layout has no template, so the result is then the name of
 * the report type, an empty string or `undefined` (see `choosePage`).
 */
export function getTemplate(service: Service, record: DrawnRecord): ReportTemplate | string | undefined {
  const { page, title } = choosePage(record);
  return page ? template(service, page) : title;
}

/** Returns the converter (`Shape`) that turns the platform's response into data for the record's page layout. */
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
 * Returns the reports in `answer` as JSON, for the caller to insert into the record's HTML template. This function may
 * modify `answer` in place.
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

/**
 * Returns the name of the hospital's layout for a medical order from an online consultation. Returns `undefined` if the
 * record is not such an order, or if the hospital has no layout for it.
 */
const orderPage = (record: DrawnRecord): string | undefined =>
  isInternet(record) && !isOwnRecord(record)
    ? pageFor(hospitalOf(record).orders?.[String(record.reportType) as ReportType], record)
    : undefined;

/**
 * Returns the name of the layout for a report that arrives as data rather than HTML. Falls back to the report type's
 * default layout if the hospital has no layout, or if its layout only wraps ready-made HTML.
 */
function pageForData(record: DrawnRecord): string | undefined {
  const page = orderPage(record) ?? choosePage(record).page;
  return page && !wrappers.includes(page) ? page : commonPages[String(record.reportType)];
}

/** Returns the complete HTML page for a report. Returns an error page if no layout can render the report's data. */
export function reportPage(service: Service, record: DrawnRecord, answer: ReportAnswer): string {
  const answered = { ...record, _reportData: [answer.data].flat()[0] };
  const markup = textOf(answer.data);
  if (markup) {
    // A hospital may send ready-made HTML for any report, whichever page layout is configured.
    return withNotice(service, markupPage(service, choosePage(answered).page ?? '', markup));
  }
  const name = pageForData(answered);
  if (!name) return getErrorPage(noElectronicVersion);
  const { temPre, temEnd } = template(service, name);
  return withNotice(service, temPre + getPreDataForTemWithDocDic(service, record, answer) + temEnd);
}
