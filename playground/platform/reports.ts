import { reportEndpoints } from '../../src/reports/endpoints';
import type { Kind } from '../../src/reports/pages/page/page';
import { textsOf } from '../../src/trelliskit/rules/json';
import { HospitalNo } from '../../src/trelliskit/service/editions';
import { hospitalMarkup } from '../reports/markup';
import { onlineOrder } from '../reports/orders';
import { reportData } from '../reports/records';
import { sentBy } from '../reports/sent';
import type { Answers, Operation } from './answers';
import { file } from './file';
import { herbs, medicines } from './medicines';
import { refuse } from './refuse';
import { reportsOf } from './reportList';

/**
 * Returns a page of the report list. A request without a hospital number gets the reports of the app's own hospital.
 */
const page: Operation = ({ app, hospitalNo, pageNum, pageSize, reportType, ...fields }, { members }) => {
  const all = members.length ? reportsOf(hospitalNo ?? String(app).split('_')[0]) : [];
  const types = reportType ? [reportType] : textsOf(fields.reportTypes);
  const asked = types.length ? all.filter(report => types.includes(String(report.reportType))) : all;
  const number = Math.max(1, Number(pageNum));
  const end = number * Number(pageSize);
  return {
    total: asked.length,
    nextPage: number + 1,
    hasNextPage: end < asked.length,
    list: asked.slice(end - Number(pageSize), end),
  };
};

const images = { imageType: '1', imageUrl: 'https://example.com/images' };

/**
 * Returns the medication guide fields of a prescription response. `specialDrugs` lists the medicines that have a guide.
 */
const guidedBy = (specialDrugs: readonly object[]) => ({
  specialDrugCount: specialDrugs.length,
  specialDrugs,
  decocting: '1',
});

const kinds: Record<string, Kind> = {
  '1': 'laboratory',
  '2': 'ultrasound',
  '4': 'pathology',
  '5': 'prescription',
  '6': 'record',
};

const keyOf = (hospitalNo: unknown) =>
  Object.entries(HospitalNo).find(([, number]) => number === hospitalNo)?.[0] ?? '';

/**
 * Builds an operation that returns the details of one report. The report's name and date are copied from its entry in
 * the report list.
 */
const report =
  (type: string): Operation =>
  ({ hospitalNo, reportNo }) => {
    if (reportNo === 'FAILS') return refuse('检验系统正在升级，请稍后再试', '702');
    if (reportNo === 'PAPER') return refuse('', '47');
    const { reportName, reportClass, reportDateTime } =
      reportsOf(hospitalNo).find(listed => listed.reportNo === reportNo) ?? {};
    const kind = reportClass === '中草药' ? 'herbs' : (kinds[type] ?? 'laboratory');
    return {
      ...sentBy(keyOf(hospitalNo), kind, reportData(kind, 'short')),
      ...{ hospitalNo, reportNo, reportName, reportDateTime, pdfFileIsExist: type === '1' ? '1' : '0' },
      ...(type === '2' && images),
      ...(type === '5' && { reportClass, recipeType: reportClass === '中草药' ? '2' : '1' }),
      ...(type === '5' && guidedBy(kind === 'herbs' ? herbs : medicines)),
    };
  };

const picture: Operation = () => ({ reportValue: file('scan.jpg'), pdfFileIsExist: '0' });

export const reportAnswers: Answers = {
  endpoints: reportEndpoints,
  operations: {
    kQuerydocindexpageUrl: page,
    Getqueryvisitdocindexpage: page,
    kDoc_Getqueryvisitdocindexpage: page,
    kGetExamine_list: report('1'),
    kDoc_GetExamine_list: report('1'),
    kGetInspect_list: report('2'),
    kDoc_Getinspectdata_list: report('2'),
    kGetPathology_list: report('4'),
    kDoc_GetPathology_list: report('4'),
    kGetdrug_list: report('5'),
    kDoc_Getrecipedata_list: report('5'),
    kOutpatientMedical: report('6'),
    kGetMedical_list: () => hospitalMarkup,
    kDoc_GetMedical_list: () => hospitalMarkup,
    kReportstream: picture,
    kDocStreamOC: picture,
    kDoc_Getstream: picture,
    GetPatrecipeorderdetail: () => onlineOrder('short'),
    nrGetmedicalrecord: () => sentBy('internet', 'record', reportData('record', 'short')),
    updateQueryDetail: () => sentBy('', 'request', reportData('request', 'short')),
    kGetmedicalreport: ({ hospitalNo, patientId }, { members }) => ({
      hospitalNo,
      patientId,
      visitId: 'V-TJ-2026',
      reportNo: 'TJ2026',
      reportName: '年度健康体检',
      dataResource: '1',
      reportDateTime: '2026-06-12 16:20:00',
      docrowkeyList: (members.length ? [1, 2, 3] : []).map(number => ({ IMG_ROWKEY: `TJ2026-${number}` })),
    }),
    getphotographicfilm: () => ({ targetUrl: images.imageUrl }),
    pdfDownloadpdf: () => file('report.pdf'),
    pdfSendmail: () => true,
  },
};
