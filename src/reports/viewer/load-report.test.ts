import { frontService } from '../../../playground/host/frontService';
import { hostLog } from '../../../playground/host/modules';
import { parseLaunchUrl } from '../../../playground/launch';
import { startService } from '../../shell/startService';
import { HospitalNo } from '../../trelliskit/service/editions';
import { installEndpoints } from '../../trelliskit/service/endpoints';
import { reportEndpoints } from '../endpoints';
import { loadReport, withReportMessage } from './load-report';
import type { ReportRecord } from './record';

const listedRecord = { hospitalNo: 'H', patientId: 'P', visitId: 'V', reportNo: '20260045', docId: 'D-1' };
const reportIdentifiers = { hospitalNo: 'H', patientId: 'P', visitId: 'V', reportNo: '20260045' };
const structuredReportRequest = { ...reportIdentifiers, hpData: '0', rarFlag: '0' };
const imageRequest = { ...reportIdentifiers, fileType: '0', docrowkey: '20260045' };
const onlineConsultationRecord = { treatmentPlat: '2', existFlag: '0' };

const startReportService = (query: string) => {
  startService(parseLaunchUrl(new URL(`http://host/?moduleName=Scan_reports&userId=7&${query}`)));
  installEndpoints(frontService(), reportEndpoints);
  hostLog.length = 0;
};
const getSignedRequests = () => hostLog.filter(({ op }) => op === 'signParams').map(({ arg }) => arg);

test.each<[string, string, ReportRecord, object | undefined, string]>([
  [
    'a structured report',
    'app=KILEP',
    { reportType: '1', existFlag: '0' },
    structuredReportRequest,
    '"patientName":"林知夏"',
  ],
  [
    "a hospital's own page",
    'app=KILEP',
    { reportType: '6', existFlag: '2' },
    structuredReportRequest,
    'font-weight: bold;" id="font"',
  ],
  ['a picture', 'app=NOVAL_Doctor', { reportType: '2' }, imageRequest, 'src="data:image/jpeg;base64,/9j/'],
  [
    'a picture with its own document key',
    'app=PAVEK',
    { reportType: '7', docRowkey: 'K' },
    { ...imageRequest, docrowkey: 'K' },
    'src="data:image/jpeg',
  ],
  [
    'an internet prescription',
    'app=KILEP',
    { ...onlineConsultationRecord, reportType: '5' },
    { pUserId: '7', recipeOrderId: 'D-1' },
    '奥美拉唑',
  ],
  [
    'an internet record',
    'app=KILEP',
    { ...onlineConsultationRecord, reportType: '6' },
    { medicalRecordId: 'D-1' },
    '</html>',
  ],
  [
    "MOLEV's on-site medical record",
    'app=TEPOM&hospitalNo=MOLEV-14',
    { ...onlineConsultationRecord, reportType: '6', molevmedical: '1', hospitalNo: 'Molev-14' },
    { ...reportIdentifiers, hospitalNo: 'MOLEV-14' },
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
])('loads and renders %s', async (_, launchQuery, record, expectedRequest, expectedText) => {
  startReportService(launchQuery);
  const result = await loadReport(frontService(), { ...listedRecord, ...record });
  expect(getSignedRequests()).toEqual(expectedRequest ? [expectedRequest] : []);
  expect(result.ok && result.data?.html).toContain(expectedText);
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
])('fails with the matching error message for %s', async (_, scenario, record, expectedMessage) => {
  startReportService(`app=KILEP${scenario}`);
  const result = await loadReport(frontService(), { ...listedRecord, ...record });
  expect(!result.ok && withReportMessage(result).message).toBe(expectedMessage);
});

describe('response data formats', () => {
  afterEach(() => jest.restoreAllMocks());

  const loadReportWithResponse = (record: ReportRecord, data: unknown) => {
    const response = { errCode: '0', errMsg: '', data };
    jest.spyOn(globalThis, 'fetch').mockImplementation(async () => new Response(JSON.stringify(response)));
    startReportService('app=KILEP');
    return loadReport(frontService(), { ...listedRecord, reportType: '1', ...record });
  };

  const recordVariants = [{ existFlag: '0' }, { existFlag: '2' }, {}, onlineConsultationRecord];
  const emptyFields = { patientName: null, inspectItems: [{ resultValue: ' ' }], pdfFileIsExist: '0' };
  test.each<[unknown, ReportRecord[]]>([
    ...[undefined, null, '', {}, [], [{}], emptyFields].map(
      data => [data, recordVariants] as [unknown, ReportRecord[]],
    ),
    ['暂无数据', [{ existFlag: '0' }, {}, onlineConsultationRecord]],
    [{ ...reportIdentifiers, hospitalName: '云溪市第一人民医院' }, [{ existFlag: '0' }, { existFlag: '2' }]],
  ])('treats a successful response containing %j as a missing report', async (data, records) => {
    for (const record of records) {
      const result = await loadReportWithResponse(record, data);
      expect(!result.ok && withReportMessage(result).message).toBe('未能查询到您的报告，请稍候重试');
    }
  });

  test.each([
    ['data:image/png;base64,iVBORw0KGgo=', 'src="data:image/jpeg;base64,iVBORw0KGgo="'],
    ['JVBERi0xLjQ=', '未能查询到您的报告，请稍候重试'],
  ])('renders the base64 data %s only if it is an image', async (reportValue, expectedText) => {
    const result = await loadReportWithResponse({}, { reportValue });
    expect(result.ok ? result.data?.html : withReportMessage(result).message).toContain(expectedText);
  });

  const allergyFields = { alergyDrugs: '青霉素过敏', allergicHistory: '青霉素过敏' };
  const medicalRecord = { ...onlineConsultationRecord, reportType: '6' };
  test.each<[string, ReportRecord, object]>([
    [
      "SAVIK's on-site record",
      { ...medicalRecord, hospitalNo: HospitalNo.SAVIK, molevmedical: '1' },
      allergyFields,
    ],
    [
      "MOLEV's online record",
      { ...medicalRecord, hospitalNo: HospitalNo.MOLEV, molevmedical: '2' },
      allergyFields,
    ],
    ['any other online record', medicalRecord, allergyFields],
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
    async (_, record, report) => {
      const loadHtml = async (data: unknown) => {
        const result = await loadReportWithResponse(record, structuredClone(data));
        return result.ok && result.data?.html;
      };
      const expectedHtml = await loadHtml(report);
      expect(expectedHtml).toContain('青霉素过敏');
      for (const data of [[report], JSON.stringify(report), [null, {}, report]])
        expect(await loadHtml(data)).toBe(expectedHtml);
    },
  );
});

test.each([
  ['a structured report', { existFlag: '0' }, '24'],
  ["a hospital's own page", { reportType: '6', existFlag: '2' }, '15.68'],
  ['a picture', {}, '24'],
  ['an internet record', { ...onlineConsultationRecord, reportType: '6' }, '12'],
])("shows the edition's report notice at 12 points above %s", async (_, record, expectedFontSize) => {
  const notice = '此结果仅供参考，以实际纸质报告为准';
  startReportService('app=TIGAM');
  const result = await loadReport(frontService(), { ...listedRecord, reportType: '1', ...record });
  expect(result.ok && result.data?.html).toMatch(
    new RegExp(`<body[^>]*><div style="font-size:calc\\(${expectedFontSize}.*${notice}`, 'i'),
  );
});

test('tells the host to end the session immediately, and only once, when the account is signed in elsewhere', async () => {
  jest.useFakeTimers();
  startReportService('app=KILEP&scenario=elsewhere');
  await loadReport(frontService(), { ...listedRecord, reportType: '1' });
  const getSessionEndMessages = () =>
    hostLog.filter(({ op }) => op === 'singleAppLogin').map(({ arg }) => arg);
  expect(getSessionEndMessages()).toEqual(['您的账号已在其他设备登录']);
  await jest.advanceTimersByTimeAsync(1000);
  jest.useRealTimers();
  expect(getSessionEndMessages()).toHaveLength(1);
});

test.each([
  ['the response', 'KILEP', '1'],
  ["VOMAR's report list", 'VOMAR', '0'],
])(
  '%s determines the colour PDF flag of the record that is passed to the host',
  async (_, app, pdfFileIsExist) => {
    startReportService(`app=${app}`);
    const result = await loadReport(frontService(), {
      ...listedRecord,
      reportType: '1',
      existFlag: '0',
      pdfFileIsExist: '0',
    });
    expect(result.ok && result.data?.record).toMatchObject({ pdfFileIsExist });
  },
);

test('TIGAM: marks a prescription as herbal once its data has loaded', async () => {
  startReportService('app=TIGAM');
  const result = await loadReport(frontService(), {
    ...listedRecord,
    reportNo: '20260031',
    reportType: '5',
    existFlag: '0',
  });
  expect(result.ok && result.data?.record).toMatchObject({ medicinalHerb: true, decocting: '1' });
});
