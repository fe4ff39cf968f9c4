import { dayAsSent } from '../../trelliskit/rules/dates';
import { diagnosisOf } from '../../trelliskit/rules/diagnosis';
import { eachOf, fieldsOf, recordOf, textOf } from '../../trelliskit/rules/json';
import { typeOfVisit } from '../../trelliskit/rules/visit';
import type { Service } from '../../trelliskit/service';
import { documentKinds, readVisit, type VisitSummary } from '../../visits';
import { takesExams } from '../rules';
import { INTERNET } from './tabs';

/** A visit as the form and the host take it over. */
export interface RecordChoice extends VisitSummary {
  /** "1" of a hospital, "2" of the internet hospital, "3" written down by the patient. */
  treatmentPlat: string;
  visiteTypeName: string;
  /** Short labels of its documents, as "检验 2". */
  diagnosisArray: string[];
  selected?: boolean;
}

export const EXAM = '体检';

/** Says that reports of physical exams can't be looked at or chosen here. */
export function refusesExam({ service, toast }: Service, isExam: boolean): boolean {
  const refuses = isExam && !takesExams(service);
  if (refuses) toast('暂时不支持查看体检报告', { place: 'bottom' });
  return refuses;
}

const readCounts = eachOf(recordOf({ reportTypeName: textOf, reportCount: textOf }));

/** Older platforms tell the documents in another way. */
function labelsOf(visit: VisitSummary): string[] {
  if (visit.icons) return documentKinds(visit).map(({ label, count }) => `${label} ${count}`);
  const { dataResoure, listReport } = fieldsOf(visit);
  if (textOf(dataResoure) !== '2') return [];
  return readCounts(listReport).map(({ reportTypeName, reportCount }) => `${reportTypeName} ${reportCount}`);
}

export function choiceOf(visit: VisitSummary, treatmentPlat: string): RecordChoice {
  const { visitType, startDateTime, endDateTime } = visit;
  return {
    ...visit,
    startDateTime: dayAsSent(startDateTime),
    endDateTime: dayAsSent(endDateTime),
    treatmentPlat,
    visiteTypeName: typeOfVisit(visitType, textOf(fieldsOf(visit).visiteTypeName)),
    diagnosisArray: labelsOf(visit),
  };
}

const readInternetVisit = recordOf({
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

/** A visit to the internet hospital, in the shape of the others. */
export function internetChoice(sent: unknown): RecordChoice {
  const visit = readInternetVisit(sent);
  const { deptName, onlineVisitId, furthConsultOrderId, clinicTime, hospitalName, hospitalNo } = visit;
  const diagnosis = diagnosisOf(fieldsOf(sent).diagnosis);
  const counts = [
    ['medical_record', visit.medicaNo],
    ['recipe', visit.recipeNo],
    ['examine', visit.checkNo],
  ];
  const icons = counts
    .filter(([, count]) => count && count !== '0')
    .map(item => item.join(':'))
    .join(',');
  const fields = {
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
  return choiceOf(readVisit(fields), INTERNET);
}

/** Nothing has come of the visit that could be looked at. */
export function isEmptyVisit(sent: unknown): boolean {
  const { medicaNo, recipeNo, checkNo } = fieldsOf(sent);
  return [medicaNo, recipeNo, checkNo].every(count => textOf(count) === '0');
}
