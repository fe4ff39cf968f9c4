import { front } from '../../../playground/host/front';
import { startService } from '../../shell/startService';
import type { Fields } from '../../trelliskit/rules/json';
import { AppCode, type Edition } from '../../trelliskit/service/editions';
import { orderForSheets } from '../original/order';
import { templateNameFor } from '../original/template';
import { hospitalNumbers } from './hospitals';
import type { Page } from './page/page';
import { sheetsOf } from './page/show';
import { pages } from './pages.generated';
import { choosePage, converterFor } from './report-page';

// These tests render sample reports in the hospitals' page layouts and check the resulting text. Most of the samples
// are herbal prescriptions.

type Hospital = keyof typeof hospitalNumbers;

/** Renders the named report page and returns its text. Each run of HTML tags is replaced by one "|". */
function pageText(name = '', payload: unknown): string {
  const page: Page = require(`./page/layouts/${pages[name]?.layout}`)[name];
  return sheetsOf(page, payload)
    .replace(/<i class="stroke">.*?<\/i>/g, '')
    .replace(/<[^>]*>/g, '|')
    .replace(/[\s|]*\|[\s|]*/g, '|');
}

function reportText(hospital: Hospital, data: Fields, reportType = '5'): string {
  startService({ app: AppCode.RILOM });
  const record = { hospitalNo: hospitalNumbers[hospital], reportType, _reportData: data };
  return pageText(
    choosePage(record).pageName,
    converterFor(record).convert({ errCode: '0', data }, record, front()),
  );
}

function originalText(edition: Edition, hospital: Hospital, order: Fields): string {
  startService({ app: AppCode[edition], hospitalNo: hospitalNumbers[hospital] });
  return pageText(templateNameFor(front(), order), orderForSheets(order));
}

const herb = {
  drugName: '黄芪',
  drugDose: '15',
  drugUsage: '水煎服',
  drugQuantity: '105',
  drugQuantityBaseunit: 'g',
  drugUnitPrice: '0.32',
};
const reportedHerb = { ...herb, drugStandard: '特级', baseunit: 'g', medicationDays: 7, totalCost: '33.60' };
const orderedHerb = { ...herb, drugSpec: '特级', drugDoseUnit: 'g', drugDays: 7, totalPrice: '33.60' };

const reportTextFor = (hospital: Hospital) => (changes: Fields) =>
  reportText(hospital, { reportClass: '中草药', drugs: [{ ...reportedHerb, ...changes }] });
const originalTextFor = (edition: Edition, hospital: Hospital) => (changes: Fields) =>
  originalText(edition, hospital, { recipeOrderCategory: '2', detail: [{ ...orderedHerb, ...changes }] });

const pricesWithAmount = ['|单价 0.32|', '|金额 33.60|'];
const pricesWithTotal = ['|单价 0.32|', '|总价 33.60|'];

test.each<[string, (changes: Fields) => string, string[]]>([
  ['VOMAR', reportTextFor('VOMAR'), pricesWithAmount],
  ['KILEP', reportTextFor('KILEP'), pricesWithAmount],
  ['LOPAN', reportTextFor('LOPAN'), pricesWithAmount],
  ['OLVEN', reportTextFor('OLVEN'), pricesWithAmount],
  ['MUROS', reportTextFor('MUROS'), pricesWithAmount],
  ['NAPEL', reportTextFor('NAPEL'), pricesWithTotal],
  ['RAMEL', reportTextFor('RAMEL'), pricesWithTotal],
  ['TIGAM', reportTextFor('TIGAM'), pricesWithTotal],
  ['NOVAL', reportTextFor('NOVAL'), []], // NOVAL's table has no prices
  ["VOMAR's original", originalTextFor('VOMAR', 'VOMAR'), pricesWithAmount],
  ["PAVEK's original", originalTextFor('PAVEK', 'PAVEK'), pricesWithTotal],
  ["NOVAL's original", originalTextFor('RILOM', 'NOVAL'), []],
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

test("the default page labels a herb's weight as a quantity when the herb has no dose", () => {
  expect(reportTextFor('MARUN')({ drugDose: '', drugQuantity: '15' })).toContain('|黄芪|数量 15g|');
});

const sixHerbs = (drugUsage: string) =>
  Array.from({ length: 6 }, (_, index) => ({
    ...reportedHerb,
    ...(index === 5 && { drugName: '附子', drugUsage }),
  }));

test.each(['先煎60分钟', '冲服'])(
  'a herb that is alone on the last sheet keeps its own instruction (%s), and shares those of the other sheets',
  usage => {
    const text = reportText('NAPEL', { reportClass: '中草药', drugs: sixHerbs(usage) });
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
])('two prescriptions in one response do not share instructions: %j, %j', (first, second) => {
  const prescription = (fields: Fields, ...usages: string[]) => ({
    ...{ reportClass: '中草药', ...fields },
    drugs: usages.map(drugUsage => ({ ...reportedHerb, drugUsage })),
  });
  const prescriptions = [prescription(first, '水煎服', '水煎服'), prescription(second, '外洗')];
  const text = pageText('getRILOMRecipeTemplate', prescriptions);
  expect(text.match(/共 7 付[^|]*/g)).toEqual(['共 7 付，水煎服', '共 7 付，外洗']);
});

test.each<Hospital>(['MEKAL', 'NOPIM'])(
  '%s shows the number of doses for a prescription of class "中药"',
  hospital => {
    const drugs = [{ drugName: '黄芪', drugQuantity: '15', baseunit: 'g', drugQuantityBaseunit: '7' }];
    expect(reportText(hospital, { reportClass: '中药', drugs })).toMatch(/\|黄芪\|15g\|.*\|共：\|7付\|/);
  },
);

test("POLEV's medical record shows POLEV's own hospital name, not KAPEL's", () => {
  const text = reportText('POLEV', { hospitalAllName: '云溪市第一人民医院' }, '6');
  expect(text).toMatch(/^\|云溪市第一人民医院/);
  expect(text).not.toContain('KAPEL');
});
