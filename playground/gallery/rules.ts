import { introductions } from '../../src/hospital/introduction/records';
import { noticesOf } from '../../src/hospital/notices/rows';
import { sheetFor } from '../../src/reports/original/sheet';
import { getReportNameWithReportType, ReportTypeEnum } from '../../src/reports/pages/records';
import { choosePage } from '../../src/reports/pages/report-page';
import { newService } from '../../src/shell/startService';
import type { Service } from '../../src/trelliskit/service';
import { AppCode, type Edition, editionOf } from '../../src/trelliskit/service/editions';
import { type Endpoints, endpointVersion } from '../../src/trelliskit/service/endpoints';
import { add, addLinks } from '../elements';
import { launchParameters } from '../launch';

// This page compares two editions side by side. It shows the edition-specific rules from each feature module's
// rules.ts, with their doc comments. It also shows the values from the files in `tables`.
// Open `/?gallery=rules&app=VOMAR&beside=RILOM`. If `beside` is omitted, the second column shows the default values,
// which a new hospital would get.

type Rule = (service: Service, about?: unknown) => unknown;

type File = Record<string, unknown>;

const rules = import.meta.glob<File>('../../src/*/rules.ts', { eager: true });
const texts = import.meta.glob<string>('../../src/*/rules.ts', {
  eager: true,
  query: '?raw',
  import: 'default',
});
const endpoints = import.meta.glob<File>(
  ['../../src/*/endpoints.ts', '../../src/trelliskit/service/kitEndpoints.ts'],
  { eager: true },
);
const settings = import.meta.glob<File>('../../src/**/settings.ts', { eager: true });

const each = (field: string, names: Record<string, string>, more?: object) =>
  Object.fromEntries(Object.entries(names).map(([code, name]) => [name, { [field]: code, ...more }]));
const certificates = {
  身份证号码: { idType: '1', idNo: '110101199203140029' },
  没有号码: { idType: '1' },
  其他证件: { idType: '2' },
};

const cards = { 1: '就诊卡', 2: '医保卡', 4: '区域就诊卡', 5: '身份证', 6: '体检', 7: '健康码', 8: '首诊' };
const kinds = { 1: '检验', 2: '检查', 4: '病理', 5: '处方', 6: '病历', 7: '体检', 0: '其他' };

/**
 * Sample arguments for the edition rules in each module's rules.ts, keyed by rule name or module name. Each entry maps
 * a display label to an argument. A rule without an entry uses its module's entry.
 */
const cases: Record<string, Record<string, unknown>> = {
  picksSexAndBirthday: certificates,
  patients: each('cardType', cards),
  measurements: { 血压: 'pressure', 血糖: 'sugar', 体温: 'temperature' },
  reports: each('reportType', kinds, { molevmedical: '1', isCopyMedical: '1' }),
  'own-records': each('isAssociated', { 0: '未使用', 1: '已使用' }),
  costs: { 门诊: '0', 住院: '1' },
  ownRecordsAt: { 病历: '病历上的医院编号' },
  mayChoose: { 就诊: '', 报告: 'SelectReport', 互联网报告: 'InternetSelectReport' },
  account: { abcd1234: 'abcd1234' },
};

function saidOf(value: unknown, service: Service): string {
  if (typeof value === 'boolean') return value ? '是' : '否';
  if (typeof value === 'function')
    return value.name || value(service).url.replace(/^.*(\/\w+\/\w+).*$/, '$1');
  if (value instanceof RegExp) return String(value);
  if (Array.isArray(value)) return value.map(one => saidOf(one, service)).join(' / ') || '—';
  if (typeof value !== 'object' || !value) return String(value ?? '') || '—';
  return Object.entries(value)
    .map(([name, one]) => `${name} ${saidOf(one, service)}`)
    .join('，');
}

/**
 * Returns a rule's result for one edition, as text. `about` maps labels to sample arguments, and the rule runs once per
 * sample. If the results differ, each result gets its own "label: result" line.
 */
function decided(rule: Rule, service: Service, about: Record<string, unknown> = { '': undefined }): string {
  const { hospitalNo } = service.launch;
  const said = Object.entries(about).map(([name, one]) => {
    const given = typeof one === 'object' ? { ...one, hospitalNo } : one;
    // A rule's first parameter is either the service or the sample. Pass an object with the fields of both, so that the
    // same call works for every rule.
    return [name, saidOf(rule({ ...service, ...Object(given) }, given), service)] as const;
  });
  if (new Set(said.map(([, words]) => words)).size === 1) return said[0]?.[1] ?? '';
  return said.map(([name, words]) => `${name}：${words}`).join('\n');
}

/**
 * Returns whether to list a rule in the comparison table. A rule is listed if its results (`said`) differ between
 * editions. A rule without parameters is always listed, because it is a setting that a new hospital may want to change.
 */
const isDecision = (rule: Rule, said: readonly string[]) => !rule.length || new Set(said).size > 1;

const pathOf = (file: string) => file.replace('../../src/', '');

const versionsIn = (file: File, { launch }: Service) =>
  Object.values(file as Record<string, Endpoints>).flatMap(table =>
    Object.entries(table.rows ?? {}).flatMap(([key, [, usual]]) => {
      const version = endpointVersion(table, key, launch);
      return version === usual ? [] : `${key} ${version}`;
    }),
  );

const pagesOf = (hospitalNo: string) =>
  Object.values(ReportTypeEnum).flatMap(reportType => {
    const { page } = choosePage({ hospitalNo, reportType, existFlag: '0' });
    return page ? `${getReportNameWithReportType(reportType)} ${page}` : [];
  });

interface Table {
  comment?: string;
  of(service: Service): unknown;
}

const valuesOf = (file: File) =>
  Object.fromEntries(Object.entries(file).filter(([, value]) => typeof value !== 'function'));

const mapFiles = (files: Record<string, File>, read: (file: File) => Table) =>
  Object.fromEntries(Object.entries(files).map(([path, file]) => [pathOf(path), read(file)]));

/** Edition-specific values and build settings that are defined outside the rules.ts files, keyed by file path. */
const tables: Record<string, Table> = {
  'trelliskit/service/editions.ts': { of: ({ launch, theme }) => [launch.app, launch.hospitalNo, theme] },
  'hospital/introduction/records.ts': {
    of: ({ launch }) => introductions[editionOf(launch.app) as Edition]?.hospitalName,
  },
  'hospital/notices/rows.ts': {
    of: service => noticesOf(service, []).map(({ serviceName }) => serviceName),
  },
  'reports/pages/hospitals.ts': { of: ({ launchText }) => pagesOf(launchText('hospitalNo')) },
  'reports/original/sheet.ts': { of: service => sheetFor(service, {}) },
  ...mapFiles(endpoints, file => ({
    comment: 'Operation versions that differ from the defaults.',
    of: service => versionsIn(file, service),
  })),
  ...mapFiles(settings, file => ({
    comment: 'Settings shared by all editions in a build.',
    of: () => valuesOf(file),
  })),
};

interface Row {
  name: string;
  comment?: string;
  said: string[];
}

/** Returns the table rows for a feature module: first the module's rules, then its entries in `tables`. */
function rowsOf(subject: string, services: readonly Service[]): Row[] {
  const path = `../../src/${subject}/rules.ts`;
  const declared = texts[path]?.matchAll(/(?:\/\*\*([^/]*)\*\/\n)?export (?:const|function) (\w+)/g) ?? [];
  const decisions = [...declared].flatMap(([, comment = '', name = '']) => {
    const rule = rules[path]?.[name] as Rule;
    if (typeof rule !== 'function') return [];
    const said = services.map(service => decided(rule, service, cases[name] ?? cases[subject]));
    return isDecision(rule, said) ? { name, comment: comment.replace(/\s+\*?\s*/g, ' '), said } : [];
  });
  const files = Object.entries(tables)
    .filter(([name]) => name.startsWith(`${subject}/`))
    .map(([name, { comment, of }]) => {
      return { name, comment, said: services.map(service => saidOf(of(service), service)) };
    });
  return [...decisions, ...files];
}

export function showRules({ searchParams }: URL, root: HTMLElement) {
  const { app = 'VOMAR', beside = '' } = Object.fromEntries(searchParams);
  const names: Record<string, string> = { '': '新医院' };
  for (const edition of Object.keys(AppCode)) names[edition] = edition;
  addLinks(add(root, 'nav'), names, app, value => ({ gallery: 'rules', app: value, beside }));
  addLinks(add(root, 'nav'), names, beside, value => ({ gallery: 'rules', app, beside: value }));

  const editions = Object.keys(names);
  const services = editions.map(edition =>
    newService(launchParameters(new URL(`/?app=${edition}`, location.href))),
  );
  const table = add(root, 'table');
  const subjects = [...Object.keys(tables), ...Object.keys(rules).map(pathOf)].map(
    path => path.split('/')[0],
  );
  for (const subject of new Set(subjects)) {
    const head = add(table, 'tr');
    for (const text of [subject, names[app], names[beside]]) add(head, 'th', text);
    for (const { name, comment, said } of rowsOf(subject ?? '', services)) {
      const [here, there] = [app, beside].map(edition => said[editions.indexOf(edition)]);
      const row = add(table, 'tr');
      add(add(row, 'td', name), 'small', comment);
      add(row, 'td', here);
      add(add(row, 'td'), here === there ? 'span' : 'mark', there);
    }
  }
}
