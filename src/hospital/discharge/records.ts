import { dayIn } from '../../trelliskit/rules/dates';
import { eachOf, fieldsOf, isCode, readJson, recordOf, textOf } from '../../trelliskit/rules/json';
import type { LaunchRecord } from '../../trelliskit/service';

/** A stay in hospital that has ended. */
export const readStay = recordOf({
  startDateTime: textOf,
  endDateTime: textOf,
  visitDept: textOf,
  hospitalName: textOf,
  hospitalNo: textOf,
  patientId: textOf,
  visitId: textOf,
  /** "1": there is a colour PDF of it. */
  pdfFileIsExist: textOf,
});
export type DischargeStay = ReturnType<typeof readStay>;

/** A stay that the host has opened from a list of its own; no fields elsewhere. */
export const handedStay = ({ isFromNativeList, itemDic }: LaunchRecord) =>
  isCode(isFromNativeList, '1') ? fieldsOf(readJson(itemDic)) : {};

/** A medicine that the patient has taken home. */
const readDrug = recordOf({
  drugName: textOf,
  drugSpec: textOf,
  usageQuantity: textOf,
  /** When to take it. */
  pharmacyWayName: textOf,
  duration: textOf,
  tips: textOf,
  drugCode: textOf,
  outpatientFlag: textOf,
  /** Digits of what the hospital hides. */
  shieldfalg: textOf,
});
export type DischargeDrug = ReturnType<typeof readDrug>;
export const readDrugs = eachOf(readDrug);

export const placeOf = ({ visitDept, hospitalName }: DischargeStay) =>
  [visitDept, hospitalName].filter(Boolean).join('/ ');

export const periodOf = ({ startDateTime, endDateTime }: DischargeStay, between: string) =>
  [startDateTime, endDateTime].map(dayIn).filter(Boolean).join(between);
