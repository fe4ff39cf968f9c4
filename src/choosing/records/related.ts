import type { MedicalRecordSelection } from '../../trelliskit/host';
import { type Fields, textOf, withoutEmptyFields } from '../../trelliskit/rules/json';

/**
 * A selected visit or report: the fields that the form displays, plus the data sent with the order (`requestFields`).
 */
export interface RelatedRecord {
  isVisit: boolean;
  time: string;
  typeName: string;
  deptName: string;
  diagnosisOrReportName: string;
  documentCountLabels: string[];
  requestFields: Fields;
}

const visitRequestFieldsOf = (visit: Fields): Fields => ({
  ...withoutEmptyFields({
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
  ...withoutEmptyFields({ attachConsultOrderId: visit.furthConsultOrderId }),
});

const reportFieldNames = [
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

const treatmentPlatByDataResource: Record<string, string> = { '1': '1', '2': '3' };

const reportRequestFieldsOf = (report: Fields): Fields => ({
  ...Object.fromEntries(reportFieldNames.map(field => [field, report[field]])),
  deptCode: '',
  deptName: '',
  diagnosis: '',
  visitTime: report.visitDateTime,
  visitType: '',
  visitTypeName: '',
  treatmentPlat: report.treatmentPlat || treatmentPlatByDataResource[textOf(report.dataResource)],
});

/** Converts the visits and reports that the patient selected into the records that a form displays and submits. */
export const toRelatedRecords = (selection: MedicalRecordSelection): RelatedRecord[] =>
  selection.map(({ type, appName, visitDic }) => {
    const record = visitDic as Fields;
    const isVisit = type === 'visiteRecord';
    return {
      isVisit,
      time: textOf(isVisit ? record.startDateTime : record.visitDateTime),
      typeName: textOf(isVisit ? record.visiteTypeName : record.reportClass),
      deptName: isVisit ? textOf(record.visitDept) : '',
      diagnosisOrReportName: textOf(isVisit ? record.diagnosis : record.reportName),
      documentCountLabels:
        isVisit && Array.isArray(record.diagnosisArray) ? record.diagnosisArray.map(textOf) : [],
      requestFields: {
        appCode: appName,
        ...(isVisit ? visitRequestFieldsOf(record) : reportRequestFieldsOf(record)),
      },
    };
  });

/** Joins the records' diagnoses and report names with commas. Skips a text that an earlier one already contains. */
export function joinDiagnosesAndReportNames(records: readonly RelatedRecord[]): string {
  let joinedDiagnoses = '';
  for (const { diagnosisOrReportName } of records) {
    if (!diagnosisOrReportName || joinedDiagnoses.includes(diagnosisOrReportName)) continue;
    joinedDiagnoses = joinedDiagnoses ? `${joinedDiagnoses},${diagnosisOrReportName}` : diagnosisOrReportName;
  }
  return joinedDiagnoses;
}
