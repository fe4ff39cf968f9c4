import { introductions } from '../../src/hospital/introduction/records';
import { noticeSettingsOf } from '../../src/hospital/notices/noticeSettings';
import { measurementKinds } from '../../src/measurements/kinds';
import { templateNameFor } from '../../src/reports/original/template';
import { getReportNameWithReportType, ReportTypeEnum } from '../../src/reports/pages/records';
import { choosePage } from '../../src/reports/pages/report-page';
import { createService } from '../../src/shell/startService';
import type { Service } from '../../src/trelliskit/service';
import { AppCode, type Edition, editionOf } from '../../src/trelliskit/service/editions';
import { type Endpoints, endpointVersion } from '../../src/trelliskit/service/endpoints';
import { addElement, addLinks } from '../elements';
import { parseLaunchUrl } from '../launch';

// This page compares two editions side by side. It shows the edition-specific rules from each feature module's
// rules.ts, with their doc comments. It also shows the values from the files in `valueSources`.
// Open `/?gallery=rules&app=VOMAR&beside=RILOM`. If `beside` is omitted, the second column shows the default values,
// which a new hospital would get.

type Rule = (service: Service, sample?: unknown) => unknown;

type ModuleExports = Record<string, unknown>;

const ruleModules = import.meta.glob<ModuleExports>('../../src/*/rules.ts', { eager: true });
const ruleSources = import.meta.glob<string>('../../src/*/rules.ts', {
  eager: true,
  query: '?raw',
  import: 'default',
});
const endpointModules = import.meta.glob<ModuleExports>(
  ['../../src/*/endpoints.ts', '../../src/trelliskit/service/kitEndpoints.ts'],
  { eager: true },
);
const settingsModules = import.meta.glob<ModuleExports>('../../src/**/settings.ts', { eager: true });

const samplesOf = (field: string, names: Record<string, string>, otherFields?: object) =>
  Object.fromEntries(Object.entries(names).map(([code, name]) => [name, { [field]: code, ...otherFields }]));
const certificates = {
  身份证号码: { idType: '1', idNo: '110101199203140029' },
  没有号码: { idType: '1' },
  其他证件: { idType: '2' },
};

const cardTypes = {
  1: '就诊卡',
  2: '医保卡',
  4: '区域就诊卡',
  5: '身份证',
  6: '体检',
  7: '健康码',
  8: '首诊',
};
const reportTypes = { 1: '检验', 2: '检查', 4: '病理', 5: '处方', 6: '病历', 7: '体检', 0: '其他' };

/**
 * Sample arguments for the edition rules in each module's rules.ts, keyed by rule name or module name. Each entry maps
 * a display label to an argument. A rule without an entry uses its module's entry.
 */
const samplesByRule: Record<string, Record<string, unknown>> = {
  canPickSexAndBirthday: certificates,
  patients: samplesOf('cardType', cardTypes),
  measurements: Object.fromEntries(Object.values(measurementKinds).map(({ title, name }) => [title, name])),
  reports: samplesOf('reportType', reportTypes, { molevmedical: '1', isCopyMedical: '1' }),
  'own-records': samplesOf('isAssociated', { 0: '未使用', 1: '已使用' }),
  costs: { 门诊: '0', 住院: '1' },
  hospitalNoForOnSiteVisit: { 病历: '病历上的医院编号' },
  allowsRecordSelection: { 就诊: '', 报告: 'SelectReport', 互联网报告: 'InternetSelectReport' },
  account: { abcd1234: 'abcd1234' },
};

function formatValue(value: unknown, service: Service): string {
  if (typeof value === 'boolean') return value ? '是' : '否';
  if (typeof value === 'function')
    return value.name || value(service).url.replace(/^.*(\/\w+\/\w+).*$/, '$1');
  if (value instanceof RegExp) return String(value);
  if (Array.isArray(value)) return value.map(item => formatValue(item, service)).join(' / ') || '—';
  if (typeof value !== 'object' || !value) return String(value ?? '') || '—';
  return Object.entries(value)
    .map(([name, item]) => `${name} ${formatValue(item, service)}`)
    .join('，');
}

/**
 * Returns a rule's result for one edition, as text. `samples` maps labels to sample arguments, and the rule runs once
 * per sample. If the results differ, each result gets its own "label: result" line.
 */
function formatResults(
  rule: Rule,
  service: Service,
  samples: Record<string, unknown> = { '': undefined },
): string {
  const { hospitalNo } = service.launch;
  const results = Object.entries(samples).map(([name, sample]) => {
    const argument = typeof sample === 'object' ? { ...sample, hospitalNo } : sample;
    // A rule's first parameter is either the service or the sample. Pass an object with the fields of both, so that the
    // same call works for every rule.
    return [name, formatValue(rule({ ...service, ...Object(argument) }, argument), service)] as const;
  });
  if (new Set(results.map(([, text]) => text)).size === 1) return results[0]?.[1] ?? '';
  return results.map(([name, text]) => `${name}：${text}`).join('\n');
}

/**
 * Returns whether to list a rule in the comparison table. A rule is listed if its results differ between editions. A
 * rule without parameters is always listed, because it is a setting that a new hospital may want to change.
 */
const isRuleListed = (rule: Rule, results: readonly string[]) => !rule.length || new Set(results).size > 1;

const pathOf = (file: string) => file.replace('../../src/', '');

const changedVersionsOf = (file: ModuleExports, { launch }: Service) =>
  Object.values(file as Record<string, Endpoints>).flatMap(table =>
    Object.entries(table.rows ?? {}).flatMap(([key, [, defaultVersion]]) => {
      const version = endpointVersion(table, key, launch);
      return version === defaultVersion ? [] : `${key} ${version}`;
    }),
  );

const reportPagesOf = (hospitalNo: string) =>
  Object.values(ReportTypeEnum).flatMap(reportType => {
    const { pageName } = choosePage({ hospitalNo, reportType, existFlag: '0' });
    return pageName ? `${getReportNameWithReportType(reportType)} ${pageName}` : [];
  });

interface ValueSource {
  comment?: string;
  getValue(service: Service): unknown;
}

const constantsOf = (file: ModuleExports) =>
  Object.fromEntries(Object.entries(file).filter(([, value]) => typeof value !== 'function'));

const mapFiles = (
  files: Record<string, ModuleExports>,
  toValueSource: (file: ModuleExports) => ValueSource,
) => Object.fromEntries(Object.entries(files).map(([path, file]) => [pathOf(path), toValueSource(file)]));

/** Edition-specific values and build settings that are defined outside the rules.ts files, keyed by file path. */
const valueSources: Record<string, ValueSource> = {
  'trelliskit/service/editions.ts': {
    getValue: ({ launch, theme }) => [launch.app, launch.hospitalNo, theme],
  },
  'hospital/introduction/records.ts': {
    getValue: ({ launch }) => introductions[editionOf(launch.app) as Edition]?.hospitalName,
  },
  'hospital/notices/noticeSettings.ts': {
    getValue: service => noticeSettingsOf(service, []).map(({ serviceName }) => serviceName),
  },
  'reports/pages/hospitals.ts': { getValue: ({ launchText }) => reportPagesOf(launchText('hospitalNo')) },
  'reports/original/template.ts': { getValue: service => templateNameFor(service, {}) },
  ...mapFiles(endpointModules, file => ({
    comment: 'Operation versions that differ from the defaults.',
    getValue: service => changedVersionsOf(file, service),
  })),
  ...mapFiles(settingsModules, file => ({
    comment: 'Settings shared by all editions in a build.',
    getValue: () => constantsOf(file),
  })),
};

interface Row {
  name: string;
  comment?: string;
  results: string[];
}

/** Returns the table rows for a feature module: first the module's rules, then its entries in `valueSources`. */
function rowsOf(moduleName: string, services: readonly Service[]): Row[] {
  const path = `../../src/${moduleName}/rules.ts`;
  const declarations =
    ruleSources[path]?.matchAll(/(?:\/\*\*([^/]*)\*\/\n)?export (?:const|function) (\w+)/g) ?? [];
  const ruleRows = [...declarations].flatMap(([, comment = '', name = '']) => {
    const rule = ruleModules[path]?.[name] as Rule;
    if (typeof rule !== 'function') return [];
    const results = services.map(service =>
      formatResults(rule, service, samplesByRule[name] ?? samplesByRule[moduleName]),
    );
    return isRuleListed(rule, results) ? { name, comment: comment.replace(/\s+\*?\s*/g, ' '), results } : [];
  });
  const otherRows = Object.entries(valueSources)
    .filter(([name]) => name.startsWith(`${moduleName}/`))
    .map(([name, { comment, getValue }]) => {
      return { name, comment, results: services.map(service => formatValue(getValue(service), service)) };
    });
  return [...ruleRows, ...otherRows];
}

export function showRules({ searchParams }: URL, root: HTMLElement) {
  const { app = 'VOMAR', beside = '' } = Object.fromEntries(searchParams);
  const editionNames: Record<string, string> = { '': '新医院' };
  for (const edition of Object.keys(AppCode)) editionNames[edition] = edition;
  addLinks(addElement(root, 'nav'), editionNames, app, value => ({ gallery: 'rules', app: value, beside }));
  addLinks(addElement(root, 'nav'), editionNames, beside, value => ({
    gallery: 'rules',
    app,
    beside: value,
  }));

  const editions = Object.keys(editionNames);
  const services = editions.map(edition =>
    createService(parseLaunchUrl(new URL(`/?app=${edition}`, location.href))),
  );
  const table = addElement(root, 'table');
  const moduleNames = [...Object.keys(valueSources), ...Object.keys(ruleModules).map(pathOf)].map(
    path => path.split('/')[0],
  );
  for (const moduleName of new Set(moduleNames)) {
    const headerRow = addElement(table, 'tr');
    for (const text of [moduleName, editionNames[app], editionNames[beside]])
      addElement(headerRow, 'th', text);
    for (const { name, comment, results } of rowsOf(moduleName ?? '', services)) {
      const [firstValue, secondValue] = [app, beside].map(edition => results[editions.indexOf(edition)]);
      const row = addElement(table, 'tr');
      addElement(addElement(row, 'td', name), 'small', comment);
      addElement(row, 'td', firstValue);
      addElement(addElement(row, 'td'), firstValue === secondValue ? 'span' : 'mark', secondValue);
    }
  }
}
