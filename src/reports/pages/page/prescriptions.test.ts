import { HospitalNo } from '../../../trelliskit/service/editions';
import type { Page } from './kit';
import * as boxedPages from './layouts/boxed-prescription';
import * as classicPages from './layouts/classic-prescription';
import * as defaultPages from './layouts/default-set';
import * as flexPages from './layouts/flex-prescription';
import * as herbalPages from './layouts/herbal-order';
import * as internetPages from './layouts/internet-prescription';
import * as pagedPages from './layouts/paged-prescription';
import * as sideBySidePages from './layouts/side-by-side-prescription';
import * as stampedPages from './layouts/stamped-prescription';
import * as orderPages from './layouts/text-order';
import * as textPages from './layouts/text-prescription';
import { renderSheets } from './show';

const drug = {
  drugName: '头孢',
  drugStandard: '0.1g*6粒',
  drugSpec: '0.1g*6粒',
  drugType: '药',
  drugDosageForm: 'g',
  firmId: '甲厂',
  drugDose: '0.20',
  drugDoseUnit: 'g',
  baseunit: 'g',
  drugFrequency: '每日三次',
  drugFrequencyDesc: '每日三次',
  medicationDays: 5,
  drugDays: 5,
  drugUsage: '餐后',
  drugQuantity: 4,
  drugQuantityBaseunit: '盒',
  drugUnitPrice: '1.005',
  totalCost: '7.00',
  costType: '乙类',
};

/** Renders a page and returns its text. Each sequence of adjacent HTML tags is replaced by a single "|". */
const renderText = (page: Page, report: object) =>
  renderSheets(page, report)
    .replace(/<[^>]*>/g, '|')
    .replace(/[\s|]*\|[\s|]*/g, '|');

test.each<[string, Page, string]>([
  ['VOMAR', classicPages.getVOMARPreTemplate, '头孢|0.1g*6粒 甲厂|0.20g|每日三次|餐后|4盒|1.005|7.00|'],
  ['OLVEN', classicPages.getOLVENPreTemplate, '头孢|0.1g*6粒|0.20g|每日三次 5天|餐后|4盒|1.005|7.00|'],
  ['PAVEK', classicPages.getPAVEKPreTemplate, '头孢( 0.1g*6粒)|0.20g|5|餐后 每日三次|4盒|1.005|7.00|乙类|'],
  [
    "PAVEK's herbs",
    classicPages.getPreTemplateCM,
    '头孢( 0.1g*6粒)|0.20g|4盒|1.005|7.00|乙类|※ 5付，每日三次，餐后|',
  ],
  [
    'NAPEL',
    pagedPages.getNAPELPreTemplate,
    '头孢|g|0.20g|每日三次|5|餐后|乙类|4盒|7.00|规格：|0.1g*6粒|单价：|1.005|',
  ],
  ['RILOM', sideBySidePages.getRILOMRecipeTemplate, '头孢|(0.1g*6粒)*4盒|乙类|/|0.20g　餐后　每日三次*5天|'],
  ['OMVAR', sideBySidePages.getOMVARPreTemplate, '头孢|0.1g*6粒　甲厂　4盒|0.20g　每日三次　餐后|'],
  ['MUROS', sideBySidePages.getMUROSPreTemplate, '药 头孢[0.1g*6粒]|0.20g|每日三次|5|餐后|1.005|4盒|7.00|'],
  ['KAPEL', boxedPages.prescriptionKAPEL, '1、头孢 0.1g*6粒|*4盒|每次0.20g 餐后 每日三次|'],
  ['MEKAL', boxedPages.getMEKALPreWesternTemplate, '头孢|0.1g*6粒 X 4盒|用法 0.20g 餐后 每日三次|'],
  ['KOVIL', flexPages.getKOVIL_XPreTemplate, '头孢|0.1g*6粒 X4盒|0.20g　餐后　每日三次|'],
  ['VEKOR', flexPages.getVEKORPreTemplate, '头孢|0.1g*6粒 X4盒|Sig.　0.20g　餐后　每日三次|'],
  ['NOVAL', stampedPages.recipe_NEW_DEF, '头孢|0.1g*6粒|4|/|盒|每次0.2g|每日三次|餐后|'],
  ['ROVAM', textPages.getROVAMPreTemplate, '头孢|0.1g*6粒　4盒|用法：0.20g　每日三次 餐后|'],
  ['DORAV', textPages.getDORAVPreTemplate, '头孢|0.1g*6粒　4盒　7.00|普|用法：0.20g 每日三次 餐后|'],
  ['SAVIK', textPages.getSAVIKPreTemplate, '头孢|0.1g*6粒　X4盒|每次 0.20g， 每日三次， 餐后|'],
])("the page for %s shows a drug's details in the hospital's format", (_, page, expectedText) => {
  expect(renderText(page, { drugs: [drug] })).toContain(expectedText);
});

const herb = { ...drug, drugName: '黄芪', drugStandard: '饮 片/包', drugDose: '15', medicationDays: 7 };

test.each<[string, Page, string, string]>([
  ['OMVAR', sideBySidePages.getOMVARPreTemplate, '黄芪|/|15g', '本方共计|7付'],
  ['KAPEL', boxedPages.prescriptionKAPEL, '黄芪|4盒(g)', '7剂水煎　每日三次　餐后　调7剂'],
  ['MEKAL', boxedPages.getMEKALPreChineseTemplate, '黄芪 饮片|4g', '用法：|每日三次 餐后|共：|7付'],
  ['VALEP', flexPages.prescriptionZhongVALEP, '黄芪|15g', '共 7 付，每日三次，餐后'],
  ['VIROM', flexPages.prescriptionVIROM, '黄芪|15g', '共 7 付，每日三次，餐后'],
  ['Every other hospital', defaultPages.recipeDEF_X, '黄芪|15g', '共 7 付，每日三次，餐后'],
  ['SAVIK', textPages.getSAVIKPreTemplate, '黄芪 饮 片/包|(4盒) 单价¥1.01', '共 7 付，每日三次，餐后'],
  ['TIGAM', pagedPages.getCaoyaoTIGAMPreTemplate, '黄芪|15g(单价¥1.005)', '※ 7付 每日三次 餐后'],
])(
  "%s shows an instruction shared by all herbs once, and a herb's own instruction beside that herb",
  (_, page, expectedHerb, expectedInstruction) => {
    const textWithUsages = (...usages: string[]) => {
      const drugs = usages.map((drugUsage, index) => ({
        ...herb,
        drugName: ['黄芪', '薄荷'][index],
        drugUsage,
      }));
      return renderText(page, { reportClass: '中草药', drugs });
    };
    expect(textWithUsages('餐后', '餐后')).toContain(`${expectedHerb}|`);
    expect(textWithUsages('餐后', '餐后')).toContain(expectedInstruction);
    expect(textWithUsages('餐后', '餐后').match(/餐后/g)).toHaveLength(1);
    expect(textWithUsages('先煎', '后下')).toMatch(/黄芪[^薄]*先煎[^先]*薄荷[^先]*后下(?!.*(先煎|后下))/);
  },
);

test.each<[string, Page, object]>([
  ['VALEP', flexPages.prescriptionZhongVALEP, { drugFrequency: '7', drugFrequencyDesc: '' }],
  ['KOVIL', flexPages.getKOVIL_XPreTemplate, { drugFrequency: '7', drugFrequencyDesc: '' }],
  ['PELOV', flexPages.prescriptionXiPELOV, { drugFrequency: 7, drugFrequencyDesc: '' }],
  ['MEKAL', boxedPages.getMEKALPreChineseTemplate, { drugQuantityBaseunit: '7' }],
])('%s reads the number of herbal doses from a hospital-specific field', (_, page, doseCountFields) => {
  const drugs = [{ ...herb, medicationDays: '', ...doseCountFields }];
  expect(renderText(page, { reportClass: '中草药', drugs })).toMatch(/共(：\|| )7/);
});

test.each<[string, Page]>([
  ['g', stampedPages.recipe_NEW_DEF],
  ['支', textPages.getDORAVPreTemplate],
  ['支', internetPages.getRILOMPreTemplate],
  ['片', classicPages.getVOMARPreTemplate],
  ['片', classicPages.getPAVEKPreTemplate],
  ['片', pagedPages.getTIGAMPreTemplate],
  ['片', sideBySidePages.getRILOMRecipeTemplate],
  ['片', sideBySidePages.getOMVARPreTemplate],
  ['片', sideBySidePages.getMUROSPreTemplate],
  ['片', textPages.getSAVIKPreTemplate],
  ['片', boxedPages.getMEKALPreWesternTemplate],
])('reads the dose unit from the field that the hospital uses: %s', (unit, page) => {
  const units = { drugDosageForm: 'g', drugDoseUnit: '支', baseunit: '片' };
  const drugs = [{ ...drug, ...units, drugDose: '1' }];
  const report = page.kind === 'order' ? { recipeDetailVos: drugs } : { drugs };
  expect(renderText(page, report)).toMatch(new RegExp(`[^\\d.]1${unit}`));
});

test.each<[string, Page, object, string]>([
  [
    'a category sent as a number',
    orderPages.getTUMEKOrderTemplate,
    { recipeOrderCategory: 1 },
    '0.20g 餐后 每日三次',
  ],
  [
    'ready-made Chinese medicine',
    flexPages.prescriptionXiPELOV,
    { reportClass: '中成药' },
    '0.20g　餐后　每日三次',
  ],
  [
    'a dose that includes its unit',
    flexPages.getRUVEMPreTemplate,
    { drugDose: '2片' },
    '|2片　餐后　每日三次',
  ],
  [
    'a unit sent in another field',
    flexPages.getRUVEMPreTemplate,
    { drugDoseUnit: '' },
    '|0.20g　餐后　每日三次',
  ],
  ['a dose given in words', internetPages.getRILOMPreTemplate, { drugDose: '适量' }, ' 每次适量 '],
  [
    'a frequency sent in the days field',
    classicPages.getOLVENPreTemplate,
    { medicationDays: '必要时' },
    '|0.20g|必要时|餐后|',
  ],
  ['a herb with its own dose unit', herbalPages.getMOLEVChineseOrderTemplate, {}, '1、头孢|0.20g|'],
  ['a dose range', stampedPages.recipe_NEW_DEF, { drugDose: '1-2' }, '|每次1-2g|'],
  ['a drug without a dose', defaultPages.recipeDEF_X, { drugDose: '' }, '|0.1g*6粒　4盒|每日三次　餐后|'],
])('shows the complete dosage for %s', (_, page, overrides, expectedText) => {
  const drugs = [{ ...drug, ...overrides }];
  expect(renderText(page, { ...overrides, drugs, recipeDetailVos: drugs })).toContain(expectedText);
});

test.each<[string, Page, string]>([
  ['RILOM', internetPages.getRILOMPreTemplate, '用法：餐后 每日三次 每次0.20g 用药5天|'],
  ['MEKAL', orderPages.getMEKALOrderTemplate, '用法 ：餐后，每日三次，每次 0.20g，用5天'],
])('%s shows the dosage instructions and duration for an online order', (_, page, expectedText) => {
  expect(renderText(page, { recipeDetailVos: [drug] })).toContain(expectedText);
});

const decoctionFields = {
  dosageForm: 1,
  medicineNum: 7,
  adoptDosage: '水煎',
  medicationMethod: '内服',
  medicineUsage: '每日一剂',
  decoctionNum: 2,
  decoctionCapacity: 200,
  takeClaim: '饭后温服',
  isFried: 1,
  soakAddWater: 800,
  soakTimes: 30,
};

test.each<[string, Page, object, string]>([
  [
    'RILOM: herbs',
    herbalPages.getChinaRILOMOrderTemplate,
    {},
    '配7剂，水煎，内服，每日一剂，煎2次，每次煎成约200ml，饭后温服，代煎，浸泡加水量800ml，浸泡时间30分钟。|',
  ],
  [
    'RILOM: granules',
    herbalPages.getChinaRILOMOrderTemplate,
    { dosageForm: '2', particleUsage: '每日两次', adoptDosage: '冲服' },
    '配7剂，每日两次，冲服，内服，每次煎成约200ml，饭后温服。|',
  ],
  [
    'RILOM: fields left at 0',
    herbalPages.getChinaRILOMOrderTemplate,
    { medicineNum: '7剂', decoctionNum: 0, decoctionCapacity: '0', soakAddWater: 0, soakTimes: 0 },
    '配7剂，水煎，内服，每日一剂，饭后温服，代煎。|',
  ],
  [
    'RILOM: a powder for external use',
    herbalPages.getChinaRILOMOrderTemplate,
    { dosageForm: '2', particleUsage: '每日两次', adoptDosage: '打粉', medicationMethod: '外用' },
    '配7剂，打粉，外用。|',
  ],
  [
    'MOLEV: herbs',
    herbalPages.getMOLEVChineseOrderTemplate,
    {},
    '配7剂，内服，每日一剂，煎2次，每次煎成约200ml，代煎，|',
  ],
])('shows herb preparation instructions as one sentence: %s', (_, page, overrides, expectedText) => {
  expect(renderText(page, { ...decoctionFields, ...overrides })).toContain(`|${expectedText}`);
});

test.each([
  [{ hospitalNo: HospitalNo.RILOM, hospitalNameCn: 'RILOM医院' }, 'RILOM互联网医院处方笺'],
  [{ hospitalNo: HospitalNo.LOPAN, hospitalNameCn: '云溪市第一人民医院' }, '云溪市第一人民医院|处方笺'],
  [{}, '处方笺'],
])('the order %j has the title "%s"', (order, heading) => {
  expect(renderText(internetPages.getRILOMPreTemplate, order)).toMatch(new RegExp(`^\\|${heading}`));
});

test("POLEV's prescriptions don't show another hospital's name, codes or address", () => {
  const pageText = renderText(boxedPages.prescriptionPOLEV, { hospitalAllName: '云溪市第一人民医院' });
  expect(pageText).toMatch(/^\|云溪市第一人民医院\|处方笺/);
  expect(pageText).not.toMatch(/KAPEL|82690473/);
});

test.each([
  ['200ml', '', '200ml　'],
  ['0200', '', '200毫升　'],
  // "3条" (3 pieces) is an amount of a herb, not a volume. The page detects this because the test adds a second herb,
  // whose dose is in grams.
  ['3', '条', ''],
])(
  "KAPEL shows the first herb's dose as the volume to drink only if it is a volume: %s%s",
  (drugDose, unit, expectedVolume) => {
    const sampleHerb = { ...herb, drugFrequency: '2', drugFrequencyDesc: '', drugDoseUnit: '' };
    const drugs = [{ ...sampleHerb, drugDose, baseunit: unit }, unit ? sampleHerb : {}];
    const pageText = renderText(boxedPages.prescriptionKAPEL, { reportClass: '中草药', drugs });
    expect(pageText).toContain(`7剂水煎　${expectedVolume}分2次口服　`);
  },
);

test.each([
  [{ reportClass: '中草药处方' }, true],
  [{ reportClass: '普通处方', recipeType: '2' }, true],
  [{ reportClass: '中成药', recipeType: '2' }, false],
  [{ reportClass: '普通处方' }, false],
])('labels a dose "每次" (each time) only if the prescription is not herbal: %j', (classFields, isHerbal) => {
  const pageText = renderText(defaultPages.recipeDEF_X, { ...classFields, drugs: [herb] });
  expect(pageText.includes('每次15g')).toBe(!isHerbal);
  expect(pageText).toContain('15g');
});

test.each([
  ['15', 'g', '盒'],
  ['15', '盒', 'g'],
  ['', '盒', '15g'],
])(
  "ROVAM shows each herb's amount and its own instruction: %s, %s, %s",
  (drugDose, baseunit, drugQuantityBaseunit) => {
    const sampleHerb = { ...herb, drugDose, baseunit, drugQuantityBaseunit };
    const drugs = [{ ...sampleHerb, drugUsage: '先煎' }, sampleHerb];
    const pageText = renderText(textPages.getROVAMPreTemplate, { reportClass: '中草药', drugs });
    expect(pageText).toContain('|黄芪|饮 片/包　15g（共4盒）|用法：先煎|黄芪|饮 片/包　15g（共4盒）|');
  },
);

test.each<[string, Page, string]>([
  ['a table', classicPages.getVOMARPreTemplate, '|附子|数量 42g|'],
  ['a list of herbs', flexPages.prescriptionZhongVALEP, '|附子|数量 42g|'],
  ['a text line', sideBySidePages.getRILOMRecipeTemplate, '|附子|（共42g）|'],
  ["MOLEV's herbal order", herbalPages.getMOLEVChineseOrderTemplate, '、附子|数量 42g|'],
  ["RILOM's herbal order", herbalPages.getChinaRILOMOrderTemplate, '、附子|数量 42g|'],
  ["TIGAM's herbal sheet", pagedPages.getCaoyaoTIGAMPreTemplate, '|附子|数量 42g|'],
  ["OMVAR's herbal sheet", sideBySidePages.getOMVARPreTemplate, '|附子|/|数量 42g|'],
])(
  "in %s, the quantity of a herb without a dose is labelled so that it isn't read as the weight",
  (_, page, expectedText) => {
    const drugs = [herb, { drugName: '附子', drugDose: 0, drugQuantity: 42, drugQuantityBaseunit: 'g' }];
    expect(renderText(page, { reportClass: '中草药', drugs })).toContain(expectedText);
  },
);

test.each<[string, Page, object, string]>([
  [
    'KAPEL shows the volume of a dose although the herbs are in grams',
    boxedPages.prescriptionKAPEL,
    { reportClass: '中草药', drugs: [{ ...herb, drugDose: 200, drugFrequency: 2, drugFrequencyDesc: '' }] },
    '7剂水煎　200毫升　分2次口服',
  ],
  [
    "KAPEL does not show a herb's weight as a volume",
    boxedPages.prescriptionKAPEL,
    {
      reportClass: '中草药',
      drugs: [{ ...herb, drugQuantity: 105, drugFrequency: 2, drugFrequencyDesc: '' }],
    },
    '7剂水煎　分2次口服',
  ],
  [
    'KAPEL shows the volume of a dose although the herbs also have a frequency in words',
    boxedPages.prescriptionKAPEL,
    { reportClass: '中草药', drugs: [{ ...herb, drugDose: 200, drugFrequency: 2 }] },
    '7剂水煎　200毫升　分2次口服　每日三次',
  ],
  [
    "RILOM shows a herb's frequency that is only a number, followed by the number of days",
    sideBySidePages.getRILOMRecipeTemplate,
    { reportClass: '中草药', drugs: [{ ...herb, drugFrequency: 2, drugFrequencyDesc: '' }] },
    '|2*7天|',
  ],
  [
    'MEKAL shows the usage of items that the order itself shows without usage',
    orderPages.getMEKALOrderTemplate,
    { drugs: [{ ...drug, itemTypeCode: '5' }] },
    '用法 ：餐后，每日三次，每次 0.20g',
  ],
  [
    'OMVAR shows ready-made medicine of class "中药" with its specification and maker',
    sideBySidePages.getOMVARPreTemplate,
    { reportClass: '中药', recipeType: '2', drugs: [drug] },
    '|头孢|0.1g*6粒　甲厂　4盒|0.20g　每日三次　餐后|',
  ],
  [
    "TUMEK does not show the quantity for all doses as a herb's weight",
    orderPages.getTUMEKOrderTemplate,
    { recipeOrderCategory: '2', drugs: [{ ...herb, drugQuantity: 105, drugQuantityBaseunit: 'g' }] },
    '|黄芪|15g（共105g）|',
  ],
  [
    'SAVIK shows a number of doses that comes with its unit',
    textPages.getSAVIKPreTemplate,
    { reportClass: '中草药', serialNo: '7付' },
    '|剂量：|7付|',
  ],
  [
    'SAVIK shows a number of doses given in words, although the herbs also have one',
    textPages.getSAVIKPreTemplate,
    { reportClass: '中草药', serialNo: '每日1付', drugs: [herb] },
    '|剂量：|每日1付|',
  ],
  [
    'a total has no floating-point error',
    defaultPages.recipeDEF_X,
    { priceTotal: 89.39999999999999 },
    '|金额：|89.4|',
  ],
  [
    'a total that arrives as text has no floating-point error either',
    defaultPages.recipeDEF_X,
    { priceTotal: '89.39999999999999' },
    '|金额：|89.4|',
  ],
])('%s', (_, page, report, expectedText) => {
  expect(renderText(page, report)).toContain(expectedText);
});

test.each<[string, Page, string]>([
  ['KOVIL', flexPages.getKOVIL_XPreTemplate, '金额：|36.5|'],
  ['DORAV', textPages.getDORAVPreTemplate, '应收：|36.50|'],
  ["MEKAL's herbs", boxedPages.getMEKALPreChineseTemplate, '金额：|36.50|'],
  ["MOLEV's order", internetPages.getMOLEVOrderTemplate, '药品金额：|￥36.5|'],
  ["TIGAM's order", internetPages.getTIGAMOrderTemplate, '药品金额：|￥36.50|'],
])("only some hospitals' forms show amounts with two decimals: %s", (_, page, expectedText) => {
  expect(renderText(page, { priceTotal: '36.5', recipeAmount: '36.5' })).toContain(expectedText);
});

test.each([
  // ROVAM's own way: `baseunit` belongs to the quantity, and `drugQuantityBaseunit` is the dose or its unit.
  ['', '盒', '0.1g', '4盒|用法：0.1g　'],
  ['0.1', '盒', '0.1g', '4盒|用法：0.1g　'],
  ['0.1', '盒', 'g', '4盒|用法：0.1g　'],
  ['2', '盒', '片', '4盒|用法：2片　'],
  ['12', '支', '单位', '4支|用法：12单位　'],
  ['25', '片', 'mg', '4片|用法：25mg　'],
  ['', '盒', '片', '4盒|用法：'],
  ['25', 'ml', 'mg', '4ml|用法：25mg　'],
  ['1', '瓶', '支', '4瓶|用法：1支　'],
  ['1', '罐', '袋', '4罐|用法：1袋　'],
  // The way of all other hospitals: `baseunit` belongs to the dose.
  ['2', '片', '盒', '4盒|用法：2片　'],
  ['25', 'mg', '片', '4片|用法：25mg　'],
  ['1', '袋', '盒', '4盒|用法：1袋　'],
  ['12', '单位', '支', '4支|用法：12单位　'],
  ['', 'g', '支', '4支|用法：'],
  // Only one of the two units is sent.
  ['25', '', 'mg', '4|用法：25mg　'],
  ['', '', '片', '4片|用法：'],
])(
  "ROVAM never mixes up the units of a drug's dose and quantity: %s, %s, %s",
  (drugDose, baseunit, drugQuantityBaseunit, expectedText) => {
    const drugs = [{ ...drug, drugDose, baseunit, drugQuantityBaseunit }];
    expect(renderText(textPages.getROVAMPreTemplate, { drugs })).toContain(
      `|0.1g*6粒　${expectedText}每日三次 餐后|`,
    );
  },
);

test.each([
  ['20', '胶囊剂', 'mg', '每次20mg'],
  ['1', '颗粒', '袋', '每次1袋'],
  // Here `baseunit` is the package that the quantity counts. "每次2盒" would tell the patient to take two boxes.
  ['2', '缓释片', '盒', '每次2'],
  ['2', '片', '盒', '每次2片'],
  ['2', null, '盒', '每次2'],
  ['2', '凝胶', 'g', '每次2g'],
])(
  'NOVAL shows neither a form of medicine nor a package as the unit of a dose: %s, %s, %s',
  (drugDose, drugDosageForm, baseunit, expectedText) => {
    const testedDrug = { ...drug, drugDose, drugDosageForm, baseunit, drugDoseUnit: '' };
    for (const drugs of [[testedDrug], [{ ...testedDrug, drugQuantityBaseunit: null }]])
      expect(renderText(stampedPages.recipe_NEW_DEF, { drugs })).toContain(`|${expectedText}|`);
  },
);

test.each<[string, Page, object, object]>([
  ['KAPEL', boxedPages.prescriptionKAPEL, { medicationDays: 7 }, {}],
  ['MEKAL', boxedPages.getMEKALPreChineseTemplate, { drugQuantityBaseunit: '7' }, {}],
  ['SAVIK', textPages.getSAVIKPreTemplate, {}, { serialNo: '7' }],
  ['SAVIK', textPages.getSAVIKPreTemplate, {}, { serialNo: '每日1付，共7付' }],
])(
  '%s labels the quantity for all doses, however the number of doses is sent',
  (_, page, doseCountFields, overrides) => {
    const sampleHerb = { drugName: '黄芪', drugStandard: '', drugDose: 6, drugQuantity: 42, baseunit: 'g' };
    const herbInGrams = { ...sampleHerb, drugQuantityBaseunit: 'g' };
    // Only the first herb gives the number of doses, and the last herb has no weight for one dose.
    const drugs = [
      { ...herbInGrams, ...doseCountFields },
      { ...herbInGrams, drugName: '当归' },
      { ...herbInGrams, drugName: '附子', drugDose: '' },
    ];
    const pageText = renderText(page, { reportClass: '中草药', drugs, ...overrides });
    expect(pageText).toMatch(/黄芪\|6g（共42g）.*当归\|6g（共42g）.*附子\|（共42g）/);
    const herbsForOneDose = drugs.map(herb => ({ ...herb, drugQuantity: 6 }));
    expect(renderText(page, { reportClass: '中草药', drugs: herbsForOneDose, ...overrides })).not.toContain(
      '（共',
    );
  },
);

test.each<[string, Page]>([
  ['KAPEL', boxedPages.prescriptionKAPEL],
  ['SAVIK', textPages.getSAVIKPreTemplate],
])("%s doesn't count a herb's weight for one dose in the packages of its quantity", (_, page) => {
  const sampleHerb = {
    drugName: '黄芪',
    drugDose: 6,
    drugQuantity: 42,
    drugQuantityBaseunit: 'g',
    medicationDays: 7,
  };
  const packagedHerb = {
    ...sampleHerb,
    drugName: '葛根',
    drugDose: 10,
    drugQuantity: 7,
    drugQuantityBaseunit: '包',
  };
  const drugs = [sampleHerb, packagedHerb].map(herb => ({ ...herb, baseunit: 'g' }));
  const pageText = renderText(page, { reportClass: '中草药', drugs });
  expect(pageText).toMatch(/黄芪\|6g（共42g）[ |].*葛根\|10g（共7包）[ |]/);
});

test.each<[string, object[], string, string]>([
  ['weights', [{ drugDose: 6, drugQuantity: 42 }], '6g（共42g）', '7剂水煎　分2次口服　'],
  [
    'different weights',
    [
      { drugDose: 6, drugQuantity: 42 },
      { drugDose: 10, drugQuantity: 70 },
    ],
    '6g（共42g）',
    '7剂水煎　分2次口服　',
  ],
  [
    "a volume that is by chance a seventh of one herb's weight",
    [
      { drugDose: 5, drugQuantity: 35 },
      { drugDose: 5, drugQuantity: 9 },
    ],
    '35g',
    '7剂水煎　5毫升　分2次口服　',
  ],
  ['no amounts', [{ drugDose: '', drugQuantity: null, baseunit: 'g' }], '', '7剂水煎　分2次口服　'],
])(
  'KAPEL tells apart weights and the volume to drink, without units: %s',
  (_, herbs, expectedAmount, expectedInstruction) => {
    const sharedFields = { drugName: '黄芪', drugQuantityBaseunit: 'g', medicationDays: 7, drugFrequency: 2 };
    const pageText = renderText(boxedPages.prescriptionKAPEL, {
      reportClass: '中草药',
      drugs: herbs.map(herb => ({ ...sharedFields, ...herb })),
    });
    expect(pageText).toContain(`|黄芪|${expectedAmount && `${expectedAmount}|`}`);
    expect(pageText).toContain(`|${expectedInstruction}`);
    expect(pageText).not.toContain('(g)');
  },
);

test.each<[string, Page, string]>([
  ['KOVIL', flexPages.getKOVIL_XPreTemplate, '饮 片/包 '],
  ['VEKOR', flexPages.getVEKORPreTemplate, '饮 片/包 '],
  ['RILOM', sideBySidePages.getRILOMRecipeTemplate, '(饮 片/包)'],
  ["RILOM's order", internetPages.getRILOMPreTemplate, '1、黄芪 饮 片/包|'],
  ["MEKAL's order", orderPages.getMEKALOrderTemplate, '饮 片/包 '],
  ['SAVIK', textPages.getSAVIKPreTemplate, '饮 片/包　'],
])('%s puts no multiplication sign before a labelled quantity', (_, page, textBefore) => {
  const drugs = [{ ...herb, drugDose: '', drugQuantity: 105, drugQuantityBaseunit: 'g' }];
  const pageText = renderText(page, { reportClass: '饮片', drugs });
  expect(pageText).toContain(`${textBefore}数量 105g|`);
});

test("omits the number of herbal doses when the prescription doesn't give it", () => {
  const drugs = [{ ...herb, medicationDays: '' }];
  for (const page of [
    flexPages.prescriptionZhongVALEP,
    flexPages.prescriptionVIROM,
    boxedPages.getMEKALPreChineseTemplate,
  ])
    expect(renderText(page, { reportClass: '中草药', drugs })).not.toMatch(/共.*付/);
});

test('lists all herbs with continuous numbering across two columns', () => {
  const recipeDetailVos = Array.from({ length: 17 }, () => ({ drugName: '黄芪' }));
  const pageText = renderText(herbalPages.getChinaRILOMOrderTemplate, { drugs: recipeDetailVos });
  expect(pageText.match(/\d+(?=、黄芪)/g)).toEqual(recipeDetailVos.map((_, index) => `${index + 1}`));
});

test('SAVIK shows narcotics on pink paper, with the date and number format of that form', () => {
  const report = {
    reportClass: '麻精',
    reportName: '麻醉处方',
    reportNo: '202612200031570042',
    billDateTime: '2026-03-05 10:20:30',
  };
  expect(renderSheets(textPages.getSAVIKPreTemplate, report)).toContain('sheet bordered pink');
  const pageText = renderText(textPages.getSAVIKPreTemplate, report);
  for (const expectedText of ['麻醉处方|&quot;麻&quot;', '2026年03月05日', '编号：|042|'])
    expect(pageText).toContain(expectedText);
});

test("omits an order's missing fields, and shows the doctor's signature in place of the name", () => {
  const page = internetPages.getSAVIKOrderTemplate;
  const order = { doctorName: '周明远', recipeDetailVos: [{ drugName: '头孢', drugUsage: '餐后' }] };
  expect(renderText(page, order)).toContain('用法：餐后|');
  expect(renderText(page, order)).toContain('周明远');
  expect(renderText(page, order)).not.toContain('￥');
  const signedHtml = renderSheets(page, { ...order, recipeSignImg: '/sign.png' });
  expect(signedHtml).toContain('<img src="/sign.png"');
  expect(signedHtml).not.toContain('周明远');
});

test('gives a long cell its own line, even when its text is joined from several fields', () => {
  const drugs = [{ ...drug, drugStandard: '预充式注射器', firmId: '示范生物制药' }];
  expect(renderSheets(classicPages.getVOMARPreTemplate, { drugs })).toContain(
    'class="more long" data-label="规格"',
  );
});
