import { documentsOf, readMember } from '../../patients';
import { fieldsOf, listOf, readJson, recordOf, textOf } from '../../trelliskit/rules/json';
import { maskedNumber } from '../../trelliskit/rules/text';
import { pageOf } from '../../trelliskit/screens/load';
import type { Service } from '../../trelliskit/service';

/** Whose costs are shown. */
export const readPerson = recordOf({
  pid: textOf,
  name: textOf,
  /** The ID number. */
  patientSn: textOf,
  /** Not every host tells it. */
  bindCardCount: (sent: unknown) => (sent === undefined || sent === null ? undefined : textOf(sent)),
});
export type Person = ReturnType<typeof readPerson>;

/** Only who has a card can have costs. */
export const hasNoCard = ({ bindCardCount }: Person) =>
  bindCardCount !== undefined && Number(bindCardCount) === 0;

/** The person and kind of visits that a list shows. */
export type CostQueryContext = Person & { visitType: string };

/** A page of costs. One that has left out its list isn't empty: the hospital's system has failed. */
export const costsOf =
  <R>(readRow: (sent: unknown) => R) =>
  (sent: unknown) => {
    if (fieldsOf(sent).list === undefined) throw new Error('no list');
    return pageOf(readRow)(sent);
  };

/** One visit with its total. */
export const readCharge = recordOf({
  visitDate: textOf,
  visitType: textOf,
  visitTypeName: textOf,
  totalCosts: textOf,
  hospitalName: textOf,
  visitDept: textOf,
  patientId: textOf,
  visitId: textOf,
});
export type ClinicCharge = ReturnType<typeof readCharge>;

/** A settled or summed-up line; the two kinds have amount and quantity in fields of their own. */
export const readLine = recordOf({
  visitSettleDate: textOf,
  costs: textOf,
  totalCostst: textOf,
  amount: textOf,
  totalAmount: textOf,
  itemName: textOf,
  itemSpec: textOf,
  classOnRcpt: textOf,
  price: textOf,
  units: textOf,
  specialClass: textOf,
  medicalInsuranceCode: textOf,
});
export type ChargeLine = ReturnType<typeof readLine>;

export const readReceipt = recordOf({
  rcptNo: textOf,
  totalCosts: textOf,
  visitSettleDate: textOf,
  visitId: textOf,
  visitDate: textOf,
});
export type ChargeReceipt = ReturnType<typeof readReceipt>;

/** A visit, whose it is, and the hospital that was asked: what belongs together from the list to the last line. */
export interface CostHandOver {
  dataTitle: CostQueryContext;
  rowData: ClinicCharge;
  hospitalNo: string;
}

export interface ReceiptHandOver extends CostHandOver {
  receipt: ChargeReceipt;
}

/** The hospital whose costs are asked for: the edition's first, where the host names several. */
export const queriedHospital = ({ launch, launchText }: Service): string =>
  textOf(fieldsOf(listOf(readJson(launch.hospitalArr))[0]).hospitalNo) || launchText('hospitalNo');

/** The account's default member, where it has a card, else whom the host has chosen. */
export function firstPerson({ launch }: Service): Person {
  const preferred = fieldsOf(readJson(launch.defaultPatient));
  const { pid, name, patientSn, bindCardCount } = textOf(preferred.bindCardFlag) === '1' ? preferred : launch;
  return readPerson({ pid, name, patientSn, bindCardCount });
}

export const numberText = ({ patientSn }: Person) => maskedNumber(patientSn) || '缺少身份证号，请绑卡';

/** The certificate that the number is of, by the name that the list of members has for it. */
export const certificateOf = (person: Person) =>
  documentsOf(readMember(person))
    .find(({ idNo }) => idNo === person.patientSn)
    ?.idTypeName?.trim() ?? '证件';
