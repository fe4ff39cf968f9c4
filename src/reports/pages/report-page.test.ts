import { front } from '../../../playground/host/front';
import { records } from '../../../playground/reports/samples';
import { startService } from '../../shell/startService';
import { AppCode } from '../../trelliskit/service/editions';
import { wrappers } from './hospital-html';
import { hospitalNumbers } from './hospitals';
import { pages } from './pages.generated';
import type { DrawnRecord } from './records';
import { choosePage, getTemplate, reportPage, shapeOf } from './report-page';
import { reportSettings } from './settings';
import { template } from './templates';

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

const says = (reportClass: string) => ({ _reportData: { reportClass } });

test.each<[string, DrawnRecord, string | undefined]>([
  ['a hospital of its own', { hospitalNo: VOMAR, reportType: '1' }, 'getVOMARExamTemplate'],
  ['a hospital without pages', { hospitalNo: MARUN, reportType: '1' }, 'examineDEF'],
  ['no hospital at all', { reportType: '6' }, 'medicalDEF'],
  ['a part of a number', { hospitalNo: RUPAL.slice(-5), reportType: '5' }, 'recipeDEF_X'],
  [
    "another case of a number's letters",
    { hospitalNo: 'molev-14', reportType: '6' },
    'getMOLEVMedicalOutpatientTmplate',
  ],
  ['a type as a number', { hospitalNo: VOMAR, reportType: 1 }, 'getVOMARExamTemplate'],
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
  ["MOLEV's internet laboratory", { hospitalNo: MOLEV, treatmentPlat: '2', reportType: '1' }, 'examineDEF'],
  ['internet pathology', { hospitalNo: VOMAR, treatmentPlat: '2', reportType: '4' }, undefined],
  [
    'the class that the answer says',
    { hospitalNo: TUMEK, reportType: '5', ...says('西药') },
    'prescriptionXiVALEP',
  ],
  [
    'a class without a page of its own',
    { hospitalNo: TUMEK, reportType: '5', ...says('中成药') },
    'prescriptionXiVALEP',
  ],
  [
    'the class of the list',
    { hospitalNo: PELOV, reportType: '2', reportClass: '超声', ...says('CT') },
    'checkCsPELOV',
  ],
  [
    'what is known to be herbs',
    { hospitalNo: MEKAL, reportType: '5', ...says('中草药') },
    'getMEKALPreChineseTemplate',
  ],
  [
    'ready-made Chinese medicine',
    { hospitalNo: MEKAL, reportType: '5', ...says('中成药') },
    'getMEKALPreWesternTemplate',
  ],
  ['a prescription without a class', { hospitalNo: MEKAL, reportType: '5' }, 'getMEKALPreWesternTemplate'],
  ['an answer without a class', { hospitalNo: MEKAL, reportType: '2' }, 'getMEKALInspectElectronicTmplate'],
  ['a laboratory without pages', { hospitalNo: SAVIK, reportType: '1', labTypeCode: 4 }, undefined],
  ['any other laboratory', { hospitalNo: SAVIK, reportType: '1' }, 'getSAVIKExamLinJianTemplate'],
  [
    'a herbal prescription',
    { hospitalNo: RAMEL, reportType: '5', medicinalHerb: true },
    'getCaoyaoTIGAMPreTemplate',
  ],
  [
    'one that is marked as none',
    { hospitalNo: TIGAM, reportType: '5', medicinalHerb: '0' },
    'getTIGAMPreTemplate',
  ],
  ['data of a campus', { hospitalNo: TIGAM_XY, reportType: '6', existFlag: '0' }, 'getTIGAMXYMedicalTmplate'],
  [
    'a picture of a campus',
    { hospitalNo: TIGAM_XY, reportType: '6', existFlag: '1' },
    'getTIGAMMedicalTmplate',
  ],
  ['a pathology report that nobody draws', { hospitalNo: DORAV, reportType: '4' }, undefined],
])('%s decides the page', (_, record, page) => {
  expect(choosePage(record)).toEqual({ page });
});

test.each<[DrawnRecord, string]>([
  [{ hospitalNo: VOMAR, reportType: '7' }, '体检'],
  [{ hospitalNo: KAPEL, reportType: '0' }, '其他'],
  [{ hospitalNo: KAPEL, reportType: '7' }, ''],
  [{ hospitalNo: VEKOR, reportType: '4' }, ''],
  [{ hospitalNo: TUMEK, reportType: '0' }, ''],
  [{ hospitalNo: MOLEV, reportType: '' }, '其他'],
  [{ hospitalNo: VOMAR, reportType: '' }, ''],
  [{}, ''],
])('%j has a title in place of a page', (record, title) => {
  expect(getTemplate(front(), record)).toBe(title);
});

test('the hospitals of the VIROM group are named by the deployment', () => {
  reportSettings.virom = [...reportSettings.virom, '4410'];
  expect(choosePage({ hospitalNo: '4410', reportType: '1' })).toEqual({ page: 'examineVIROM' });
  expect(choosePage({ hospitalNo: '4411', reportType: '1' })).toEqual({ page: 'examineDEF' });
});

test('every laboratory, examination and pathology report has its page drawn', () => {
  const names = records.filter(({ reportType }) => /[124]/.test(String(reportType))).map(choosePage);
  expect(names.filter(({ page }) => page && !pages[page])).toEqual([]);
});

test('every hospital sends each page what it takes, no page is missing, and every page has a hospital', () => {
  const reached = new Set<string>();
  for (const record of records) {
    const { page = '' } = choosePage(record);
    if (pages[page]) expect([page, shapeOf(record).takes]).toEqual([page, pages[page].takes]);
    reached.add(page);
  }
  const isDrawn = (page: string) => !page || Object.hasOwn(pages, page) || wrappers.includes(page);
  expect([...reached].filter(page => !isDrawn(page))).toEqual([]);
  const unused =
    /^get(WENAK|SAVIKExamTemplate|(KOVIL|RUVEM)InspectSuperSound|KOVIL_Z)|inspectSupersoundDEF|prescriptionZhongPELOV|recipeDEF_Z|OrderTemplate$/;
  expect(Object.keys(pages).filter(page => !reached.has(page) && !unused.test(page))).toEqual([]);
});

describe('the joined page', () => {
  beforeEach(() => startService({ msaHost: 'https://platform' }));

  const textOf = (page: string) => page.slice(page.indexOf('<body>'));

  test.each([
    ['takes data', { hospitalNo: MEKAL, reportType: '2' }],
    ["doesn't exist", { hospitalNo: DORAV, reportType: '6' }],
  ])("a hospital's own markup is framed, even where the hospital's page %s", (_, report) => {
    const record = { ...report, existFlag: '2' };
    const title = '<b style="font-size: 28px;font-weight: bold;">';
    const page = reportPage(front(), record, { data: title + title });
    expect(page).toContain(`${title.slice(0, -1)} id="font">${title}`);
    expect(page).not.toContain('application/json');
    expect(reportPage(front(), record, { data: '' })).toMatch(/该报告暂无电子版|未能查询到您的报告/);
  });

  test.each([
    [SAVIK, '5', {}, 'getSAVIKOrderTemplate'],
    [MOLEV, '5', { recipeOrderCategory: 1 }, 'getMOLEVOrderTemplate'],
    [MOLEV, '5', { recipeOrderCategory: 2 }, 'getMOLEVChineseOrderTemplate'],
    [SAVIK, '1', {}, 'getRILOMInternetCheckTemplate'],
    [SAVIK, '6', {}, 'getSAVIKMedicalOutpatientTmplate'],
  ])(
    'what is ordered online at %s (%s %j) has a page that knows orders: %s',
    (hospitalNo, reportType, data, name) => {
      const record = { hospitalNo, reportType, treatmentPlat: '2', molevmedical: '2' };
      expect(reportPage(front(), record, { data })).toContain(`data-page="${name}"`);
    },
  );

  test("an edition's notice stands above reports, however their pages are written, and above nothing else", () => {
    startService({ app: AppCode.TIGAM });
    const notice = /<BODY class=a><div [^>]*>此结果仅供参考，以实际纸质报告为准<.div>病历/;
    const record = { hospitalNo: VOMAR, reportType: '6', existFlag: '2' };
    expect(reportPage(front(), record, { data: '<BODY class=a>病历</BODY>' })).toMatch(notice);
    expect(reportPage(front(), record, { data: '<p>病历</p>' })).toMatch(/此结果仅供参考.*<p>病历/);
    expect(reportPage(front(), { hospitalNo: VOMAR, reportType: '7' }, {})).not.toContain('此结果仅供参考');
  });

  test.each<[string, DrawnRecord, string]>([
    ['only frames its own markup', { hospitalNo: VOMAR, reportType: '6' }, 'medicalDEF'],
    ['has none', { hospitalNo: PELOV, reportType: '6' }, 'medicalDEF'],
    ['has none', { hospitalNo: DORAV, reportType: '4' }, 'inspectDEF'],
    ['is for other tests', { hospitalNo: SAVIK, reportType: '1', labTypeCode: '4' }, 'examineDEF'],
  ])("data has the common page where the hospital's %s: %j", (_, record, name) => {
    const page = reportPage(front(), { existFlag: '0', ...record }, { data: { reportResult: '胃炎' } });
    expect(page).toContain(`data-page="${name}"`);
    expect(page).toContain('{"reportResult":"胃炎"}');
  });

  test('whatever has no page says so', () => {
    expect(textOf(reportPage(front(), { hospitalNo: VOMAR, reportType: '7' }, {}))).toContain(
      '该报告暂无电子版',
    );
    expect(template(front(), 'getNobodysTemplate').temPre).toContain('该报告暂无电子版');
  });
});
