import { normalizeTimes } from '../../trelliskit/rules/dates';
import { type Fields, jsonForPage, listOf, textOf } from '../../trelliskit/rules/json';
import type { Service } from '../../trelliskit/service';
import { isMarkedOnSite } from '../rules';
import { noElectronicVersionText, unreachableText } from './error-messages';
import { errorHtmlPage } from './error-page';
import { hospitalHtmlPage, wrapperNames } from './hospital-html';
import { defaultPages, hospitalConfigOf, type PageChoice } from './hospitals';
import { withNotice } from './notice';
import {
  dataConverter,
  onlinePrescriptionConverter,
  outpatientRecordConverter,
  type PayloadConverter,
  recordItemsConverter,
} from './payload-converters';
import {
  type BaseReportRecord,
  getReportNameWithReportType,
  isOnlineConsultationRecord,
  type ReportResponse,
  type ReportTemplate,
  type ReportType,
} from './records';
import { pageTemplate } from './templates';

const defaultTitleOnlyTypes: readonly ReportType[] = ['0', '7', '-1'];

const pageNameFor = (choice: PageChoice | undefined, record: BaseReportRecord) =>
  typeof choice === 'function' ? choice(record) : choice;

/**
 * Returns the name of the hospital's layout for a record as `pageName`. For some report types that have no layout,
 * `title` holds the name of the report type. In all other cases, `title` is empty or missing.
 */
export function choosePage(record: BaseReportRecord): { pageName?: string; title?: string } {
  const config = hospitalConfigOf(record);
  const { reportType } = record;
  if (isOnlineConsultationRecord(record) && config.internetPages)
    return { pageName: config.internetPages[String(reportType) as ReportType] };

  const hasNumericType = config.usesNumericTypes && reportType !== undefined;
  const type = String(hasNumericType ? Number(reportType) : reportType) as ReportType;
  const pageChoice = config.pages[type];
  if (pageChoice) return { pageName: pageNameFor(pageChoice, record) };
  const titleOnlyTypes = config.titleOnlyTypes ?? defaultTitleOnlyTypes;
  return { title: titleOnlyTypes.includes(type) ? getReportNameWithReportType(type) : '' };
}

/**
 * Returns the HTML template for a record. A record without a layout has no template, so the result is then the name of
 * the report type, an empty string or `undefined` (see `choosePage`).
 */
export function getTemplate(service: Service, record: BaseReportRecord): ReportTemplate | string | undefined {
  const { pageName, title } = choosePage(record);
  return pageName ? pageTemplate(service, pageName) : title;
}

/**
 * Returns the converter (`PayloadConverter`) that turns the platform's response into data for the record's page layout.
 */
export function converterFor(record: BaseReportRecord): PayloadConverter {
  const { internetPages, converters = {}, defaultConverter = dataConverter } = hospitalConfigOf(record);
  const type = String(record.reportType);
  if (isOnlineConsultationRecord(record)) {
    if (internetPages && (type === '1' || type === '2')) return dataConverter;
    if (type === '5') return onlinePrescriptionConverter;
    if (type === '6') return internetPages ? recordItemsConverter : outpatientRecordConverter;
  }
  return converters[type as ReportType] ?? defaultConverter;
}

/**
 * Returns the reports in `response` as JSON, for the caller to insert into the record's HTML template. This function
 * may modify `response` in place.
 */
export function getPreDataForTemWithDocDic(
  service: Service,
  record: BaseReportRecord,
  response: ReportResponse,
): string {
  const converter = converterFor(record);
  const payloads = listOf<Fields>([response.data].flat()).map(report =>
    converter.convert({ ...response, data: report }, record, service),
  );
  return jsonForPage(normalizeTimes(payloads.length === 1 ? payloads[0] : payloads));
}

/**
 * Returns the name of the hospital's layout for a medical order from an online consultation. Returns `undefined` if the
 * record is not such an order, or if the hospital has no layout for it.
 */
const orderPageNameFor = (record: BaseReportRecord): string | undefined =>
  isOnlineConsultationRecord(record) && !isMarkedOnSite(record)
    ? pageNameFor(hospitalConfigOf(record).orderPages?.[String(record.reportType) as ReportType], record)
    : undefined;

/**
 * Returns the name of the layout for a report that arrives as data rather than HTML. Falls back to the report type's
 * default layout if the hospital has only a title for the report, or if its layout only wraps ready-made HTML.
 */
function pageNameForData(record: BaseReportRecord): string | undefined {
  const pageName = orderPageNameFor(record) ?? choosePage(record).pageName;
  return pageName && !wrapperNames.includes(pageName) ? pageName : defaultPages[String(record.reportType)];
}

/** Returns the complete HTML page for a report. Returns an error page if the hospital has no page for it. */
export function reportHtmlPage(service: Service, record: BaseReportRecord, response: ReportResponse): string {
  const recordWithData = { ...record, _reportData: [response.data].flat()[0] };
  if (!orderPageNameFor(recordWithData) && getTemplate(service, recordWithData) === undefined)
    return errorHtmlPage(unreachableText);
  const markup = textOf(response.data);
  if (markup) {
    // A hospital may send ready-made HTML for any report, whichever page layout is configured.
    return withNotice(service, hospitalHtmlPage(service, choosePage(recordWithData).pageName ?? '', markup));
  }
  const pageName = pageNameForData(recordWithData);
  if (!pageName) return errorHtmlPage(noElectronicVersionText);
  const { temPre, temEnd } = pageTemplate(service, pageName);
  return withNotice(service, temPre + getPreDataForTemWithDocDic(service, record, response) + temEnd);
}
