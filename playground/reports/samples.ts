import { orderForSheets } from '../../src/reports/original/order';
import { errorHtmlPage } from '../../src/reports/pages/error-page';
import { hospitalHtmlPage, wrapperNames } from '../../src/reports/pages/hospital-html';
import { hospitalNumbers } from '../../src/reports/pages/hospitals';
import { defaultTitles } from '../../src/reports/pages/page/page';
import { pages } from '../../src/reports/pages/pages.generated';
import { type BaseReportRecord, ReportTypeEnum } from '../../src/reports/pages/records';
import { choosePage, converterFor } from '../../src/reports/pages/report-page';
import { reportSettings } from '../../src/reports/pages/settings';
import { pageTemplate } from '../../src/reports/pages/templates';
import { jsonForPage } from '../../src/trelliskit/rules/json';
import { frontService } from '../host/frontService';
import { hospitalMarkup, hostileHospitalMarkup } from './markup';
import { onlineOrder } from './orders';
import { reportData, type SampleName } from './reportData';
import { selectSentFields } from './sentFields';

const reportClasses = ['超声', '影像', 'CT', '西药', '中药', '中草药', '麻精'];

/** Extra record fields. Some hospitals have several pages for one report type, and these fields select the page. */
const recordVariants: BaseReportRecord[] = [
  {},
  { treatmentPlat: '2' },
  { medicinalHerb: 1 },
  { labTypeCode: '4' },
  { existFlag: '1' },
  { existFlag: '2' },
  // Set `reportClass` both on the record and in `_reportData`, because hospitals differ in where they send it.
  ...reportClasses.map(reportClass => ({ reportClass, _reportData: { reportClass } })),
];

reportSettings.viromHospitalNos = ['VIROM'];

/** One record for each combination of hospital, report type and variant. */
export const records: BaseReportRecord[] = [
  ...Object.values(hospitalNumbers),
  ...reportSettings.viromHospitalNos,
  'any other',
].flatMap(hospitalNo =>
  Object.values(ReportTypeEnum).flatMap(reportType =>
    recordVariants.map(variant => ({ hospitalNo, reportType, existFlag: '0', ...variant })),
  ),
);

/** Maps each page name to a sample record: the first one in `records` that `choosePage` sends to that page. */
const recordsByPage = new Map(
  [...records].reverse().map(record => [choosePage(record).pageName ?? '', record] as const),
);

/**
 * Some report pages have the same title, so a label is added to tell them apart. Each key is a label, and its pattern
 * is tested against the page's name. The first match wins.
 */
const titleLabels: Readonly<Record<string, RegExp>> = {
  中药: /Chinese|Zhong|Caoyao|CM$|_Z/,
  西药: /Western|Xi[A-Z]|_X/,
  影像: /Image/,
  电生理: /Electronic/,
  临检: /LinJian/,
  互联网医院: /Internet/,
  门诊: /Out[A-Z]/,
};

const titleOf = (name: string): string => {
  if (name === 'getErrorPage') return '没有报告';
  const kind = pages[name]?.kind;
  const label = Object.keys(titleLabels).find(title => titleLabels[title]?.test(name));
  return [kind ? defaultTitles[kind] : '医院自己的页面', label && `（${label}）`].join('');
};

/**
 * Returns a sample record for the report page called `name`. A page that no hospital uses has no record, so it borrows
 * one from a page with the same `kind` and `payloadType`. Returns `{}` if there is no record to borrow.
 */
function recordFor(name: string): BaseReportRecord {
  const { kind, payloadType } = pages[name] ?? {};
  const similarPage = Object.keys(pages).find(
    otherPage =>
      recordsByPage.has(otherPage) &&
      pages[otherPage]?.kind === kind &&
      pages[otherPage]?.payloadType === payloadType,
  );
  return recordsByPage.get(name) ?? recordsByPage.get(similarPage ?? '') ?? {};
}

/**
 * Returns the name of the hospital that sends the data for the report page `name`. `selectSentFields` uses the
 * hospital's name to choose the fields of the sample data.
 */
export function sendingHospitalOf(name: string): string {
  // An online consultation's medical record has no sending hospital, so use the placeholder sender "internet".
  if (pages[name]?.payloadType === 'recordItems') return 'internet';
  const hospitals = Object.entries(hospitalNumbers);
  const number = recordsByPage.get(name)?.hospitalNo;
  // Find the hospital by `number`. If no hospital uses this page, `number` is undefined, so look for a hospital's name
  // in the page's name instead.
  const [key] = hospitals.find(([key, value]) => (number ? value === number : name.includes(key))) ?? [];
  return key ?? String(number);
}

const OTHER_HOSPITALS = '其他医院';
const hospitalOf = (name: string): string =>
  /[A-Z]{5}/.exec(name)?.[0] ?? (/DEF|Error/.test(name) ? OTHER_HOSPITALS : sendingHospitalOf(name));

/** Groups all report pages by hospital. Each group maps page names to page titles. */
export function samplesByHospital(): Map<string, Record<string, string>> {
  const names = [...Object.keys(pages), ...wrapperNames, 'getErrorPage'];
  const hospitals = [...new Set(names.map(hospitalOf))]
    .filter(hospital => hospital !== OTHER_HOSPITALS)
    .sort();
  return new Map(
    [OTHER_HOSPITALS, ...hospitals].map(hospital => {
      const hospitalPages = names.filter(name => hospitalOf(name) === hospital);
      return [hospital, Object.fromEntries(hospitalPages.map(name => [name, titleOf(name)]))];
    }),
  );
}

/** Returns sample report data in the form that the named page expects. */
export function samplePayload(name: string, sampleName: SampleName, count?: number): unknown {
  const kind = pages[name]?.kind ?? 'laboratory';
  if (kind === 'order' && !recordsByPage.has(name)) return orderForSheets(onlineOrder(sampleName, count));
  const record = recordFor(name);
  const { reportClass } = record;
  const hasReportClass = reportClass && sampleName !== 'herbal';
  const allFields = kind === 'order' ? onlineOrder(sampleName, count) : reportData(kind, sampleName, count);
  const data = {
    ...selectSentFields(sendingHospitalOf(name), kind, allFields),
    ...(hasReportClass && { reportClass }),
  };
  return converterFor(record).convert({ errCode: '0', data }, record, frontService());
}

export function samplePage(name: string, sampleName: SampleName, count?: number): string {
  if (wrapperNames.includes(name))
    return hospitalHtmlPage(
      frontService(),
      name,
      sampleName === 'odd' ? hostileHospitalMarkup : hospitalMarkup,
    );
  if (name === 'getErrorPage') return errorHtmlPage('500', '医院系统正在升级，请明天再试');
  const { temPre, temEnd } = pageTemplate(frontService(), name);
  return temPre + jsonForPage(samplePayload(name, sampleName, count)) + temEnd;
}
