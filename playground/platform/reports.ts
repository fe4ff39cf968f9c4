import { reportEndpoints } from '../../src/reports/endpoints';
import type { ReportKind } from '../../src/reports/pages/page/page';
import { textsOf } from '../../src/trelliskit/rules/json';
import { HospitalNo } from '../../src/trelliskit/service/editions';
import { hospitalMarkup } from '../reports/markup';
import { onlineOrder } from '../reports/orders';
import { reportData } from '../reports/reportData';
import { selectSentFields } from '../reports/sentFields';
import { readBase64File } from './file';
import type { OperationHandler, PlatformHandlers } from './handlers';
import { herbs, medicines } from './medicines';
import { refuse } from './refuse';
import { reportsOf } from './reportList';
import { findPicture } from './uploads';

/**
 * Returns a page of the report list. A request without a hospital number gets the reports of the app's own hospital.
 */
const listReports: OperationHandler = (
  { app, hospitalNo, pageNum, pageSize, reportType, ...fields },
  { members },
) => {
  const allReports = members.length ? reportsOf(hospitalNo ?? String(app).split('_')[0]) : [];
  const types = reportType ? [reportType] : textsOf(fields.reportTypes);
  const matchingReports = types.length
    ? allReports.filter(report => types.includes(String(report.reportType)))
    : allReports;
  const pageNumber = Math.max(1, Number(pageNum));
  const end = pageNumber * Number(pageSize);
  return {
    total: matchingReports.length,
    nextPage: pageNumber + 1,
    hasNextPage: end < matchingReports.length,
    list: matchingReports.slice(end - Number(pageSize), end),
  };
};

const imageFields = { imageType: '1', imageUrl: 'https://example.com/images' };

/**
 * Returns the medication guide fields of a prescription response. `specialDrugs` lists the medicines that have a guide.
 */
const guideFieldsOf = (specialDrugs: readonly object[]) => ({
  specialDrugCount: specialDrugs.length,
  specialDrugs,
  decocting: '1',
});

const kindsByType: Record<string, ReportKind> = {
  '1': 'laboratory',
  '2': 'ultrasound',
  '4': 'pathology',
  '5': 'prescription',
  '6': 'record',
};

const hospitalKeyOf = (hospitalNo: unknown) =>
  Object.entries(HospitalNo).find(([, number]) => number === hospitalNo)?.[0] ?? '';

/**
 * Builds a handler that returns the details of one report. The report's name and date are copied from its entry in the
 * report list.
 */
const reportHandler =
  (type: string): OperationHandler =>
  ({ hospitalNo, reportNo }) => {
    if (reportNo === 'FAILS') return refuse('检验系统正在升级，请稍后再试', '702');
    if (reportNo === 'PAPER') return refuse('', '47');
    const { reportName, reportClass, reportDateTime } =
      reportsOf(hospitalNo).find(entry => entry.reportNo === reportNo) ?? {};
    const kind = reportClass === '中草药' ? 'herbs' : (kindsByType[type] ?? 'laboratory');
    return {
      ...selectSentFields(hospitalKeyOf(hospitalNo), kind, reportData(kind, 'short')),
      ...{ hospitalNo, reportNo, reportName, reportDateTime, pdfFileIsExist: type === '1' ? '1' : '0' },
      ...(type === '2' && imageFields),
      ...(type === '5' && { reportClass, recipeType: reportClass === '中草药' ? '2' : '1' }),
      ...(type === '5' && guideFieldsOf(kind === 'herbs' ? herbs : medicines)),
    };
  };

const getScannedReport: OperationHandler = ({ docrowkey }, account) => ({
  reportValue: findPicture(account, docrowkey) ?? readBase64File('scan.jpg'),
  pdfFileIsExist: '0',
});

export const reportHandlers: PlatformHandlers = {
  endpoints: reportEndpoints,
  operations: {
    kQuerydocindexpageUrl: listReports,
    Getqueryvisitdocindexpage: listReports,
    kDoc_Getqueryvisitdocindexpage: listReports,
    kGetExamine_list: reportHandler('1'),
    kDoc_GetExamine_list: reportHandler('1'),
    kGetInspect_list: reportHandler('2'),
    kDoc_Getinspectdata_list: reportHandler('2'),
    kGetPathology_list: reportHandler('4'),
    kDoc_GetPathology_list: reportHandler('4'),
    kGetdrug_list: reportHandler('5'),
    kDoc_Getrecipedata_list: reportHandler('5'),
    kOutpatientMedical: reportHandler('6'),
    kGetMedical_list: () => hospitalMarkup,
    kDoc_GetMedical_list: () => hospitalMarkup,
    kReportstream: getScannedReport,
    kDocStreamOC: getScannedReport,
    kDoc_Getstream: getScannedReport,
    GetPatrecipeorderdetail: () => onlineOrder('short'),
    nrGetmedicalrecord: () => selectSentFields('internet', 'record', reportData('record', 'short')),
    updateQueryDetail: () => selectSentFields('', 'request', reportData('request', 'short')),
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
    getphotographicfilm: () => ({ targetUrl: imageFields.imageUrl }),
    pdfDownloadpdf: () => readBase64File('report.pdf'),
    pdfSendmail: () => true,
  },
};
