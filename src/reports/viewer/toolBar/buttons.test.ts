import { frontService } from '../../../../playground/host/frontService';
import { medicineSettings } from '../../../medicines/settings';
import { startService } from '../../../shell/startService';
import { AppCode, type Edition } from '../../../trelliskit/service/editions';
import type { ReportRecord } from '../record';
import { titleOf, toolBarButtonsOf } from './buttons';

const colourPdfFields = { pdfFileIsExist: '1' };

/** Returns the titles of a report's toolbar buttons, separated by spaces. The rightmost button comes first. */
function titlesOf(
  edition: Edition,
  record: ReportRecord,
  reportFields = {},
  sourceModule = '',
): string | undefined {
  startService({ app: AppCode[edition] });
  return toolBarButtonsOf(frontService(), {
    record,
    loadedReport: { record, reportFields, html: '' },
    sourceModule,
  })
    ?.map(button => titleOf(frontService(), button))
    .join(' ');
}

beforeEach(() => {
  medicineSettings.map = { baseUrl: 'https://map.example', key: 'k' };
});

test.each<[Edition, ReportRecord, object, string]>([
  ['VEKOR', { reportType: '5' }, {}, '分享 附近药店 查看影像'],
  ['VEKOR', { reportType: '5' }, { specialDrugCount: 1 }, '分享 附近药店 用药指导 查看影像'],
  ['VEKOR', { reportType: '2' }, { imageType: '1', imageUrl: '/7' }, '分享'],
  ['DORAV', { reportType: '5', ...colourPdfFields }, {}, '附近药店 彩色报告下载'],
  ['PAVEK', { reportType: 1, ...colourPdfFields }, {}, '彩色报告下载 查看彩色报告'],
  ['PAVEK', { reportType: '1' }, {}, ''],
  ['VOMAR', { reportType: '1' }, colourPdfFields, '分享 指标追踪'],
  ['VOMAR', { reportType: '1', ...colourPdfFields }, {}, '分享 指标追踪 彩色报告下载'],
  ['TIGAM', { reportType: '1' }, {}, '下载分享'],
  ['TIGAM', { reportType: '2', imageFileIsExist: '1', isEvaluate: '1' }, {}, '查看影像 评价 下载分享'],
  ['NAPEL', { reportType: '2', imageFileIsExist: '1' }, { imageType: '1', imageUrl: ' ' }, '分享'],
  ['NAPEL', { reportType: '4', imageFileIsExist: '1' }, { imageType: '2' }, '分享 查看影像'],
  ['VOMAR', { reportType: '2' }, { imageType: '2' }, '查看影像 分享'],
  ['PAVEK', { reportType: '2', isEvaluate: '1' }, {}, '查看影像 评价'],
  ['SAVIK', { reportType: '2', isEvaluate: '1' }, {}, '分享'],
  ['RILOM', { reportType: '2', imageFileIsExist: '1', isEvaluate: '1' }, { imageType: '2' }, '分享'],
  ['KILEP', { reportType: '-1', ...colourPdfFields }, {}, '分享'],
  ['KILEP', { reportType: '6', dataResource: '2', ...colourPdfFields }, {}, ''],
])(
  'in %s, the record %j with the response %j has the buttons "%s"',
  (edition, record, reportFields, expectedTitles) => {
    expect(titlesOf(edition, record, reportFields)).toBe(expectedTitles);
  },
);

test('returns no buttons when `sourceModule` is set, and undefined for an unknown report type', () => {
  expect(titlesOf('KILEP', { reportType: '1' }, {}, '2')).toBe('');
  expect(titlesOf('KILEP', { reportType: '3' })).toBeUndefined();
});

test('offers nearby pharmacies without a configured map only in editions with their own pharmacy list', () => {
  medicineSettings.map = { baseUrl: '', key: '' };
  expect(titlesOf('VEKOR', { reportType: '5' })).toBe('分享 查看影像');
  expect(titlesOf('RILOM', { reportType: '5' })).toBe('分享 附近药店');
});
