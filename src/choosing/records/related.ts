import type { MedicalRecordSelection } from '../../trelliskit/host';
import { type Fields, given, textOf } from '../../trelliskit/rules/json';

/** A chosen visit or report as the form shows it, and as the order wants it. */
export interface RelatedRecord {
  isVisit: boolean;
  time: string;
  type: string;
  dept: string;
  diagnosis: string;
  labels: string[];
  sent: Fields;
}

const visitOf = (visit: Fields): Fields => ({
  ...given({
    deptCode: visit.visitDeptCode,
    hospitalNo: visit.hospitalNo,
    patientId: visit.patientId,
    visitType: visit.visitType,
  }),
  visitTypeName: textOf(visit.visiteTypeName),
  deptName: visit.visitDept,
  diagnosis: visit.diagnosis,
  visitId: visit.visitId,
  visitTime: visit.startDateTime,
  treatmentPlat: visit.treatmentPlat,
  dataResource: visit.dataResoure,
  ...given({ attachConsultOrderId: visit.furthConsultOrderId }),
});

const reportFields = [
  'dataResource',
  'docRowkey',
  'existFlag',
  'fileType',
  'hospitalNo',
  'imageAccNo',
  'imageFileIsExist',
  'partFirstClassCode',
  'patientId',
  'reportClass',
  'reportDateTime',
  'reportName',
  'reportNo',
  'reportType',
  'resourceFlag',
  'visitDateTime',
  'visitId',
];

const platforms: Record<string, string> = { '1': '1', '2': '3' };

const reportOf = (report: Fields): Fields => ({
  ...Object.fromEntries(reportFields.map(field => [field, report[field]])),
  deptCode: '',
  deptName: '',
  diagnosis: '',
  visitTime: report.visitDateTime,
  visitType: '',
  visitTypeName: '',
  treatmentPlat: report.treatmentPlat || platforms[textOf(report.dataResource)],
});

/** What the patient has chosen among earlier records. */
export const relatedRecords = (selection: MedicalRecordSelection): RelatedRecord[] =>
  selection.map(({ type, appName, visitDic }) => {
    const record = visitDic as Fields;
    const isVisit = type === 'visiteRecord';
    return {
      isVisit,
      time: textOf(isVisit ? record.startDateTime : record.visitDateTime),
      type: textOf(isVisit ? record.visiteTypeName : record.reportClass),
      dept: isVisit ? textOf(record.visitDept) : '',
      diagnosis: textOf(isVisit ? record.diagnosis : record.reportName),
      labels: isVisit && Array.isArray(record.diagnosisArray) ? record.diagnosisArray.map(textOf) : [],
      sent: { appCode: appName, ...(isVisit ? visitOf(record) : reportOf(record)) },
    };
  });

/** All diagnoses once, joined by commas; one that another contains is left out. */
export const joinedDiagnosis = (records: readonly RelatedRecord[]): string =>
  records.reduce(
    (joined, { diagnosis }) =>
      !diagnosis || joined.includes(diagnosis) ? joined : joined ? `${joined},${diagnosis}` : diagnosis,
    '',
  );
