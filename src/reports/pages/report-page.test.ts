import { frontService } from '../../../playground/host/frontService';
import { records } from '../../../playground/reports/samples';
import { startService } from '../../shell/startService';
import { AppCode } from '../../trelliskit/service/editions';
import { wrapperNames } from './hospital-html';
import { hospitalNumbers } from './hospitals';
import { pages } from './pages.generated';
import type { BaseReportRecord } from './records';
import { choosePage, converterFor, getTemplate, reportHtmlPage } from './report-page';
import { reportSettings } from './settings';
import { pageTemplate } from './templates';

const {
  DORAV,
  KAPEL,
  MARUN,
  MEKAL,
  MOLEV,
  PELOV,
  PERAV,
  RAMEL,
  RILOM,
  RUPAL,
  SAVIK,
  TIGAM,
  TIGAM_XY,
  TUMEK,
  VEKOR,
  VOMAR,
} = hospitalNumbers;

const withReportClass = (reportClass: string) => ({ _reportData: { reportClass } });

test.each<[string, BaseReportRecord, string | undefined]>([
  ['a hospital with its own pages', { hospitalNo: VOMAR, reportType: '1' }, 'getVOMARExamTemplate'],
  ['a hospital without its own pages', { hospitalNo: MARUN, reportType: '1' }, 'examineDEF'],
  ['a record without a hospital', { reportType: '6' }, 'medicalDEF'],
  ['a partial hospital number', { hospitalNo: RUPAL.slice(-5), reportType: '5' }, 'recipeDEF_X'],
  [
    'a hospital number in different letter case',
    { hospitalNo: 'molev-14', reportType: '6' },
    'getMOLEVMedicalOutpatientTmplate',
  ],
  ['a report type sent as a number', { hospitalNo: VOMAR, reportType: 1 }, 'getVOMARExamTemplate'],
  [
    'an internet prescription',
    { hospitalNo: RILOM, treatmentPlat: '2', reportType: '5' },
    'getRILOMPreTemplate',
  ],
  [
    "PERAV's internet prescription",
    { hospitalNo: PERAV, treatmentPlat: '2', reportType: '5' },
    'getPERAVPreTemplate',
  ],
  [
    "MOLEV's internet laboratory report",
    { hospitalNo: MOLEV, treatmentPlat: '2', reportType: '1' },
    'examineDEF',
  ],
  [
    'an internet pathology report (no page)',
    { hospitalNo: VOMAR, treatmentPlat: '2', reportType: '4' },
    undefined,
  ],
  [
    'the class given in the response',
    { hospitalNo: TUMEK, reportType: '5', ...withReportClass('西药') },
    'prescriptionXiVALEP',
  ],
  [
    'a class without a page of its own',
    { hospitalNo: TUMEK, reportType: '5', ...withReportClass('中成药') },
    'prescriptionXiVALEP',
  ],
  [
    'the class given in the report list',
    { hospitalNo: PELOV, reportType: '2', reportClass: '超声', ...withReportClass('CT') },
    'checkCsPELOV',
  ],
  [
    'a herbal class in the response',
    { hospitalNo: MEKAL, reportType: '5', ...withReportClass('中草药') },
    'getMEKALPreChineseTemplate',
  ],
  [
    'ready-made Chinese medicine',
    { hospitalNo: MEKAL, reportType: '5', ...withReportClass('中成药') },
    'getMEKALPreWesternTemplate',
  ],
  ['a prescription without a class', { hospitalNo: MEKAL, reportType: '5' }, 'getMEKALPreWesternTemplate'],
  ['a response without a class', { hospitalNo: MEKAL, reportType: '2' }, 'getMEKALInspectElectronicTmplate'],
  ["SAVIK's laboratory type 4 (no page)", { hospitalNo: SAVIK, reportType: '1', labTypeCode: 4 }, undefined],
  ["SAVIK's other laboratory types", { hospitalNo: SAVIK, reportType: '1' }, 'getSAVIKExamLinJianTemplate'],
  [
    'a herbal prescription',
    { hospitalNo: RAMEL, reportType: '5', medicinalHerb: true },
    'getCaoyaoTIGAMPreTemplate',
  ],
  [
    'a prescription marked as not herbal',
    { hospitalNo: TIGAM, reportType: '5', medicinalHerb: '0' },
    'getTIGAMPreTemplate',
  ],
  [
    "a campus's structured record",
    { hospitalNo: TIGAM_XY, reportType: '6', existFlag: '0' },
    'getTIGAMXYMedicalTmplate',
  ],
  [
    "a campus's image record",
    { hospitalNo: TIGAM_XY, reportType: '6', existFlag: '1' },
    'getTIGAMMedicalTmplate',
  ],
  ["DORAV's pathology report (no page)", { hospitalNo: DORAV, reportType: '4' }, undefined],
])('chooses the page for %s', (_, record, pageName) => {
  expect(choosePage(record)).toEqual({ pageName });
});

test.each<[BaseReportRecord, string]>([
  [{ hospitalNo: VOMAR, reportType: '7' }, '体检'],
  [{ hospitalNo: KAPEL, reportType: '0' }, '其他'],
  [{ hospitalNo: KAPEL, reportType: '7' }, ''],
  [{ hospitalNo: VEKOR, reportType: '4' }, ''],
  [{ hospitalNo: TUMEK, reportType: '0' }, ''],
  [{ hospitalNo: MOLEV, reportType: '' }, '其他'],
  [{ hospitalNo: VOMAR, reportType: '' }, ''],
  [{}, ''],
])('returns a title or an empty string instead of a page for %j', (record, title) => {
  expect(getTemplate(frontService(), record)).toBe(title);
});

test("uses the VIROM pages only for hospitals listed in the deployment's settings", () => {
  reportSettings.viromHospitalNos = [...reportSettings.viromHospitalNos, '4410'];
  expect(choosePage({ hospitalNo: '4410', reportType: '1' })).toEqual({ pageName: 'examineVIROM' });
  expect(choosePage({ hospitalNo: '4411', reportType: '1' })).toEqual({ pageName: 'examineDEF' });
});

test('every page chosen for a laboratory, examination or pathology report exists', () => {
  const choices = records.filter(({ reportType }) => /[124]/.test(String(reportType))).map(choosePage);
  expect(choices.filter(({ pageName }) => pageName && !pages[pageName])).toEqual([]);
});

test('every chosen page exists and receives the payload type it expects, and no page is unexpectedly unused', () => {
  const chosenPageNames = new Set<string>();
  for (const record of records) {
    const { pageName = '' } = choosePage(record);
    if (pages[pageName])
      expect([pageName, converterFor(record).payloadType]).toEqual([pageName, pages[pageName].payloadType]);
    chosenPageNames.add(pageName);
  }
  const isKnownPage = (pageName: string) =>
    !pageName || Object.hasOwn(pages, pageName) || wrapperNames.includes(pageName);
  expect([...chosenPageNames].filter(pageName => !isKnownPage(pageName))).toEqual([]);
  const knownUnusedPagePattern =
    /^get(WENAK|SAVIKExamTemplate|(KOVIL|RUVEM)InspectSuperSound|KOVIL_Z)|inspectSupersoundDEF|prescriptionZhongPELOV|recipeDEF_Z|OrderTemplate$/;
  expect(
    Object.keys(pages).filter(
      pageName => !chosenPageNames.has(pageName) && !knownUnusedPagePattern.test(pageName),
    ),
  ).toEqual([]);
});

describe('the complete report page', () => {
  beforeEach(() => startService({ msaHost: 'https://platform' }));

  const bodyOf = (pageHtml: string) => pageHtml.slice(pageHtml.indexOf('<body>'));

  test("wraps a hospital's own HTML even if the hospital's page expects structured data", () => {
    const record = { hospitalNo: MEKAL, reportType: '2', existFlag: '2' };
    const titleTag = '<b style="font-size: 28px;font-weight: bold;">';
    const pageHtml = reportHtmlPage(frontService(), record, { data: titleTag + titleTag });
    expect(pageHtml).toContain(`${titleTag.slice(0, -1)} id="font">${titleTag}`);
    expect(pageHtml).not.toContain('application/json');
    expect(pageHtml).toContain("style-src * 'unsafe-inline'; script-src 'sha256-"); // links to stylesheets work
    expect(reportHtmlPage(frontService(), record, { data: '' })).toMatch(
      /该报告暂无电子版|未能查询到您的报告/,
    );
  });

  test.each([
    [SAVIK, '5', {}, 'getSAVIKOrderTemplate'],
    [MOLEV, '5', { recipeOrderCategory: 1 }, 'getMOLEVOrderTemplate'],
    [MOLEV, '5', { recipeOrderCategory: 2 }, 'getMOLEVChineseOrderTemplate'],
    [SAVIK, '1', {}, 'getRILOMInternetCheckTemplate'],
    [SAVIK, '6', {}, 'getSAVIKMedicalOutpatientTmplate'],
  ])(
    "renders an internet hospital's document from %s (type %s, data %j) on the page %s",
    (hospitalNo, reportType, data, pageName) => {
      const record = { hospitalNo, reportType, treatmentPlat: '2', molevmedical: '2' };
      expect(reportHtmlPage(frontService(), record, { data })).toContain(`data-page="${pageName}"`);
    },
  );

  test("shows an edition's notice above reports with or without a body tag, but not on the error page", () => {
    startService({ app: AppCode.TIGAM });
    const noticePattern = /<BODY class=a><div [^>]*>此结果仅供参考，以实际纸质报告为准<.div>病历/;
    const record = { hospitalNo: VOMAR, reportType: '6', existFlag: '2' };
    expect(reportHtmlPage(frontService(), record, { data: '<BODY class=a>病历</BODY>' })).toMatch(
      noticePattern,
    );
    expect(reportHtmlPage(frontService(), record, { data: '<p>病历</p>' })).toMatch(
      /此结果仅供参考.*<p>病历/,
    );
    expect(reportHtmlPage(frontService(), { hospitalNo: VOMAR, reportType: '7' }, {})).not.toContain(
      '此结果仅供参考',
    );
  });

  test.each<[string, BaseReportRecord, string]>([
    ['is only an HTML wrapper', { hospitalNo: VOMAR, reportType: '6' }, 'medicalDEF'],
    ['is only a title', { hospitalNo: PELOV, reportType: '6' }, 'medicalDEF'],
  ])("renders structured data on the default page if the hospital's page %s: %j", (_, record, pageName) => {
    const pageHtml = reportHtmlPage(
      frontService(),
      { existFlag: '0', ...record },
      { data: { reportResult: '胃炎' } },
    );
    expect(pageHtml).toContain(`data-page="${pageName}"`);
    expect(pageHtml).toContain('{"reportResult":"胃炎"}');
  });

  test.each<[BaseReportRecord, unknown]>([
    [{ hospitalNo: DORAV, reportType: '4', existFlag: '0' }, { reportResult: '胃炎' }],
    [{ hospitalNo: SAVIK, reportType: '1', labTypeCode: '4', existFlag: '0' }, { reportResult: '胃炎' }],
    [{ hospitalNo: DORAV, reportType: '6', existFlag: '2' }, '<p>胃炎</p>'],
  ])('shows an error page if the hospital has neither a page nor a title for %j', (record, data) => {
    const pageHtml = reportHtmlPage(frontService(), record, { data });
    expect(pageHtml).toContain('未能查询到您的报告，请稍候重试');
    expect(pageHtml).not.toContain('胃炎');
  });

  test('shows "no electronic version" for a report without a page and for an unknown page name', () => {
    expect(bodyOf(reportHtmlPage(frontService(), { hospitalNo: VOMAR, reportType: '7' }, {}))).toContain(
      '该报告暂无电子版',
    );
    expect(pageTemplate(frontService(), 'getNobodysTemplate').temPre).toContain('该报告暂无电子版');
  });
});
