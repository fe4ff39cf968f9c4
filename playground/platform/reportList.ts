import type { ReportRecord } from '../../src/reports/viewer/record';

const hospitalSource = { treatmentPlat: '1', dataResource: '1', existFlag: '0' };
const internetSource = { treatmentPlat: '2', dataResource: '1', existFlag: '0' };
const uploadedSource = { treatmentPlat: '3', dataResource: '2', existFlag: '1' };

const firstReports: readonly ReportRecord[] = [
  { ...hospitalSource, reportType: '1', reportName: '血常规+C反应蛋白', pdfFileIsExist: '1' },
  {
    ...hospitalSource,
    reportType: '2',
    reportName: '上腹部彩色多普勒超声',
    isEvaluate: '1',
    imageFileIsExist: '1',
  },
  { ...hospitalSource, reportType: '4', reportName: '胃窦黏膜活检', imageFileIsExist: '0' },
  { ...hospitalSource, reportType: '5', reportName: '门诊处方', reportClass: '西药' },
  { ...hospitalSource, reportType: '6', reportName: '门诊病历', existFlag: '2' },
  { ...hospitalSource, reportType: '2', reportName: '十二导联心电图', existFlag: '1' },
  { ...hospitalSource, reportType: '1', reportName: '幽门螺杆菌抗体', reportNo: 'FAILS' },
  { ...hospitalSource, reportType: '1', reportName: '乙肝五项', reportNo: 'PAPER' },
  { ...internetSource, reportType: '5', reportName: '互联网处方', docId: 'RO-20418' },
  { ...internetSource, reportType: '6', reportName: '互联网病历', docId: 'MR-20418' },
  { ...internetSource, reportType: '1', reportName: '互联网检验申请', docId: 'AO-1-20419' },
  { ...internetSource, reportType: '2', reportName: '互联网检查申请', docId: 'AO-2-20420' },
  { ...uploadedSource, reportType: '1', reportName: '外院血糖化验单' },
  { ...uploadedSource, reportType: '2', reportName: '外院胸片', auditStatus: '3' },
  { ...hospitalSource, reportType: '5', reportName: '中药处方', reportClass: '中草药' },
  { ...hospitalSource, reportType: '7', reportName: '年度健康体检', existFlag: '1', resourceFlag: '1' },
  { ...hospitalSource, reportType: '0', reportName: '入院须知' },
  { ...hospitalSource, reportType: '6', reportName: '出院小结' },
];

const laboratoryReportNames = ['血常规', '肝功能', '肾功能', '血脂四项', '甲状腺功能', '尿常规'];

/**
 * Returns the date that is the given number of days before 2026-12-20, the date of the latest sample report. The format
 * is YYYY-MM-DD.
 */
export const dateBefore = (days: number) =>
  new Date(Date.UTC(2026, 11, 20) - days * 86400000).toISOString().slice(0, 10);

/** Returns the 45 sample reports of one patient at a hospital. */
export const reportsOf = (hospitalNo: unknown): ReportRecord[] =>
  Array.from({ length: 45 }, (_, index) => {
    const reportNo = `2026${String(45 - index).padStart(4, '0')}`;
    const day = dateBefore(index * 9);
    return {
      reportNo,
      ...(firstReports[index] ?? {
        ...hospitalSource,
        reportType: '1',
        reportName: laboratoryReportNames[index % laboratoryReportNames.length],
      }),
      hospitalNo: String(hospitalNo),
      patientId: '00328817',
      visitId: `V${day}`,
      visitDateTime: `${day} 09:12:30`,
      reportDateTime: `${day} 10:52:06`,
    };
  });

/**
 * Returns the launch parameters for the report viewer. They contain the first page of the report list and the query
 * that loads further pages.
 */
export function reportLaunch(hospitalNo: string): Record<string, unknown> {
  const records = reportsOf(hospitalNo);
  return {
    sickModelArray: JSON.stringify(records.slice(0, 20)),
    currentIndex: '0',
    dataCount: String(records.length),
    ParmasDic: JSON.stringify({ pageNum: '1', pageSize: '20', hospitalNo, patientId: '00328817' }),
  };
}
