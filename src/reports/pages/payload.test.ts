import { front } from '../../../playground/host/front';
import { startService } from '../../shell/startService';
import { hospitalNumbers } from './hospitals';
import type { DrawnRecord } from './records';
import { getPreDataForTemWithDocDic } from './report-page';

const { KAPEL, NAPEL, PAVEK, QUNOR, RILOM, SAVIK, TIGAM, VOMAR } = hospitalNumbers;

const shaped = (record: DrawnRecord, data: unknown) =>
  JSON.parse(getPreDataForTemWithDocDic(front(), record, { errCode: '0', data }));

const drugs = (count: number) =>
  Array.from({ length: count }, (_, index) => ({
    drugName: String(index + 1),
    drugUnitPrice: 12.5,
    totalCost: '3',
    diagnosis: '',
  }));

const prescription = (count: number, more = {}) => ({
  priceTotal: 12.5,
  billDateTime: '2026-12-20 11:03:45',
  drugs: drugs(count),
  ...more,
});

beforeEach(() => startService({ waterMarkId: '13912342087' }));

test.each<[string, DrawnRecord, object, number[]]>([
  ['five to a sheet', { hospitalNo: TIGAM }, prescription(7), [5, 2]],
  ['no empty last sheet', { hospitalNo: NAPEL }, prescription(10), [5, 5]],
  ['herbs by forty', { hospitalNo: QUNOR }, prescription(41, { recipeType: 2 }), [40, 1]],
  ["PAVEK's herbs by ten", { hospitalNo: PAVEK, reportClass: '中草药' }, prescription(23), [10, 10, 3]],
  ['without drugs still the rest', { hospitalNo: TIGAM }, prescription(0), [0]],
])('prescriptions are cut: %s', (_, record, data, sizes) => {
  const pages = shaped({ ...record, reportType: '5' }, data);
  expect(pages.map((page: { drugs: unknown[] }) => page.drugs.length)).toEqual(sizes);
  expect(pages.every((page: { priceTotal: string }) => page.priceTotal === '12.50')).toBe(true);
});

test('prices, dates and missing diagnoses are put into words, also for who reads the answer later', () => {
  const data = prescription(6);
  const [, second] = shaped({ hospitalNo: TIGAM, reportType: '5' }, data);
  expect(second).toMatchObject({ billDateTime: '2026-12-20' });
  const drug = { drugName: '6', drugUnitPrice: '12.50', totalCost: '3.00', diagnosis: '暂无诊断结果' };
  expect(second.drugs).toEqual([drug]);
  expect(data.drugs[5]).toEqual(drug);
  expect(shaped({ hospitalNo: QUNOR, reportType: '5' }, prescription(1))[0].billDateTime).toBe(
    '2026-12-20 11:03:45',
  );
  expect(shaped({ hospitalNo: PAVEK, reportType: '5' }, prescription(1))[0].drugs[0].drugUnitPrice).toBe(
    12.5,
  );
  const total = (priceTotal: string) =>
    shaped({ hospitalNo: VOMAR, reportType: '5' }, { priceTotal }).priceTotal;
  expect(['待定', '1,234.5'].map(total)).toEqual(['', '1234.50']);
});

test('laboratory reports come whole, as data or in sheets of twenty', () => {
  const data = { inspectItems: Array.from({ length: 45 }, () => ({ resultValue: 1 })) };
  expect(shaped({ hospitalNo: VOMAR, reportType: '1' }, data)).toEqual(data);
  expect(shaped({ hospitalNo: RILOM, reportType: '1' }, data)).toEqual({
    errCode: '0',
    data,
    waterMarkId: '13912342087',
  });
  const sheets = shaped({ hospitalNo: SAVIK, reportType: '1' }, data);
  expect(sheets.map((sheet: typeof data) => sheet.inspectItems.length)).toEqual([20, 20, 5]);
  expect(shaped({ hospitalNo: KAPEL, reportType: '4' }, {})).toEqual({ errCode: '0', data: {} });
});

describe('records of an internet hospital', () => {
  const visit = {
    complaint: '腹痛',
    hpi: '两周',
    anamnesis: '',
    diagnosis: '["胃炎","贫血"]',
    suggest: '',
    sex: 1,
    patientName: '林知夏',
  };

  test('become labelled texts that say whose they are', () => {
    const items = shaped(
      { hospitalNo: RILOM, treatmentPlat: '2', reportType: '6' },
      { ...visit, other: '复诊', allergicHistory: '无' },
    );
    const titles = items.map((item: { title: string }) => item.title);
    expect(titles).toEqual(['姓名', '主诉', '现病史', '过敏史', '诊断', '其他']);
    expect(items[4]).toEqual({ title: '诊断', tag: 'diagnosis', content: '胃炎,贫血' });
  });

  test('take the fields of an outpatient record where the hospital shows both alike, however often', () => {
    const record = { hospitalNo: SAVIK, treatmentPlat: '2', reportType: '6', molevmedical: '2' };
    const data = {
      ...visit,
      suggest: '少食辛辣',
      other: '复诊',
      alergyDrugs: '青霉素过敏',
      allergicHistory: null,
    };
    const once = shaped(record, data);
    expect(once).toMatchObject([
      {
        name: '林知夏',
        sex: '男',
        titleName: '互联网病历',
        cardinalSymptom: '腹痛',
        alergyDrugs: '青霉素过敏',
        preliminaryDiagnosis: '胃炎,贫血',
        treatment: '少食辛辣 复诊',
      },
    ]);
    expect(shaped(record, data)).toEqual(once);
  });

  test.each([
    ['["胃炎","贫血"]', '胃炎,贫血'],
    ['[胃炎]', '[胃炎]'],
    ['[“胃炎”,"贫血"]', '[“胃炎”,"贫血"]'],
    ['', ''],
  ])('the diagnosis %s reads %s', (diagnosis, text) => {
    expect(shaped({ hospitalNo: TIGAM, treatmentPlat: '2', reportType: '5' }, { diagnosis })).toEqual({
      diagnosis: text,
    });
  });
});

test('no value can leave the place of the payload', () => {
  const text = '</script><!--<script>\u2028\u2029 & "quotes"';
  const payload = getPreDataForTemWithDocDic(front(), {}, { data: { text } });
  expect(payload).not.toMatch(/[<\u2028\u2029]/);
  expect(JSON.parse(payload)).toEqual({ text });
});
