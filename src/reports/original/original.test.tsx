import { readdirSync } from 'node:fs';
import { join } from 'node:path';
import { fireEvent, screen } from '@testing-library/react-native';
import { frontService } from '../../../playground/host/frontService';
import { onlineOrder } from '../../../playground/reports/orders';
import { openScreens } from '../../../playground/testing';
import { DocumentRow } from '../../choosing/records/DocumentRow';
import { startService } from '../../shell/startService';
import type { Fields } from '../../trelliskit/rules/json';
import { AppCode, type Edition, HospitalNo } from '../../trelliskit/service/editions';
import { originalPrescriptionRoutes } from '..';
import type { Page } from '../pages/page/page';
import { renderSheets } from '../pages/page/show';
import { orderForSheets } from './order';
import { originalPrescriptionHtml, templateNameFor } from './template';

const startEdition = (edition: Edition, otherParams = {}) =>
  startService({ app: AppCode[edition], ...otherParams });

test.each<[Edition, object, Fields, string]>([
  ['RILOM', {}, { recipeType: 2 }, 'getChinaRILOMOrderTemplate'],
  ['RILOM', {}, { recipeType: 1, recipeOrderCategory: 2 }, 'getRILOMPreTemplate'],
  ['RILOM_DOCTOR', {}, { recipeOrderCategory: '2' }, 'getChinaRILOMOrderTemplate'],
  ['RILOM_DOCTOR', {}, { recipeType: 2, recipeOrderCategory: 1 }, 'getRILOMPreTemplate'],
  ['VOMAR', {}, { outMed: 1 }, 'getDUNAKOutOrderTemplate'],
  ['VOMAR', {}, { outMed: '' }, 'getDUNAKOrderTemplate'],
  ['MEKAL_DOCTOR', {}, { recipeOrderCategory: '2' }, 'getMOLEVChineseOrderTemplate'],
  ['MEKAL_DOCTOR', {}, {}, 'getMEKALOrderTemplate'],
  ['MEKAL', {}, {}, 'getRILOMPreTemplate'],
  ['TEPOM', { hospitalNo: HospitalNo.SAVIK }, {}, 'getSAVIKOrderTemplate'],
  ['TEPOM', { hospitalNo: 'molev-14' }, { recipeOrderCategory: '2' }, 'getMOLEVOrderTemplate'],
  ['TEPOM', { hospitalNo: 'MOLEV-14', recipeOrderCategory: '2' }, {}, 'getMOLEVChineseOrderTemplate'],
  ['TEPOM', { hospitalNo: HospitalNo.KOVIL }, {}, 'getMOLEVOrderTemplate'],
  ['TIGAM', { hospitalNo: HospitalNo.ROVAM }, {}, 'getROVAMOrderTemplate'],
  ['TIGAM', { hospitalNo: HospitalNo.TUMEK }, {}, 'getTUMEKOrderTemplate'],
])('%s launched with %j renders the order %j on the page %s', (edition, parameters, order, templateName) => {
  startEdition(edition, parameters);
  expect(templateNameFor(frontService(), order)).toBe(templateName);
});

const layoutDirectory = join(__dirname, '../pages/page/layouts');
const pages: Record<string, Page> = Object.assign(
  {},
  ...readdirSync(layoutDirectory).map(file => require(join(layoutDirectory, file))),
);
const prescriptionTemplateNames = [
  'getRUVEMPreTemplate',
  'getKOVIL_XPreTemplate',
  'recipe_NEW_DEF',
  'getRILOMPreTemplate',
];

test.each([
  ...prescriptionTemplateNames,
  ...Object.keys(pages).filter(name => name.endsWith('OrderTemplate')),
])("%s shows the order's main details", name => {
  const html = renderSheets(pages[name] as Page, orderForSheets(onlineOrder('short')));
  const visibleText = html.replace(/<i class="stroke">.*?<\/i>/g, '').replace(/<.*?>/g, '');
  // Expect no total price in `getDUNAKOutOrderTemplate`. That template is for external pharmacies, which set their
  // own prices.
  const total = name === 'getDUNAKOutOrderTemplate' ? '' : '273.55';
  const expectedTexts = ['林知夏', '女', '慢性胃炎', '奥美拉唑肠溶胶囊', '20mg', '早餐前口服', total];
  expect(expectedTexts.filter(text => !visibleText.includes(text))).toEqual([]);
});

test.each([
  ['getRILOMPreTemplate', '处方3日内有效。'],
  ['getMEKALOrderTemplate', '处方3日内有效。'],
  ['getPELOVOrderTemplate', '处方当日有效'],
  ['getPAVEKOrderTemplate', '处方当日有效；'],
])('%s says "%s" on an order that is valid for three days', (name, expectedText) => {
  expect(renderSheets(pages[name] as Page, orderForSheets(onlineOrder('short')))).toContain(expectedText);
});

test.each([
  ['getRILOMPreTemplate', { drugDoseUnit: 'g', baseunit: '盒' }],
  ['recipe_NEW_DEF', { drugDoseUnit: 'g', drugDosageForm: '片剂' }],
  ['recipe_NEW_DEF', { drugDosageForm: 'g', baseunit: '盒' }],
])('%s finds the dose unit in an order that has only `drugs`: %j', (name, units) => {
  const order = orderForSheets({ drugs: [{ drugName: '阿莫西林', drugDose: '0.5', ...units }] });
  expect(renderSheets(pages[name] as Page, order)).toContain('每次0.5g');
});

test('shows the sex that VOMAR sends as a word', () => {
  const order = orderForSheets({ sexStr: '女' });
  expect(renderSheets(pages.getDUNAKOrderTemplate as Page, order)).toMatch(/性别：<\/span><b>女</);
});

test("keeps an order's existing values when filling in field synonyms", () => {
  const order = {
    patientName: '甲',
    visitPatientName: '',
    sex: '男',
    visitSex: '2',
    visitAge: 34,
  };
  expect(orderForSheets({ ...order, detail: [{ drugDose: 2 }] })).toMatchObject({
    patientName: '甲',
    visitPatientName: '甲',
    sex: '男',
    age: 34,
    patientAge: 34,
    recipeDetailVos: [{ drugDose: 2 }],
  });
});

/** An entry in the platform's list of a patient's prescriptions. */
const listedPrescription = {
  patientName: '林知夏',
  sex: '女',
  age: 34,
  durgTotalAmount: 18.6,
  diagnosis: '慢性胃炎',
  recipeDetails: [{ drugName: '奥美拉唑肠溶胶囊' }],
};
const tab = { title: '门诊处方', kind: 'prescriptions' } as const;
const RecordsScreen = () => <DocumentRow record={listedPrescription as never} tab={tab} sourceModule="" />;

test("opens the original prescription from a patient's records, and shows an error if the order is missing", async () => {
  await openScreens({ Tester: RecordsScreen, ...originalPrescriptionRoutes }, [], { app: 'TEPOM' });
  await fireEvent.press(screen.getByText(listedPrescription.diagnosis));
  expect(await screen.findByText('原始处方')).toBeTruthy();
  expect(originalPrescriptionHtml(frontService(), '')).toContain('加载失败（获取原始处方失败，请稍候重试）');
});

test.each([
  ['RILOM', {}, 'RILOM互联网医院处方笺'],
  ['NAPEL', {}, '处方笺'],
  ['RILOM', { hospitalNameCn: '云溪市第一人民医院' }, '云溪市第一人民医院处方笺'],
] as const)(
  "an order without its hospital's number, opened in the edition %s with %j, has the title %s",
  (edition, hospitalFields, title) => {
    startEdition(edition, { hospitalNo: HospitalNo[edition] });
    const pageHtml = originalPrescriptionHtml(frontService(), { recipeNo: '1', ...hospitalFields });
    const [, payload = ''] = /id="payload">(.*?)<\/script>/.exec(pageHtml) ?? [];
    const sheetHtml = renderSheets(pages.getRILOMPreTemplate as Page, JSON.parse(payload));
    expect(/<h1.*?<\/h1>/.exec(sheetHtml)?.[0].replace(/<.*?>/g, '')).toBe(title);
  },
);

test("escapes script tags in an order's fields", () => {
  const pageHtml = originalPrescriptionHtml(frontService(), {
    recipeNo: '</script><script>alert(1)</script>',
  });
  expect(pageHtml).not.toContain('<script>alert');
});
