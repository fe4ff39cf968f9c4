import { rawDatePart } from '../../trelliskit/rules/dates';
import { onlineDiagnosisOf } from '../../trelliskit/rules/diagnosis';
import { fieldsOf, listParser, recordParser, textOf } from '../../trelliskit/rules/json';
import { visitTypeLabelOf } from '../../trelliskit/rules/visit';
import type { Service } from '../../trelliskit/service';
import { documentKindsOf, parseVisit, type VisitSummary } from '../../visits';
import { supportsPhysicalExams } from '../rules';
import { ONLINE_CONSULTATION_SOURCE } from './tabs';

/** A visit in the shape that is passed to forms and to the host. */
export interface SelectableRecord extends VisitSummary {
  /**
   * The record's source: "1" for a hospital visit, "2" for an online visit, "3" for a prescription or a visit that the
   * patient entered.
   */
  treatmentPlat: string;
  visiteTypeName: string;
  /** Short labels with the visit's document counts, such as "检验 2" (2 lab tests). */
  diagnosisArray: string[];
  selected?: boolean;
}

export const PHYSICAL_EXAM = '体检';

/**
 * Shows a toast and returns true if the record is a physical exam and the edition doesn't support physical exams. The
 * caller must then not open or select the record.
 */
export function warnIfExamUnsupported({ service, toast }: Service, isExam: boolean): boolean {
  const isUnsupported = isExam && !supportsPhysicalExams(service);
  if (isUnsupported) toast('暂时不支持查看体检报告', { position: 'bottom' });
  return isUnsupported;
}

const parseDocumentCounts = listParser(recordParser({ reportTypeName: textOf, reportCount: textOf }));

/** Returns one label for each document type in a visit, such as "检验 2" (2 lab tests). */
function documentCountLabelsOf(visit: VisitSummary): string[] {
  if (visit.icons)
    return documentKindsOf(visit).map(({ kind, label, count }) => {
      // Online visits count laboratory tests as "check" instead of "examine".
      const name = kind === 'check' ? '检验' : label;
      return `${name} ${count}`;
    });
  const { dataResoure, listReport } = fieldsOf(visit);
  // `dataResoure` is "2" for a visit that the patient entered. Such a visit has its document counts in `listReport`.
  if (textOf(dataResoure) !== '2') return [];
  return parseDocumentCounts(listReport).map(
    ({ reportTypeName, reportCount }) => `${reportTypeName} ${reportCount}`,
  );
}

/** Converts a visit. `otherTypeLabel` is the label for an unknown visit type. */
export function toSelectableRecord(
  visit: VisitSummary,
  treatmentPlat: string,
  otherTypeLabel = textOf(fieldsOf(visit).visiteTypeName),
): SelectableRecord {
  const { visitType, startDateTime, endDateTime } = visit;
  return {
    ...visit,
    startDateTime: rawDatePart(startDateTime),
    endDateTime: rawDatePart(endDateTime),
    treatmentPlat,
    visiteTypeName: visitTypeLabelOf(visitType, otherTypeLabel),
    diagnosisArray: documentCountLabelsOf(visit),
  };
}

const parseOnlineVisitFields = recordParser({
  deptName: textOf,
  onlineVisitId: textOf,
  furthConsultOrderId: textOf,
  clinicTime: textOf,
  hospitalName: textOf,
  hospitalNo: textOf,
  medicaNo: textOf,
  recipeNo: textOf,
  checkNo: textOf,
});

/**
 * The fields of a hospital visit that an online visit lacks. They get default values, because the platform and the host
 * expect them.
 */
const defaultVisitFields = {
  dataResoure: '',
  doctorId: '',
  eduationTitle: '',
  nextOfKen: '',
  nextOfKenPhone: '',
  relationship: '',
  visitDeptCode: '',
  isEvaluate: 0,
  reportCount: 0,
};

/** Converts an online visit to the same shape as other visits. */
export function parseOnlineVisit(raw: unknown): SelectableRecord {
  const visit = parseOnlineVisitFields(raw);
  const { deptName, onlineVisitId, furthConsultOrderId, clinicTime, hospitalName, hospitalNo } = visit;
  const diagnosis = onlineDiagnosisOf(fieldsOf(raw).diagnosis);
  const documentCounts = [
    ['medical_record', visit.medicaNo],
    ['recipe', visit.recipeNo],
    ['check', visit.checkNo],
  ];
  const icons = documentCounts
    .filter(([, count]) => count && count !== '0')
    .map(nameAndCount => nameAndCount.join(':'))
    .join(',');
  const visitFields = {
    ...defaultVisitFields,
    diagnosis,
    disease: diagnosis,
    mainDiagnosis: diagnosis,
    visitDept: deptName,
    visitId: onlineVisitId,
    visitRecordId: furthConsultOrderId,
    furthConsultOrderId,
    startDateTime: clinicTime,
    endDateTime: clinicTime,
    hospitalName,
    hospitalNo,
    icons,
  };
  return toSelectableRecord(parseVisit(visitFields), ONLINE_CONSULTATION_SOURCE);
}

/** Returns whether an online visit produced no medical record, prescription or test. */
export function isEmptyVisit(raw: unknown): boolean {
  const { medicaNo, recipeNo, checkNo } = fieldsOf(raw);
  return [medicaNo, recipeNo, checkNo].every(count => textOf(count) === '0');
}
