import { datePart } from '../../trelliskit/rules/dates';
import {
  fieldsOf,
  listParser,
  matchesCode,
  parseJson,
  recordParser,
  textOf,
} from '../../trelliskit/rules/json';
import type { LaunchParameters } from '../../trelliskit/service';

export const parseStay = recordParser({
  startDateTime: textOf,
  endDateTime: textOf,
  visitDept: textOf,
  hospitalName: textOf,
  hospitalNo: textOf,
  patientId: textOf,
  visitId: textOf,
  /** "1" if a colour PDF report of the hospital stay can be downloaded. */
  pdfFileIsExist: textOf,
});
export type DischargeStay = ReturnType<typeof parseStay>;

/**
 * Returns the fields of the hospital stay that the user picked in the host's native list. Returns `{}` if the service
 * wasn't launched from that list.
 */
export const launchStayOf = ({ isFromNativeList, itemDic }: LaunchParameters) =>
  matchesCode(isFromNativeList, '1') ? fieldsOf(parseJson(itemDic)) : {};

/** Parses a discharge medicine (a medicine that the patient took home). */
const parseDrug = recordParser({
  drugName: textOf,
  drugSpec: textOf,
  usageQuantity: textOf,
  /** When to take the medicine, such as 饭后 (after meals). */
  pharmacyWayName: textOf,
  duration: textOf,
  tips: textOf,
  drugCode: textOf,
  outpatientFlag: textOf,
  /**
   * The details of the medicine that the hospital hides, one digit for each detail. For example, "12" hides the dosage
   * (1) and the medication time (2).
   */
  shieldfalg: textOf,
});
export type DischargeDrug = ReturnType<typeof parseDrug>;
export const parseDrugs = listParser(parseDrug);

export const departmentText = ({ visitDept, hospitalName }: DischargeStay) =>
  [visitDept, hospitalName].filter(Boolean).join('/ ');

export const stayDatesText = ({ startDateTime, endDateTime }: DischargeStay, separator: string) =>
  [startDateTime, endDateTime].map(datePart).filter(Boolean).join(separator);
