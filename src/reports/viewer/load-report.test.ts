import { front } from '../../../playground/host/front';
import { hostLog } from '../../../playground/host/modules';
import { launchParameters } from '../../../playground/launch';
import { startService } from '../../shell/startService';
import { HospitalNo } from '../../trelliskit/service/editions';
import { installEndpoints } from '../../trelliskit/service/endpoints';
import { reportEndpoints } from '../endpoints';
import { loadReport, toldOfReport } from './load-report';
import type { ReportRecord } from './record';

const listed = { hospitalNo: 'H', patientId: 'P', visitId: 'V', reportNo: '20260045', docId: 'D-1' };
const whole = { hospitalNo: 'H', patientId: 'P', visitId: 'V', reportNo: '20260045' };
const data = { ...whole, hpData: '0', rarFlag: '0' };
const file = { ...whole, fileType: '0', docrowkey: '20260045' };
const internet = { treatmentPlat: '2', existFlag: '0' };

const start = (query: string) => {
  startService(launchParameters(new URL(`http://host/?moduleName=Scan_reports&userId=7&${query}`)));
  installEndpoints(front(), reportEndpoints);
  hostLog.length = 0;
};
const signed = () => hostLog.filter(({ op }) => op === 'signParams').map(({ arg }) => arg);

test.each<[string, string, ReportRecord, object | undefined, string]>([
  ['a structured report', 'app=KILEP', { reportType: '1', existFlag: '0' }, data, '"patientName":"林知夏"'],
  [
    "a hospital's own page",
    'app=KILEP',
    { reportType: '6', existFlag: '2' },
    data,
    'font-weight: bold;" id="font"',
  ],
  ['a picture', 'app=NOVAL_Doctor', { reportType: '2' }, file, 'src="data:image/jpeg;base64,/9j/'],
  [
    'a picture with its own document key',
    'app=PAVEK',
    { reportType: '7', docRowkey: 'K' },
    { ...file, docrowkey: 'K' },
    'src="data:image/jpeg',
  ],
  [
    'an internet prescription',
    'app=KILEP',
    { ...internet, reportType: '5' },
    { pUserId: '7', recipeOrderId: 'D-1' },
    '奥美拉唑',
  ],
  [
    'an internet record',
    'app=KILEP',
    { ...internet, reportType: '6' },
    { medicalRecordId: 'D-1' },
    '</html>',
  ],
  [
    "MOLEV's own medical record",
    'app=TEPOM&hospitalNo=MOLEV-14',
    { ...internet, reportType: '6', molevmedical: '1', hospitalNo: 'Molev-14' },
    { ...whole, hospitalNo: 'MOLEV-14' },
    '</html>',
  ],
  [
    'the placeholder for an upload under review',
    'app=KILEP',
    { reportType: '1', dataResource: '2' },
    undefined,
    '资料审核中',
  ],
  [
    'the placeholder for a rejected upload',
    'app=KILEP',
    { reportType: '1', dataResource: '2', auditStatus: 3 },
    undefined,
    '审核未通过',
  ],
])('loads and renders %s', async (_, launch, record, fields, shown) => {
  start(launch);
  const result = await loadReport(front(), { ...listed, ...record });
  expect(signed()).toEqual(fields ? [fields] : []);
  expect(result.ok && result.data?.html).toContain(shown);
});

test.each([
  ['a report type with no electronic version', '', { reportType: '0', existFlag: '0' }, '该报告暂无电子版'],
  [
    'an error response',
    '',
    { reportType: '1', existFlag: '0', reportNo: 'FAILS' },
    '检验系统正在升级，请稍后再试（702）',
  ],
  [
    'a network failure',
    '&scenario=offline',
    { reportType: '1', existFlag: '0' },
    '未能查询到您的报告，请稍候重试',
  ],
  ['a response that is not JSON', '&scenario=broken', { reportType: '1' }, '未能查询到您的报告，请稍候重试'],
])('fails with the matching error message for %s', async (_, scenario, record, message) => {
  start(`app=KILEP${scenario}`);
  const result = await loadReport(front(), { ...listed, ...record });
  expect(!result.ok && toldOfReport(result).message).toBe(message);
});

describe('response data formats', () => {
  afterEach(() => jest.restoreAllMocks());

  const load = (record: ReportRecord, data: unknown) => {
    const answer = { errCode: '0', errMsg: '', data };
    jest.spyOn(globalThis, 'fetch').mockImplementation(async () => new Response(JSON.stringify(answer)));
    start('app=KILEP');
    return loadReport(front(), { ...listed, reportType: '1', ...record });
  };

  const forms = [{ existFlag: '0' }, { existFlag: '2' }, {}, internet];
  const nulls = { patientName: null, inspectItems: [{ resultValue: ' ' }], pdfFileIsExist: '0' };
  test.each<[unknown, ReportRecord[]]>([
    ...[undefined, null, '', {}, [], [{}], nulls].map(data => [data, forms] as [unknown, ReportRecord[]]),
    ['暂无数据', [{ existFlag: '0' }, {}, internet]],
    [{ ...whole, hospitalName: '云溪市第一人民医院' }, [{ existFlag: '0' }, { existFlag: '2' }]],
  ])('treats a successful response containing %j as a missing report', async (data, records) => {
    for (const record of records) {
      const loaded = await load(record, data);
      expect(!loaded.ok && toldOfReport(loaded).message).toBe('未能查询到您的报告，请稍候重试');
    }
  });

  test.each([
    ['data:image/png;base64,iVBORw0KGgo=', 'src="data:image/jpeg;base64,iVBORw0KGgo="'],
    ['JVBERi0xLjQ=', '未能查询到您的报告，请稍候重试'],
  ])('renders the base64 data %s only if it is an image', async (reportValue, shown) => {
    const result = await load({}, { reportValue });
    expect(result.ok ? result.data?.html : toldOfReport(result).message).toContain(shown);
  });

  const allergy = { alergyDrugs: '青霉素过敏', allergicHistory: '青霉素过敏' };
  const visit = { ...internet, reportType: '6' };
  test.each<[string, ReportRecord, object]>([
    ["SAVIK's own record", { ...visit, hospitalNo: HospitalNo.SAVIK, molevmedical: '1' }, allergy],
    ["MOLEV's online record", { ...visit, hospitalNo: HospitalNo.MOLEV, molevmedical: '2' }, allergy],
    ['any other online record', visit, allergy],
    [
      "PAVEK's laboratory report",
      { existFlag: '0', hospitalNo: HospitalNo.PAVEK },
      { diagnosis: '青霉素过敏' },
    ],
    [
      'a paged prescription',
      { existFlag: '0', reportType: '5', hospitalNo: HospitalNo.TIGAM },
      { diagnosis: '青霉素过敏' },
    ],
  ])(
    'renders %s the same whether sent as an object, in an array or as a JSON string',
    async (_, record, sent) => {
      const pageOf = async (data: unknown) => {
        const result = await load(record, structuredClone(data));
        return result.ok && result.data?.html;
      };
      const alone = await pageOf(sent);
      expect(alone).toContain('青霉素过敏');
      for (const data of [[sent], JSON.stringify(sent), [null, {}, sent]])
        expect(await pageOf(data)).toBe(alone);
    },
  );
});

test.each([
  ['a structured report', { existFlag: '0' }, '24'],
  ["a hospital's own page", { reportType: '6', existFlag: '2' }, '15.68'],
  ['a picture', {}, '24'],
  ['an internet record', { ...internet, reportType: '6' }, '12'],
])("shows the edition's report notice at 12 points above %s", async (_, record, size) => {
  const notice = '此结果仅供参考，以实际纸质报告为准';
  start('app=TIGAM');
  const result = await loadReport(front(), { ...listed, reportType: '1', ...record });
  expect(result.ok && result.data?.html).toMatch(
    new RegExp(`<body[^>]*><div style="font-size:calc\\(${size}.*${notice}`, 'i'),
  );
});

test('tells the host to end the session immediately, and only once, when the account is signed in elsewhere', async () => {
  jest.useFakeTimers();
  start('app=KILEP&scenario=elsewhere');
  await loadReport(front(), { ...listed, reportType: '1' });
  const ends = () => hostLog.filter(({ op }) => op === 'singleAppLogin').map(({ arg }) => arg);
  expect(ends()).toEqual(['您的账号已在其他设备登录']);
  await jest.advanceTimersByTimeAsync(1000);
  jest.useRealTimers();
  expect(ends()).toHaveLength(1);
});

test.each([
  ['the response', 'KILEP', '1'],
  ["VOMAR's report list", 'VOMAR', '0'],
])(
  '%s determines the colour PDF flag of the record that is passed to the host',
  async (_, app, pdfFileIsExist) => {
    start(`app=${app}`);
    const result = await loadReport(front(), {
      ...listed,
      reportType: '1',
      existFlag: '0',
      pdfFileIsExist: '0',
    });
    expect(result.ok && result.data?.record).toMatchObject({ pdfFileIsExist });
  },
);

test('TIGAM: marks a prescription as herbal once its data has loaded', async () => {
  start('app=TIGAM');
  const result = await loadReport(front(), {
    ...listed,
    reportNo: '20260031',
    reportType: '5',
    existFlag: '0',
  });
  expect(result.ok && result.data?.record).toMatchObject({ medicinalHerb: true, decocting: '1' });
});
