import { readdirSync } from 'node:fs';
import { join } from 'node:path';
import { reportData, type SampleName } from '../../../../playground/reports/reportData';
import { samplePage, samplePayload, sendingHospitalOf } from '../../../../playground/reports/samples';
import { hospitalFieldsOf } from '../../../../playground/reports/sentFields';
import { kit, layouts } from '../pages.generated';
import { drugList, type Page, resultsTable, textOf } from './kit';
import { renderSheets, reportsOf } from './show';

const layoutDirectory = join(__dirname, 'layouts');

const pages = Object.assign(
  {},
  ...readdirSync(layoutDirectory).map(file => require(join(layoutDirectory, file))),
) as Record<string, Page>;

/**
 * Renders a page to a string, so that a test can compare two renderings. The string includes the watermark settings if
 * they depend on the report.
 */
const renderForComparison = (page: Page, payload: unknown) => {
  const [report = {}] = reportsOf(page, payload);
  return (
    renderSheets(page, payload) +
    JSON.stringify(typeof page.watermark === 'function' && page.watermark(report))
  );
};

const renderSample = (name: string, sampleName: SampleName, count?: number) =>
  renderSheets(pages[name] as Page, samplePayload(name, sampleName, count));

/**
 * The value that a page must show after each label. These labels are tested because a wrong value could harm a patient.
 * If a page repeats a label, only the first occurrence is checked.
 */
const expectedValues = {
  '姓名：': '林知夏',
  '过敏史：': '否认药物过敏史',
  '单次剂量：': '20mg',
  '用法：': '早餐前口服',
  '数量：': '1盒',
  每次: '20mg',
};

/** Exceptions to `expectedValues`, by page name. Each of these pages may show this text instead of the usual one. */
const expectedValueExceptions: Record<string, string> = {
  getDORAVPreTemplate: '用法：20mg ',
  getMARUNOrderTemplate: '用法：20/mg',
  getMEKALPreChineseTemplate: '用法：水煎服，每',
  getNOPIMPreChineseTemplate: '用法：水煎服，每',
  getMUROSPreTemplate: '每次剂量频次',
  getPAVEKOrderTemplate: '用法：每日一次/',
  getPELOVOrderTemplate: '用法：20/mg',
  getPreTemplateCM: '单次剂量：15g数量：15g',
  getROVAMPreTemplate: '用法：20mg　',
  recipe_NEW_DEF: '数量：1/',
};

// These tests never pass a whole page to `expect`, because a failure would print all of the page's HTML.
describe.each(Object.keys(pages))('%s', name => {
  test('escapes markup in report fields and never shows undefined, null or NaN', () => {
    const pageHtml = renderSample(name, 'odd');
    expect(pageHtml.match(/<script|<img src=x|<b>第一|undefined|null|NaN|\[object/)?.[0]).toBeUndefined();
    expect(pageHtml.includes('&lt;img src=x onerror=&quot;')).toBe(true);
  });

  test("shows the patient's name, the complaint or a not-found message for an almost empty report", () => {
    expect(/林知夏|主诉|未能查询到/.test(renderSample(name, 'sparse'))).toBe(true);
  });

  test("shows the patient's name, allergies and dosage after their labels, if the page has those labels", () => {
    const pageText = renderSample(name, 'short')
      .replace(/<td[^>]*data-label="(.*?)">/g, '$1：')
      .replace(/<.*?>/g, '');
    for (const [label, expectedValue] of Object.entries(expectedValues)) {
      const [, textAfterLabel = expectedValue] = pageText.split(label);
      expect(`${label}${expectedValue} ${expectedValueExceptions[name]}`).toContain(
        label + textAfterLabel.trim().slice(0, expectedValue.length),
      );
    }
  });

  test('is a single HTML document under 43 kB for an almost empty report', () => {
    const pageHtml = samplePage(name, 'sparse');
    expect([pageHtml.match(/<body/g)?.length, pageHtml.match(/<\/body>/g)?.length]).toEqual([1, 1]);
    expect(Buffer.byteLength(pageHtml)).toBeLessThan(43_000);
  });
});

const prescriptionPageNames = Object.keys(pages).filter(name =>
  /^(prescription|order)$/.test(pages[name]?.kind ?? ''),
);

test.each(prescriptionPageNames)("%s shows a drug's dose with its unit", name => {
  const pageText = renderSample(name, 'short', 2)
    .replace(/<i class="stroke">.*?<\/i>/g, '')
    .replace(/<.*?>/g, ' ');
  expect(pageText.match(/(?<![\d.])1g/)?.[0]).toBe('1g');
});

/** Returns the cells under the given table headings, as one string per row. */
function rowTextsUnder(headings: string[], pageHtml: string): string[] {
  const cellsOf = (row: string) => [...row.matchAll(/<t[hd].*?>(.*?)<\/t[hd]>/g)].map(([, cell]) => cell);
  const [headCells = [], ...rows] = pageHtml.split('<tr').slice(1).map(cellsOf);
  return rows.map(cells => headings.map(heading => cells[headCells.indexOf(heading)]).join(' '));
}

test.each([
  ['examineDEF', ['结果', '单位', '提示', '参考范围']],
  ['getVOMARExamTemplate', ['检验结果', '单位', '提示', '提示参考范围']],
  ['getRILOMExamTemplate', ['结果', '单位', '', '参考区间']],
  ['getMUROSExamTemplate', ['结果', '单位', '', '参考范围']],
])('%s shows each result with its own unit, flag and range', (name, headings) => {
  expect(rowTextsUnder(headings, renderSample(name, 'short')).slice(0, 3)).toEqual([
    '11.20 10^9/L ↑ 3.50-9.50',
    '4.62 10^12/L  3.80-5.10',
    '108 g/L ↓ 115-150',
  ]);
});

const firstResultCells: [heading: RegExp, value: string][] = [
  [/^(检验)?结果$/, '11.20'],
  [/^单位$/, '10^9/L'],
  [/参考/, '3.50-9.50'],
];

const labPageNames = Object.keys(pages).filter(
  name => pages[name]?.kind === 'laboratory' && renderSample(name, 'short').includes('<table'),
);

test.each(labPageNames)('%s shows only result, unit and range under their headings', name => {
  const pageHtml = renderSample(name, 'short');
  const headings = [...pageHtml.matchAll(/<th.*?>(.*?)<\/th>/g)].map(([, heading = '']) => heading);
  const resultHeadings = firstResultCells.map(([heading]) => headings.find(text => heading.test(text)) ?? '');
  expect(rowTextsUnder(resultHeadings, pageHtml)[0]).toBe(
    firstResultCells.map(([, value]) => value).join(' '),
  );
});

test.each([
  ['inspectDEF', '影像诊断：'],
  ['checkPELOV', '诊断意见：'],
  ['getVEKORInspectTmplate', '诊断意见：'],
  ['inspectVIROM', '印象：'],
  ['getSAVIKInspectTmplate', '诊断结果：'],
  ['getPAVEKInspectTmplate', '诊断：'],
  ['getMEKALInspectImageTmplate', '影像诊断：'],
  ['checkCsVALEP', '超声提示：'],
  ['inspectSupersoundROVAM', '诊断意见：'],
  ['getMEKALPathologyTmplate', '病理诊断：'],
  ['getRUVEMPathologyTmplate', '病理诊断：'],
  ['pathologyVIROM', '病理诊断：'],
])('%s shows the conclusion, not the findings, after "%s"', (name, heading) => {
  const report = { reportImpression: '见一结节', reportResult: '考虑良性' };
  expect(renderSheets(pages[name] as Page, report).replace(/<.*?>/g, '')).toContain(`${heading}考虑良性`);
});

const rowCountsOf = (pageHtml: string) =>
  pageHtml
    .split('<table')
    .slice(1)
    .map(table => table.split('<tr').length - 2);

test.each([
  ['examineDEF', 41, [21, 20]],
  ['getTIGAMExamTemplate', 41, [20, 21]],
  ['getOLVENExamTemplate', 17, [16, 1]],
  ['getDORAVExamTemplate', 19, [18, 1]],
  ['getSAVIKExamLinJianTemplate', 45, [20, 20, 5]],
  ['getMUROSExamTemplate', 45, [19, 26]],
  ['getMUROSExamTemplate', 19, [19]],
  ['getRILOMExamTemplate', 20, [19, 1]],
  ['getVOMARExamTemplate', 45, [45]],
])('%s splits %i results into tables of %j rows', (name, count, expectedRowCounts) => {
  expect(rowCountsOf(renderSample(name, 'short', count))).toEqual(expectedRowCounts);
});

test("every hospital-specific field is shown on at least one of that hospital's pages", () => {
  const unseenFields: Record<string, string[]> = {};
  for (const [name, page] of Object.entries(pages)) {
    // Skip pages that receive a list of labelled texts instead of a report, as they have no report fields to check.
    if (page.payloadType === 'recordItems') continue;
    const sampleReport = reportData(page.kind, 'short');
    const fields = hospitalFieldsOf(page.kind, sendingHospitalOf(name));
    const samples = (['short', 'herbal'] as const).map(sampleName =>
      JSON.stringify(samplePayload(name, sampleName)),
    );
    const isShown = (field: string) =>
      samples.some(sample => {
        // Remove the field to see whether the rendered page changes. If the value is '0', set it to '1' instead,
        // because a checkbox looks the same for '0' as for a missing value.
        const changeValue = (value: unknown) => (value === '0' ? '1' : undefined);
        const changedReport = JSON.parse(sample, (key, value) =>
          key === field ? changeValue(value) : value,
        );
        return renderForComparison(page, JSON.parse(sample)) !== renderForComparison(page, changedReport);
      });
    const filledFields = fields.match(/\w+/g)?.filter(field => textOf(sampleReport[field]));
    unseenFields[fields] = (unseenFields[fields] ?? filledFields ?? []).filter(field => !isShown(field));
  }
  expect(Object.values(unseenFields).flat()).toEqual([]);
});

const createPage = (body: Page['body'], options: Partial<Page> = {}): Page => ({
  kind: 'laboratory',
  body,
  ...options,
});

test('RILOM shows result flags as sent; QUNOR, PELOV and TIGAM show arrows for the letters that they know', () => {
  const inspectItems = ['H', 'HH', 'L', 'LL', 'N', '', '↓', 'h', '危急'].map(tips => ({ tips }));
  const renderResultFlags = (name: string) =>
    renderSheets(pages[name] as Page, { inspectItems }).match(/[↑↓]+|\bHH?\b|危急/g);
  expect(renderResultFlags('getRILOMExamTemplate')).toEqual(['H', 'HH', '↓', '危急']);
  for (const name of ['getQUNORExamTemplate', 'examPELOV'])
    expect(renderResultFlags(name)).toEqual(['↑', '↑↑', '↓', '↓↓']);
  expect(renderResultFlags('getTIGAMExamTemplate')).toEqual(['↑', '↓']);
});

test('RILOM shows high results in red and low results in green', () => {
  const inspectItems = ['↑', '↓', ''].map(tips => ({ tips }));
  const pageHtml = renderSheets(pages.getRILOMExamTemplate as Page, { inspectItems });
  const tableRows = pageHtml.split('<tr').slice(2);
  expect(tableRows.map(tableRow => /\b(red|green)\b/.exec(tableRow)?.[0])).toEqual([
    'red',
    'green',
    undefined,
  ]);
});

test.each([
  ['1992-03-14', '年龄：</span><b>34<'],
  ['03/14/1992', '年龄：</span><b><'],
  ['0001-01-01', '年龄：</span><b><'],
  ['2062-03-14', '年龄：</span><b><'],
  ['', '年龄：</span><b><'],
])(
  'KAPEL calculates the age only from a valid year in the date of birth "%s"',
  (dateOfBirth, expectedMarkup) => {
    jest.useFakeTimers({ now: new Date('2026-01-02') });
    expect(renderSheets(pages.examineKAPEL as Page, { dateOfBirth })).toContain(expectedMarkup);
  },
);

test.each([
  ['getOLVENExamTemplate', ['门诊', '住院', '体检', '', '']],
  ['getSAVIKExamTemplate', ['门诊', '住院', '住院', '住院', '住院']],
  ['examineVIROM', ['门诊', '住院', '门诊', '门诊', '门诊']],
])('%s shows every visit type in the words of its form', (name, expectedVisitTypes) => {
  const renderVisitType = (visitType?: string) =>
    /(?:就诊类型:|病人类型：)<\/span><b>(.*?)</.exec(renderSheets(pages[name] as Page, { visitType }))?.[1];
  expect(['0', '1', '2', '4', undefined].map(renderVisitType)).toEqual(expectedVisitTypes);
});

test.each<[string, object, string]>([
  ['getRILOMInspectTmplate', { checkNo: 'US2612_01_3' }, '门诊流水号：US2612检查项目：'],
  ['getRILOMInspectTmplate', { patientAge: 34 }, '年龄：34岁影像号：'],
  ['getRILOMInspectTmplate', {}, '年龄：影像号：'],
  [
    'getPAVEKInspectTmplate',
    { spcmReceivedDateTime: '2026-12-20 00:00:00' },
    '检查时间：2026-12-20检查项目：',
  ],
  [
    'getPAVEKInspectTmplate',
    { spcmReceivedDateTime: '2026-12-20 00:00:00.0', reportName: '胸片' },
    '检查时间：2026-12-20检查项目：胸片',
  ],
  [
    'getPAVEKInspectTmplate',
    { spcmReceivedDateTime: '2026-12-20 10:14:52.0' },
    '检查时间：2026-12-20 10:14:52检查项目：',
  ],
  ['getPAVEKInspectTmplate', { clinicDiagnosis: '', diagnosis: '胃炎' }, '临床诊断：胃炎检查类型：'],
  ['getPAVEKPathologyTmplate', { reportClass: '病理', reportResult: '炎症' }, '病理诊断：炎症'],
  ['getPAVEKPathologyTmplate', { reportClass: 'CT', reportResult: '炎症' }, '影像诊断及建议：炎症'],
  ['getOLVENInspectTmplate', { reportResult: '左肺<br>右肺' }, '检查所见：左肺右肺'],
  [
    'getRILOMInternetCheckTemplate',
    { applInsps: [{ itemname: '血常规' }, { itemname: '彩超', amount: 1, totalPrice: 120 }] },
    '血常规彩超x1¥120编号：',
  ],
  ['getMEKALInspectSuperSoundTmplate', { visitType: 1, patientId: 7 }, '住院号：7门诊号：检查部位：'],
  ['getMEKALInspectSuperSoundTmplate', { visitType: '', patientId: 7 }, '住院号：门诊号：7检查部位：'],
  ['getMEKALInspectSuperSoundTmplate', { patientId: 7 }, '住院号：门诊号：检查部位：'],
  ['getDORAVInspectTmplate', { visitType: '0', patientId: 7 }, '门诊号：7申请科室：住 院 号：7病  区：'],
  ['inspectDEF', { visitType: 0, visitNo: 7 }, '住院号：7申请科室：'],
  ['getTIGAMExamTemplate', { reportDateTime: '10:52', requestDoctor: '周' }, '采样时间：报告时间：10:52'],
  ['getTIGAMExamTemplate', { performedDoctorName: '沈', requestDoctor: '周' }, '检验者：沈'],
  ['examineDEF', { visitType: 0 }, '病人类型：0标本类型：'],
  [
    'getMEKALExamTemplate',
    { visitDept: '内科', visitType: '0', reportDoctor: '沈', requestDoctor: '周' },
    '病人类型：内科床号：样本号：申请号：性别：体检号：标本：备注：年龄：科室：内科申请医生：沈诊断：',
  ],
  ['getRILOMExamTemplate', { spcmReceivedDateTime: '10:52', kdsj: '10:05' }, '接收时间：10:05标本种类：'],
  ['getPAVEKExamTemplate', { reportDateTime: '2026-3-1 08:05:00' }, '报告时间：2026-3-1 08:05仪器方法：'],
  ['getVEKORInspectTmplate', { partFirstClassName: '', reportName: '胸部' }, '检查部位：胸部检查日期：'],
])('%s renders %j as "%s"', (name, report, expectedText) => {
  expect(renderSheets(pages[name] as Page, report).replace(/<.*?>/g, '')).toContain(expectedText);
});

test("ROVAM's and NOPIM's pathology pages don't show another hospital's name or phone number", () => {
  const pageHtml = renderSheets(pages.getROVAMPathologyTmplate as Page, {
    hospitalAllName: '云溪市第一人民医院',
  });
  expect(pageHtml).toContain('云溪市第一人民医院');
  expect(pageHtml + renderSheets(pages.getNOPIMPathologyTmplate as Page, {})).not.toMatch(/RUVEM|电话/);
});

test.each([
  [0, [0, 0]],
  [1, [1, 0]],
  [7, [4, 3]],
])('%i results are split evenly into two tables of %j rows', (count, expectedRowCounts) => {
  const body = resultsTable({ 序: 'position' }, { firstTableRowCount: 'half' });
  expect(rowCountsOf(renderSheets(createPage(body), reportData('laboratory', 'short', count)))).toEqual(
    expectedRowCounts,
  );
});

test('row numbers continue across sheets with `continuesNumbering`, and restart on each sheet without it', () => {
  const reports = [{ inspectItems: [{}, {}] }, { inspectItems: [{}] }];
  const renderRowNumbers = (continuesNumbering: boolean) =>
    renderSheets(createPage(resultsTable({ 序: 'position' }, { continuesNumbering })), reports).match(
      /\d(?=<\/td>)/g,
    );
  expect(renderRowNumbers(true)).toEqual(['1', '2', '3']);
  expect(renderRowNumbers(false)).toEqual(['1', '2', '1']);
});

test("gives each column a role in the phone layout based on the column's field", () => {
  const body = resultsTable({ 名: 'projectName', 码: 'englishName', 项: 'englishName', 空: '', 示: 'tips' });
  const markup = renderSheets(createPage(body), {});
  expect(markup.match(/(?<=<th class=")\w*/g)).toEqual(['name', 'code', 'more', 'blank', 'tip']);
});

test.each([
  ['getSAVIKExamTemplate', { visitType: '__proto__' }],
  ['examineVIROM', { visitType: '__proto__' }],
  ['getSAVIKPreTemplate', { reportClass: '__proto__' }],
  ['getTIGAMPathologyTmplate', { reportImpression: [['胃窦']] }],
])('%s renders the report despite %j', (name, fields) => {
  const markup = renderSheets(pages[name] as Page, { patientName: '林知夏', ...fields });
  expect(markup).toContain('林知夏');
  expect(markup).not.toContain('[object');
});

test('joins the values with commas when a text field holds an array', () => {
  const report = { diagnosis: ['胃炎', '贫血'], inspectItems: [{ resultValue: ['阴性', '1:10', null] }] };
  const pageText = renderSheets(createPage([r => r.diagnosis, resultsTable({ 果: 'resultValue' })]), report);
  expect(pageText).toContain('胃炎，贫血');
  expect(pageText).toContain('>阴性，1:10<');
});

test('renders a report the same way whether it is sent alone, in a list or inside a response', () => {
  const [drugPage, report] = [
    createPage(drugList({ 药: 'drugName' })),
    { drugs: [{ drugName: '维生素C片' }] },
  ];
  const singleMarkup = renderSheets(drugPage, report);
  expect(singleMarkup).toContain('维生素C片');
  expect(renderSheets(drugPage, [report])).toBe(singleMarkup);
  expect(renderSheets(drugPage, { errCode: '0', data: report })).toBe(singleMarkup);
  expect(renderSheets(drugPage, [report, { errCode: '0', data: report }])).toBe(singleMarkup + singleMarkup);
});

test('the pages call no function that web views from 2018 lack', () => {
  // The minifier may name a function `at`, so `...at(` is a spread call, not the array method.
  const newerFunctions = /\b(fromEntries|hasOwn|allSettled|matchAll|replaceAll|findLast)\(|(?<!\.)\.at\(/;
  for (const script of [kit, ...Object.values(layouts)])
    expect(newerFunctions.exec(script)?.[0]).toBeUndefined();
});
