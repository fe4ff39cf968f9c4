import { orderForSheets } from '../../src/reports/original/order';
import { getErrorPage } from '../../src/reports/pages/error-page';
import { markupPage, wrappers } from '../../src/reports/pages/hospital-html';
import { hospitalNumbers } from '../../src/reports/pages/hospitals';
import { kinds } from '../../src/reports/pages/page/page';
import { pages } from '../../src/reports/pages/pages.generated';
import { type DrawnRecord, ReportTypeEnum } from '../../src/reports/pages/records';
import { choosePage, shapeOf } from '../../src/reports/pages/report-page';
import { reportSettings } from '../../src/reports/pages/settings';
import { template } from '../../src/reports/pages/templates';
import { jsonForPage } from '../../src/trelliskit/rules/json';
import { front } from '../host/front';
import { hospitalMarkup, oddMarkup } from './markup';
import { onlineOrder } from './orders';
import { type Length, reportData } from './records';
import { sentBy } from './sent';

const classes = ['超声', '影像', 'CT', '西药', '中药', '中草药', '麻精'];

/** Extra record fields. Some hospitals have several pages for one report type, and these fields select the page. */
const variants: DrawnRecord[] = [
  {},
  { treatmentPlat: '2' },
  { medicinalHerb: 1 },
  { labTypeCode: '4' },
  { existFlag: '1' },
  { existFlag: '2' },
  // Set `reportClass` both on the record and in `_reportData`, because hospitals differ in where they send it.
  ...classes.map(reportClass => ({ reportClass, _reportData: { reportClass } })),
];

reportSettings.virom = ['VIROM'];

/** One record for each combination of hospital, report type and variant. */
export const records: DrawnRecord[] = [
  ...Object.values(hospitalNumbers),
  ...reportSettings.virom,
  'any other',
].flatMap(hospitalNo =>
  Object.values(ReportTypeEnum).flatMap(reportType =>
    variants.map(variant => ({ hospitalNo, reportType, existFlag: '0', ...variant })),
  ),
);

/** Maps each page name to a sample record: the first one in `records` that `choosePage` sends to that page. */
const recordNamed = new Map(
  [...records].reverse().map(record => [choosePage(record).page ?? '', record] as const),
);

/**
 * Some report pages have the same title, so a label is added to tell them apart. Each key is a label, and its pattern
 * is tested against the page's name. The first match wins.
 */
const sorts: Readonly<Record<string, RegExp>> = {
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
  const sort = Object.keys(sorts).find(title => sorts[title]?.test(name));
  return [kind ? kinds[kind] : '医院自己的页面', sort && `（${sort}）`].join('');
};

/**
 * Returns a sample record for the report page called `name`. A page that no hospital uses has no record, so it borrows
 * one from a page with the same `kind` and `takes` (data format). Returns `{}` if there is no record to borrow.
 */
function recordFor(name: string): DrawnRecord {
  const { kind, takes } = pages[name] ?? {};
  const like = Object.keys(pages).find(
    other => recordNamed.has(other) && pages[other]?.kind === kind && pages[other]?.takes === takes,
  );
  return recordNamed.get(name) ?? recordNamed.get(like ?? '') ?? {};
}

/**
 * Returns the name of the hospital that sends the data for the report page `name`. `sentBy` uses the hospital's name to
 * choose the fields of the sample data.
 */
export function senderTo(name: string): string {
  // An online consultation's medical record has no sending hospital, so use the placeholder sender "internet".
  if (pages[name]?.takes === 'recordItems') return 'internet';
  const hospitals = Object.entries(hospitalNumbers);
  const number = recordNamed.get(name)?.hospitalNo;
  // Find the hospital by `number`. If no hospital uses this page, `number` is undefined, so look for a hospital's name
  // in the page's name instead.
  const [key] = hospitals.find(([key, value]) => (number ? value === number : name.includes(key))) ?? [];
  return key ?? String(number);
}

const OTHERS = '其他医院';
const hospitalIn = (name: string): string =>
  /[A-Z]{5}/.exec(name)?.[0] ?? (/DEF|Error/.test(name) ? OTHERS : senderTo(name));

/** Groups all report pages by hospital. Each group maps page names to page titles. */
export function samplesByHospital(): Map<string, Record<string, string>> {
  const names = [...Object.keys(pages), ...wrappers, 'getErrorPage'];
  const hospitals = [...new Set(names.map(hospitalIn))].filter(hospital => hospital !== OTHERS).sort();
  return new Map(
    [OTHERS, ...hospitals].map(hospital => {
      const own = names.filter(name => hospitalIn(name) === hospital);
      return [hospital, Object.fromEntries(own.map(name => [name, titleOf(name)]))];
    }),
  );
}

/** Returns sample report data in the form that the named page expects. */
export function samplePayload(name: string, length: Length, count?: number): unknown {
  const kind = pages[name]?.kind ?? 'laboratory';
  if (kind === 'order' && !recordNamed.has(name)) return orderForSheets(onlineOrder(length, count));
  const record = recordFor(name);
  const { reportClass } = record;
  const isGiven = reportClass && length !== 'herbal';
  const sent = kind === 'order' ? onlineOrder(length, count) : reportData(kind, length, count);
  const data = { ...sentBy(senderTo(name), kind, sent), ...(isGiven && { reportClass }) };
  return shapeOf(record).of({ errCode: '0', data }, record, front());
}

export function samplePage(name: string, length: Length, count?: number): string {
  if (wrappers.includes(name))
    return markupPage(front(), name, length === 'odd' ? oddMarkup : hospitalMarkup);
  if (name === 'getErrorPage') return getErrorPage('500', '医院系统正在升级，请明天再试');
  const { temPre, temEnd } = template(front(), name);
  return temPre + jsonForPage(samplePayload(name, length, count)) + temEnd;
}
