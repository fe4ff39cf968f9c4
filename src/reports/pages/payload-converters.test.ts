import { frontService } from '../../../playground/host/frontService';
import { startService } from '../../shell/startService';
import { hospitalNumbers } from './hospitals';
import type { BaseReportRecord } from './records';
import { getPreDataForTemWithDocDic } from './report-page';

const { KAPEL, NAPEL, PAVEK, QUNOR, RILOM, SAVIK, TIGAM, VOMAR } = hospitalNumbers;

const payloadFor = (record: BaseReportRecord, data: unknown) =>
  JSON.parse(getPreDataForTemWithDocDic(frontService(), record, { errCode: '0', data }));

const createDrugs = (count: number) =>
  Array.from({ length: count }, (_, index) => ({
    drugName: String(index + 1),
    drugUnitPrice: 12.5,
    totalCost: '3',
    diagnosis: '',
  }));

const createPrescription = (count: number, overrides = {}) => ({
  priceTotal: 12.5,
  billDateTime: '2026-12-20 11:03:45',
  drugs: createDrugs(count),
  ...overrides,
});

beforeEach(() => startService({ waterMarkId: '13912342087' }));

test.each<[string, BaseReportRecord, object, number[]]>([
  ['five drugs per sheet', { hospitalNo: TIGAM }, createPrescription(7), [5, 2]],
  ['no empty last sheet', { hospitalNo: NAPEL }, createPrescription(10), [5, 5]],
  ['forty herbs per sheet', { hospitalNo: QUNOR }, createPrescription(41, { recipeType: 2 }), [40, 1]],
  [
    'ten herbs per sheet at PAVEK',
    { hospitalNo: PAVEK, reportClass: '中草药' },
    createPrescription(23),
    [10, 10, 3],
  ],
  ['one sheet if there are no drugs', { hospitalNo: TIGAM }, createPrescription(0), [0]],
])('splits a prescription into sheets: %s', (_, record, data, expectedDrugCounts) => {
  const sheets = payloadFor({ ...record, reportType: '5' }, data);
  expect(sheets.map((sheet: { drugs: unknown[] }) => sheet.drugs.length)).toEqual(expectedDrugCounts);
  expect(sheets.every((sheet: { priceTotal: string }) => sheet.priceTotal === '12.50')).toBe(true);
});

test("formats prices, dates and missing diagnoses, and updates the response's drugs in place", () => {
  const data = createPrescription(6);
  const [, secondSheet] = payloadFor({ hospitalNo: TIGAM, reportType: '5' }, data);
  expect(secondSheet).toMatchObject({ billDateTime: '2026-12-20' });
  const drug = { drugName: '6', drugUnitPrice: '12.50', totalCost: '3.00', diagnosis: '暂无诊断结果' };
  expect(secondSheet.drugs).toEqual([drug]);
  expect(data.drugs[5]).toEqual(drug);
  expect(payloadFor({ hospitalNo: QUNOR, reportType: '5' }, createPrescription(1))[0].billDateTime).toBe(
    '2026-12-20 11:03:45',
  );
  expect(
    payloadFor({ hospitalNo: PAVEK, reportType: '5' }, createPrescription(1))[0].drugs[0].drugUnitPrice,
  ).toBe(12.5);
  const formatTotal = (priceTotal: string) =>
    payloadFor({ hospitalNo: VOMAR, reportType: '5' }, { priceTotal }).priceTotal;
  expect(['待定', '1,234.5'].map(formatTotal)).toEqual(['', '1234.50']);
});

test('passes a laboratory report as the whole response, its data or sheets of twenty, depending on the hospital', () => {
  const data = { inspectItems: Array.from({ length: 45 }, () => ({ resultValue: 1 })) };
  expect(payloadFor({ hospitalNo: VOMAR, reportType: '1' }, data)).toEqual(data);
  expect(payloadFor({ hospitalNo: RILOM, reportType: '1' }, data)).toEqual({
    errCode: '0',
    data,
    waterMarkId: '13912342087',
  });
  const sheets = payloadFor({ hospitalNo: SAVIK, reportType: '1' }, data);
  expect(sheets.map((sheet: typeof data) => sheet.inspectItems.length)).toEqual([20, 20, 5]);
  expect(payloadFor({ hospitalNo: KAPEL, reportType: '4' }, {})).toEqual({ errCode: '0', data: {} });
});

describe('records of an internet hospital', () => {
  const visitRecord = {
    complaint: '腹痛',
    hpi: '两周',
    anamnesis: '',
    diagnosis: '["胃炎","贫血"]',
    suggest: '',
    sex: 1,
    patientName: '林知夏',
  };

  test('are converted to labelled texts', () => {
    const items = payloadFor(
      { hospitalNo: RILOM, treatmentPlat: '2', reportType: '6' },
      { ...visitRecord, other: '复诊', allergicHistory: '无' },
    );
    const titles = items.map((item: { title: string }) => item.title);
    expect(titles).toEqual(['主诉', '现病史', '过敏史', '诊断', '其他']);
    expect(items[3]).toEqual({ title: '诊断', tag: 'diagnosis', content: '胃炎,贫血' });
  });

  test('are mapped to outpatient record fields if the hospital uses one page for both, even when converted twice', () => {
    const record = { hospitalNo: SAVIK, treatmentPlat: '2', reportType: '6', molevmedical: '2' };
    const data = { ...visitRecord, alergyDrugs: '青霉素过敏', allergicHistory: null };
    const firstPayload = payloadFor(record, data);
    expect(firstPayload).toMatchObject([
      {
        name: '林知夏',
        sex: '男',
        titleName: '互联网病历',
        cardinalSymptom: '腹痛',
        alergyDrugs: '青霉素过敏',
        preliminaryDiagnosis: '胃炎,贫血',
      },
    ]);
    expect(payloadFor(record, data)).toEqual(firstPayload);
  });

  test.each([
    ['["胃炎","贫血"]', '胃炎,贫血'],
    ['[胃炎]', '[胃炎]'],
    ['[“胃炎”,"贫血"]', '[“胃炎”,"贫血"]'],
    ['', ''],
  ])('show the diagnosis %s as %s', (diagnosis, expectedDiagnosis) => {
    expect(payloadFor({ hospitalNo: TIGAM, treatmentPlat: '2', reportType: '5' }, { diagnosis })).toEqual({
      diagnosis: expectedDiagnosis,
      hospitalNo: TIGAM,
    });
  });
});

test("escapes values so that they can't break out of the payload's script element", () => {
  const text = '</script><!--<script>\u2028\u2029 & "quotes"';
  const payload = getPreDataForTemWithDocDic(frontService(), {}, { data: { text } });
  expect(payload).not.toMatch(/[<\u2028\u2029]/);
  expect(JSON.parse(payload)).toEqual({ text });
});
