import {
  fieldsOf,
  listOf,
  optionalTextOf,
  parseJson,
  recordParser,
  textOf,
} from '../../trelliskit/rules/json';
import { mask } from '../../trelliskit/rules/text';
import { pageParser } from '../../trelliskit/screens/load';
import type { Service } from '../../trelliskit/service';

export const parsePerson = recordParser({
  pid: textOf,
  name: textOf,
  /** The patient's identity document number. */
  patientSn: textOf,
  /** The number of linked hospital cards. Some hosts don't provide it. */
  bindCardCount: optionalTextOf,
});
export type Person = ReturnType<typeof parsePerson>;

/** Returns whether the patient is known to have no hospital card, and therefore no costs. */
export const hasNoCard = ({ bindCardCount }: Person) =>
  bindCardCount !== undefined && Number(bindCardCount) === 0;

/** Identifies a cost list by its patient and its visit type. */
export type CostQuery = Person & { visitType: string };

/**
 * Returns a parser for a page of costs. Response data without `list` means that the hospital's system failed, so the
 * parser throws.
 */
export const costPageParser =
  <R>(parseRow: (raw: unknown) => R) =>
  (raw: unknown) => {
    if (fieldsOf(raw).list === undefined) throw new Error('no list');
    return pageParser(parseRow)(raw);
  };

export const parseVisitCost = recordParser({
  visitDate: textOf,
  visitType: textOf,
  visitTypeName: textOf,
  totalCosts: textOf,
  hospitalName: textOf,
  visitDept: textOf,
  patientId: textOf,
  visitId: textOf,
});
export type VisitCost = ReturnType<typeof parseVisitCost>;

/** Parses a line item or a summary line of a bill. `costOf` and `quantityOf` return its cost and quantity. */
export const parseCharge = recordParser({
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
export type Charge = ReturnType<typeof parseCharge>;

// A line item that has a `visitSettleDate` holds its cost in `costs` and its quantity in `amount`. Any other line uses
// `totalCostst` (the platform's spelling) and `totalAmount`.
export const costOf = (charge: Charge) => (charge.visitSettleDate ? charge.costs : charge.totalCostst);
export const quantityOf = (charge: Charge) => (charge.visitSettleDate ? charge.amount : charge.totalAmount);

export const parseReceipt = recordParser({
  rcptNo: textOf,
  totalCosts: textOf,
  visitSettleDate: optionalTextOf,
  visitId: optionalTextOf,
  visitDate: optionalTextOf,
});
export type ChargeReceipt = ReturnType<typeof parseReceipt>;

/** The patient, visit and hospital that are passed from the cost list to all of its detail screens. */
export interface CostDetailParams {
  dataTitle: CostQuery;
  rowData: VisitCost;
  hospitalNo: string;
}

export interface ReceiptDetailParams extends CostDetailParams {
  receipt: ChargeReceipt;
}

/**
 * Returns the number of the hospital to query. Uses the first hospital in the launch parameter `hospitalArr`, and falls
 * back to the launch parameter `hospitalNo`.
 */
export function hospitalNoOf({ launch, launchText }: Service): string {
  const [firstHospital] = listOf(parseJson(launch.hospitalArr));
  return textOf(fieldsOf(firstHospital).hospitalNo) || launchText('hospitalNo');
}

/**
 * Returns the patient whose costs are shown first. Uses the launch parameter `defaultPatient` if that patient has a
 * card. Otherwise uses the separate launch parameters (`pid`, `name` and so on).
 */
export function getInitialPerson({ launch }: Service): Person {
  const defaultPatient = fieldsOf(parseJson(launch.defaultPatient));
  const { pid, name, patientSn, bindCardCount } =
    textOf(defaultPatient.bindCardFlag) === '1' ? defaultPatient : launch;
  return parsePerson({ pid, name, patientSn, bindCardCount });
}

export const maskedIdNumberOf = ({ patientSn }: Person) => mask(patientSn, 6, 8, 4) || '缺少身份证号，请绑卡';
