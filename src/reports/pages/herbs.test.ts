import { frontService } from '../../../playground/host/frontService';
import { startService } from '../../shell/startService';
import type { Fields } from '../../trelliskit/rules/json';
import { AppCode, type Edition } from '../../trelliskit/service/editions';
import { orderForSheets } from '../original/order';
import { templateNameFor } from '../original/template';
import { hospitalNumbers } from './hospitals';
import type { Page } from './page/page';
import { renderSheets } from './page/show';
import { pages } from './pages.generated';
import { choosePage, converterFor } from './report-page';

// These tests render sample reports in the hospitals' page layouts and check the resulting text. Most of the samples
// are herbal prescriptions.

type Hospital = keyof typeof hospitalNumbers;

/** Renders the named report page and returns its text. Each run of HTML tags is replaced by one "|". */
function renderPageText(name = '', payload: unknown): string {
  const page: Page = require(`./page/layouts/${pages[name]?.layout}`)[name];
  return renderSheets(page, payload)
    .replace(/<i class="stroke">.*?<\/i>/g, '')
    .replace(/<[^>]*>/g, '|')
    .replace(/[\s|]*\|[\s|]*/g, '|');
}

function renderReportText(hospital: Hospital, data: Fields, reportType = '5'): string {
  startService({ app: AppCode.RILOM });
  const record = { hospitalNo: hospitalNumbers[hospital], reportType, _reportData: data };
  return renderPageText(
    choosePage(record).pageName,
    converterFor(record).convert({ errCode: '0', data }, record, frontService()),
  );
}

function renderOriginalPrescriptionText(edition: Edition, hospital: Hospital, order: Fields): string {
  startService({ app: AppCode[edition], hospitalNo: hospitalNumbers[hospital] });
  return renderPageText(templateNameFor(frontService(), order), orderForSheets(order));
}

const herb = {
  drugName: '黄芪',
  drugDose: '15',
  drugUsage: '水煎服',
  drugQuantity: '105',
  drugQuantityBaseunit: 'g',
  drugUnitPrice: '0.32',
};
const herbInReport = { ...herb, drugStandard: '特级', baseunit: 'g', medicationDays: 7, totalCost: '33.60' };
const herbInOrder = { ...herb, drugSpec: '特级', drugDoseUnit: 'g', drugDays: 7, totalPrice: '33.60' };

const reportRendererFor = (hospital: Hospital) => (changes: Fields) =>
  renderReportText(hospital, { reportClass: '中草药', drugs: [{ ...herbInReport, ...changes }] });
const originalPrescriptionRendererFor = (edition: Edition, hospital: Hospital) => (changes: Fields) =>
  renderOriginalPrescriptionText(edition, hospital, {
    recipeOrderCategory: '2',
    detail: [{ ...herbInOrder, ...changes }],
  });

const pricesWithAmount = ['|单价 0.32|', '|金额 33.60|'];
const pricesWithTotal = ['|单价 0.32|', '|总价 33.60|'];

test.each<[string, (changes: Fields) => string, string[]]>([
  ['VOMAR', reportRendererFor('VOMAR'), pricesWithAmount],
  ['KILEP', reportRendererFor('KILEP'), pricesWithAmount],
  ['LOPAN', reportRendererFor('LOPAN'), pricesWithAmount],
  ['OLVEN', reportRendererFor('OLVEN'), pricesWithAmount],
  ['MUROS', reportRendererFor('MUROS'), pricesWithAmount],
  ['NAPEL', reportRendererFor('NAPEL'), pricesWithTotal],
  ['RAMEL', reportRendererFor('RAMEL'), pricesWithTotal],
  ['TIGAM', reportRendererFor('TIGAM'), pricesWithTotal],
  ['NOVAL', reportRendererFor('NOVAL'), []], // NOVAL's table has no prices
  ["VOMAR's original", originalPrescriptionRendererFor('VOMAR', 'VOMAR'), pricesWithAmount],
  ["PAVEK's original", originalPrescriptionRendererFor('PAVEK', 'PAVEK'), pricesWithTotal],
  ["NOVAL's original", originalPrescriptionRendererFor('RILOM', 'NOVAL'), []],
])(
  "the table of %s shows a herb's specification and quantity, and its prices if the table has any",
  (_, renderReport, prices) => {
    const [textWithDose, textWithoutDose] = [renderReport({}), renderReport({ drugDose: '' })];
    for (const text of [textWithDose, textWithoutDose]) {
      for (const value of ['特级', '|数量 105g|', ...prices]) expect(text).toContain(value);
      expect(text).not.toMatch(/\|105g\||单次剂量|每次/);
    }
    expect(textWithDose).toMatch(/黄芪[^|]*\|15g\|/);
  },
);

test.each<[Hospital, string]>([
  ['NAPEL', '次数'],
  ['VOMAR', '频次'],
])("the table of %s labels a herb's frequency if it is only a number", (hospital, label) => {
  expect(reportRendererFor(hospital)({ drugFrequency: 2 })).toContain(`|${label} 2|`);
  expect(reportRendererFor(hospital)({ drugFrequency: '每日两次' })).toMatch(/共 7 付，每日两次，水煎服/);
  expect(reportRendererFor(hospital)({ drugFrequency: '每日两次' })).not.toContain(label);
});

test("the default page labels a herb's weight as a quantity when the herb has no dose", () => {
  expect(reportRendererFor('MARUN')({ drugDose: '', drugQuantity: '15' })).toContain('|黄芪|数量 15g|');
});

const createSixHerbs = (drugUsage: string) =>
  Array.from({ length: 6 }, (_, index) => ({
    ...herbInReport,
    ...(index === 5 && { drugName: '附子', drugUsage }),
  }));

test.each(['先煎60分钟', '冲服'])(
  'a herb that is alone on the last sheet keeps its own instruction (%s), and shares those of the other sheets',
  usage => {
    const text = renderReportText('NAPEL', { reportClass: '中草药', drugs: createSixHerbs(usage) });
    expect(text).toContain(`|附子|15g|${usage}|`);
    expect(text.match(/共 7 付[^|]*/g)).toEqual(['共 7 付，水煎服', '共 7 付，水煎服']);
  },
);

test.each([
  [{ reportNo: '1' }, { reportNo: '2' }],
  // Without numbers, other fields tell the prescriptions apart.
  [{ priceTotal: '33.60' }, { priceTotal: '12.00' }],
  [
    { reportNo: '', diagnosis: '咳嗽' },
    { reportNo: '', diagnosis: '湿疹' },
  ],
])('two prescriptions in one response do not share instructions: %j, %j', (firstFields, secondFields) => {
  const createPrescription = (fields: Fields, ...usages: string[]) => ({
    ...{ reportClass: '中草药', ...fields },
    drugs: usages.map(drugUsage => ({ ...herbInReport, drugUsage })),
  });
  const prescriptions = [
    createPrescription(firstFields, '水煎服', '水煎服'),
    createPrescription(secondFields, '外洗'),
  ];
  const text = renderPageText('getRILOMRecipeTemplate', prescriptions);
  expect(text.match(/共 7 付[^|]*/g)).toEqual(['共 7 付，水煎服', '共 7 付，外洗']);
});

test.each<Hospital>(['MEKAL', 'NOPIM'])(
  '%s shows the number of doses for a prescription of class "中药"',
  hospital => {
    const drugs = [{ drugName: '黄芪', drugQuantity: '15', baseunit: 'g', drugQuantityBaseunit: '7' }];
    expect(renderReportText(hospital, { reportClass: '中药', drugs })).toMatch(
      /\|黄芪\|15g\|.*\|共：\|7付\|/,
    );
  },
);

test("POLEV's medical record shows POLEV's own hospital name, not KAPEL's", () => {
  const text = renderReportText('POLEV', { hospitalAllName: '云溪市第一人民医院' }, '6');
  expect(text).toMatch(/^\|云溪市第一人民医院/);
  expect(text).not.toContain('KAPEL');
});
