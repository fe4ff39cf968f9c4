import type { Bill } from '../../trelliskit/payment/bill';
import type { PaymentAdapter } from '../../trelliskit/payment/usePayment';
import { type Result, success } from '../../trelliskit/request';
import { diagnosisOf } from '../../trelliskit/rules/diagnosis';
import {
  type Fields,
  fieldsOf,
  listParser,
  matchesCode,
  parseJson,
  recordParser,
  textOf,
} from '../../trelliskit/rules/json';
import { parseMedicines } from '../../trelliskit/rules/medicine';
import { amountOf, sumAmounts } from '../../trelliskit/rules/money';
import { isOutcomeUnknown, UNREADABLE_RESPONSE } from '../../trelliskit/rules/result';
import type { Service } from '../../trelliskit/service';
import { defineModel } from '../../trelliskit/service/model';
import type { TagColor } from '../../trelliskit/views';
import { orderOperations } from '../operations';
import { parseGuidance } from '../parts';

export const PrescriptionOrderStatus = {
  /** The patient still has to choose delivery or pick-up. */
  Open: '10',
  Reopened: '-500',
  Unpaid: '20',
  PayAtHospital: '25',
  Paid: '30',
  Ready: '40',
  Done: '200',
  Cancelled: '-510',
} as const;

/** The `getDrugWay` codes for pick-up and delivery. */
export const PICK_UP = '1' as const;
export const DELIVERY = '2' as const;
export const deliveryMethodNames = { [PICK_UP]: '到店自取', [DELIVERY]: '快递到家' } as const;
export type DeliveryMethod = keyof typeof deliveryMethodNames;

/** The `costType` of an order that is paid at the hospital instead of in the app. */
export const OFFLINE_PAYMENT = '1';

const isOneOf =
  (...codes: readonly string[]) =>
  (status: string) =>
    codes.includes(status);
const { Open, Reopened, Unpaid, PayAtHospital, Paid, Ready, Done, Cancelled } = PrescriptionOrderStatus;
export const needsDeliveryChoice = isOneOf(Open, Reopened);
export const isAwaitingPayment = isOneOf(Open, Reopened, Unpaid);
export const isPaid = isOneOf(Paid, Ready, Done);

const statusColors: Record<string, TagColor> = {
  [Open]: 'red',
  [Reopened]: 'red',
  [Unpaid]: 'red',
  [PayAtHospital]: 'blue',
  [Paid]: 'orange',
  [Ready]: 'blue',
  [Done]: 'red',
};
/** The `statusOther` of a finished order that was paid at the hospital. */
export const PAID_AT_HOSPITAL = '2';
/** The `statusOther` of an order that was cancelled because it wasn't paid in time. */
export const NOT_PAID_IN_TIME = '10';
export function statusColorOf({ status, statusOther }: { status: string; statusOther: string }): TagColor {
  if (status === Done && statusOther === PAID_AT_HOSPITAL) return 'grey';
  return statusColors[status] ?? 'grey';
}
export { Cancelled, Done, PayAtHospital, Unpaid };

const parseOrderFields = recordParser({
  recipeOrderId: textOf,
  drugstoreName: textOf,
  status: textOf,
  statusOther: textOf,
  statusDesc: textOf,
  remindTips: textOf,
  payTimeOut: textOf,
  costType: textOf,
  viewDrugDetailFlag: textOf,
  supportMail: (raw: unknown) => matchesCode(raw, '1'),
  supportSelf: (raw: unknown) => matchesCode(raw, '1'),
  getDrugWay: textOf,
  receiveAddressCache: (raw: unknown) =>
    recordParser({
      receiveAddressId: textOf,
      receiveName: textOf,
      cellPhone: textOf,
      address: textOf,
      villageDetailAddress: textOf,
    })(parseJson(raw)),
  deliveryCompanyNameCn: textOf,
  getDrugCode: textOf,
  getTime: textOf,
  recipeNo: textOf,
  recipeBillTime: textOf,
  doctorUserName: textOf,
  deptName: textOf,
  doctorCode: textOf,
  auditPharmacistName: textOf,
  recipeValidDay: textOf,
  recipeDetailVos: (raw: unknown) => parseMedicines(raw),
  specailSlowFlag: textOf,
  visitPatientName: textOf,
  visitSex: textOf,
  visitAge: textOf,
  visitTime: textOf,
  diagnosis: diagnosisOf,
  recipeAmount: amountOf,
  deliveryAmount: amountOf,
  payAmount: amountOf,
  syncRecipeFlag: textOf,
  patientId: textOf,
  guidanceInfos: parseGuidance,
});
export function parseOrder(raw: unknown) {
  const order = parseOrderFields(raw);
  // `originalPrescription` is the data for the "original prescription" screen. It keeps the amounts as the platform
  // sent them.
  const originalPrescription: Fields = { ...fieldsOf(raw), diagnosis: order.diagnosis };
  return { ...order, originalPrescription };
}
export type PrescriptionOrder = ReturnType<typeof parseOrder>;

export const parseDrugstores = listParser(
  recordParser({
    drugstoreId: textOf,
    drugstroeCode: textOf,
    drugstoreName: textOf,
    address: textOf,
    disdanceStr: textOf,
    disUnit: textOf,
  }),
);
export type Drugstore = ReturnType<typeof parseDrugstores>[number];

/** Returns the amount to pay if the patient picks up the medicines. */
export const pickUpCostOf = ({ payAmount, recipeAmount, deliveryAmount, getDrugWay }: PrescriptionOrder) =>
  // If the patient chose delivery earlier, `payAmount` may include the delivery fee, so use the medicine cost instead.
  deliveryAmount || getDrugWay === DELIVERY ? recipeAmount : (payAmount ?? recipeAmount);

/**
 * Returns a submitted order's total. A delivery's `payAmount` may lack the delivery fee, so it is used only if the
 * medicine cost or the fee is unknown.
 */
export function totalOf({ getDrugWay, recipeAmount, deliveryAmount, payAmount }: PrescriptionOrder) {
  if (getDrugWay !== DELIVERY) return payAmount ?? recipeAmount;
  return recipeAmount !== undefined && deliveryAmount !== undefined
    ? sumAmounts([recipeAmount, deliveryAmount])
    : payAmount;
}

/**
 * Returns a submitted order's delivery fee, or NaN if the fee is unknown. If the order has no `deliveryAmount`,
 * subtracts the medicine cost from the total.
 */
export function deliveryFeeOfOrder(order: PrescriptionOrder) {
  const { deliveryAmount, recipeAmount = NaN } = order;
  if (deliveryAmount !== undefined) return deliveryAmount;
  return Math.max(0, sumAmounts([totalOf(order), -recipeAmount]));
}

/** Returns the seconds left to pay. Defaults to just under half an hour if the order has no `payTimeOut`. */
export const secondsLeftOf = ({ payTimeOut }: Pick<PrescriptionOrder, 'payTimeOut'>) =>
  payTimeOut ? Math.trunc(Number(payTimeOut)) || 0 : 1799;

/** Returns whether the patient may see the medicines. Some hospitals show them only after payment. */
export const canSeeMedicines = ({ viewDrugDetailFlag, status }: PrescriptionOrder) =>
  viewDrugDetailFlag === '1' || isPaid(status);

interface StoredDeliveryFee {
  receiveAddressId: string;
  /** Absent if the platform has no fee for the address. */
  fee?: number;
}

/**
 * Stores, by order ID, the fee for the address that the order was submitted with. Some orders' details omit the fee.
 */
export const deliveryFeeStore = defineModel(
  { fees: {} as Readonly<Record<string, StoredDeliveryFee | undefined>> },
  (set, get) => ({
    set: (recipeOrderId: string, storedFee: StoredDeliveryFee) =>
      set({ fees: { ...get().fees, [recipeOrderId]: storedFee } }),
    get: (recipeOrderId: string) => get().fees[recipeOrderId],
  }),
);

export const loadDeliveryFee = ({ launch, call }: Service, recipeOrderId: string, receiveAddressId: string) =>
  call(
    orderOperations.Querydeliveryamount,
    { pUserId: launch.userId, recipeOrderId, receiveAddressId },
    { parse: amountOf },
  );

/**
 * Returns whether the order is a delivery whose fee is unknown. Some hospitals' backends omit the fee, and only some of
 * these include it in `payAmount`.
 */
const isDeliveryFeeMissing = ({
  status,
  getDrugWay,
  deliveryAmount,
  payAmount = 0,
  recipeAmount = 0,
}: PrescriptionOrder) =>
  getDrugWay === DELIVERY &&
  !needsDeliveryChoice(status) &&
  deliveryAmount === undefined &&
  payAmount <= recipeAmount;

/** Returns the delivery fee of an order whose details omit it. The result has no data if the platform has no fee. */
async function loadMissingFee(
  service: Service,
  order: PrescriptionOrder,
): Promise<Result<number | undefined>> {
  const { recipeOrderId, status, receiveAddressCache } = order;
  const { receiveAddressId } = receiveAddressCache;
  const storedFee = deliveryFeeStore.actionsFor(service).get(recipeOrderId);
  // The details may omit the address too. If they have another address, the order was submitted again elsewhere.
  const isFeeCurrent = !receiveAddressId || receiveAddressId === storedFee?.receiveAddressId;
  if (storedFee && isFeeCurrent) return success(storedFee.fee);
  if (status !== Unpaid || !receiveAddressId) return success();
  const result = await loadDeliveryFee(service, recipeOrderId, receiveAddressId);
  if (result.ok)
    deliveryFeeStore.actionsFor(service).set(recipeOrderId, { receiveAddressId, fee: result.data });
  return result;
}

async function loadOrder(service: Service, recipeOrderId: string): Promise<Result<PrescriptionOrder>> {
  const fields = { pUserId: service.launch.userId, recipeOrderId };
  const parse = (raw: unknown) => ({ ...parseOrder(raw), recipeOrderId });
  const result = await service.call(orderOperations.GetPatrecipeorderdetail, fields, { parse });
  // An empty record must not replace the order: without a status, a pending payment would seem to be settled.
  if (result.ok && !result.data?.status) return UNREADABLE_RESPONSE;
  if (!result.ok || !result.data || !isDeliveryFeeMissing(result.data)) return result;
  const { payAmount, recipeAmount } = result.data;
  const feeResult = await loadMissingFee(service, result.data);
  // If the request for the fee gets no response, the total is unknown: `payAmount` lacks the fee.
  const correctedAmounts = isOutcomeUnknown(feeResult)
    ? { payAmount: undefined }
    : { deliveryAmount: feeResult.ok ? feeResult.data : undefined, payAmount: recipeAmount ?? payAmount };
  return { ...result, data: { ...result.data, ...correctedAmounts } };
}

type BillableOrder = Pick<PrescriptionOrder, 'recipeOrderId' | 'status' | 'statusOther'>;
/**
 * Builds the bill for a row of the order list. The bill has no amount, because the list data lacks the delivery fee
 * that is needed to calculate the total.
 */
export const rowBillOf = (order: BillableOrder & Partial<Pick<PrescriptionOrder, 'payTimeOut'>>): Bill => ({
  kind: 'prescription',
  orderId: order.recipeOrderId,
  state: billStateOf(order),
});
export const billOf = (order: PrescriptionOrder): Bill => ({ ...rowBillOf(order), amount: totalOf(order) });
function billStateOf({
  status,
  statusOther,
  payTimeOut = '',
}: Parameters<typeof rowBillOf>[0]): Bill['state'] {
  if (status === Unpaid) return secondsLeftOf({ payTimeOut }) > 0 ? 'due' : 'overdue';
  if (status === Cancelled) return statusOther === NOT_PAID_IN_TIME ? 'expired' : 'cancelled';
  if (isPaid(status)) return 'paid';
  return needsDeliveryChoice(status) || status === PayAtHospital ? 'notPayableHere' : 'unknown';
}

export const prescriptionPaymentAdapter: PaymentAdapter<PrescriptionOrder> = {
  load: loadOrder,
  billOf,
  cancelPrompt: ({ status }) =>
    status === Unpaid ? { title: '确定取消该处方单？', buttons: ['取消', '确定'] } : undefined,
};
