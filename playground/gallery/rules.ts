import { newService } from '../../src/shell/startService';
import type { Service } from '../../src/trelliskit/service';
import { AppCode } from '../../src/trelliskit/service/editions';
import { add, addLinks } from '../elements';
import { launchParameters } from '../launch';

// What an edition decides, beside another one: the rules of every subject's rules.ts, with their comments.
//   /?gallery=rules&app=VOMAR&beside=RILOM    without "beside", next to a hospital that has decided nothing yet

type Rule = (service: Service, about?: unknown) => unknown;

const files = import.meta.glob<Record<string, unknown>>('../../src/*/rules.ts', { eager: true });
const texts = import.meta.glob<string>('../../src/*/rules.ts', {
  eager: true,
  query: '?raw',
  import: 'default',
});

const each = (field: string, names: Record<string, string>, more?: object) =>
  Object.fromEntries(Object.entries(names).map(([code, name]) => [name, { [field]: code, ...more }]));
const certificates = {
  身份证号码: { idType: '1', idNo: '110101199203140029' },
  没有号码: { idType: '1' },
  其他证件: { idType: '2' },
};

const cards = { 1: '就诊卡', 2: '医保卡', 4: '区域就诊卡', 5: '身份证', 6: '体检', 7: '健康码', 8: '首诊' };
const kinds = { 1: '检验', 2: '检查', 4: '病理', 5: '处方', 6: '病历', 7: '体检', 0: '其他' };

/** What a rule is asked about beside the service, by its name or for all of its subject. */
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

/** What a rule says for an edition, with a line for each case where they differ. */
function decided(rule: Rule, service: Service, about: Record<string, unknown> = { '': undefined }): string {
  const { hospitalNo } = service.launch;
  const said = Object.entries(about).map(([name, one]) => {
    const given = typeof one === 'object' ? { ...one, hospitalNo } : one;
    // Some rules take only what they are asked about.
    return [name, saidOf(rule({ ...service, ...Object(given) }, given), service)] as const;
  });
  if (new Set(said.map(([, words]) => words)).size === 1) return said[0]?.[1] ?? '';
  return said.map(([name, words]) => `${name}：${words}`).join('\n');
}

/** What nobody has yet, a new hospital could be the first to have. Else, where all are alike, nothing is decided. */
const isDecision = (rule: Rule, said: readonly string[]) => !rule.length || new Set(said).size > 1;

/** Where a hospital has more to give. */
const others = {
  颜色和名称: 'trelliskit/service/editions.ts',
  医院介绍: 'hospital/introduction/records.ts',
  标志: 'hospital/schedule/logos.tsx',
  消息通知: 'hospital/notices/rows.ts',
  报告页面: 'reports/pages/hospitals.ts',
  原始处方: 'reports/original/sheet.ts',
  接口版本: '*/endpoints.ts',
};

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
  const more = Object.entries(others).map(([what, file]) => `${what} src/${file}`);
  add(root, 'p', `此外还有：${more.join('，')}`);
  const table = add(root, 'table');
  for (const [path, rules] of Object.entries(files)) {
    const subject = path.split('/').at(-2) ?? '';
    const head = add(table, 'tr');
    for (const text of [subject, names[app], names[beside]]) add(head, 'th', text);
    const declared = texts[path]?.matchAll(/(?:\/\*\*([^/]*)\*\/\n)?export (?:const|function) (\w+)/g) ?? [];
    for (const [, comment = '', name = ''] of declared) {
      const rule = rules[name] as Rule;
      if (typeof rule !== 'function') continue;
      const said = services.map(service => decided(rule, service, cases[name] ?? cases[subject]));
      if (!isDecision(rule, said)) continue;
      const [here, there] = [app, beside].map(edition => said[editions.indexOf(edition)]);
      const row = add(table, 'tr');
      add(add(row, 'td', name), 'small', comment.replace(/\s+\*?\s*/g, ' '));
      add(row, 'td', here);
      add(add(row, 'td'), here === there ? 'span' : 'mark', there);
    }
  }
}
