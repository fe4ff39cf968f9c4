import { useNavigation } from '@react-navigation/native';
import { useMemo } from 'react';
import { platformNow } from '../../trelliskit/device/clock';
import type { Bill } from '../../trelliskit/payment/bill';
import type { PaymentAdapter } from '../../trelliskit/payment/usePayment';
import { parseTime } from '../../trelliskit/rules/dates';
import { diagnosisOf } from '../../trelliskit/rules/diagnosis';
import { fieldsOf, listParser, recordParser, textOf } from '../../trelliskit/rules/json';
import { amountOf } from '../../trelliskit/rules/money';
import { ageText, personText } from '../../trelliskit/rules/person';
import { type Result, UNREADABLE_RESPONSE } from '../../trelliskit/rules/result';
import { findRow } from '../../trelliskit/screens/findRow';
import { pageParser, useLoad } from '../../trelliskit/screens/load';
import type { Navigation } from '../../trelliskit/screens/navigation';
import { type Service, useService } from '../../trelliskit/service';
import { defineModel } from '../../trelliskit/service/model';
import type { TagColor } from '../../trelliskit/views';
import { parseQuestionnaires } from '../apply/questionnaires';
import { parseAssessmentRecord, parsePictureUrls } from '../assess/record';
import { nursingOperations } from '../operations';

export const NursingOrderStatus = {
  Unpaid: '1',
  AwaitingAssessment: '30',
  AwaitingVisit: '40',
  OnTheWay: '50',
  VisitInProgress: '60',
  /** The visit is finished, but a surcharge is unpaid. */
  SurchargeDue: '70',
  Done: '200',
} as const;
const { Unpaid, AwaitingAssessment, AwaitingVisit, OnTheWay, VisitInProgress, SurchargeDue, Done } =
  NursingOrderStatus;

/** The steps shown in an order's progress indicator, from first to last. Each step is a status and its label. */
export const progressSteps = [
  [Unpaid, '待支付'],
  [AwaitingAssessment, '待评估'],
  [AwaitingVisit, '待服务'],
  [OnTheWay, '已出发'],
  [VisitInProgress, '服务中'],
  [Done, '已完成'],
] as const;

const cancelledStatuses = ['-500', '-520', '-530', '-540', '-550'];
export const isCancelled = ({ status }: NursingOrder) => cancelledStatuses.includes(status);

export function statusTagOf(order: NursingOrder): readonly [text: string, color: TagColor] {
  const { status } = order;
  if (status === SurchargeDue || status === Done) return ['已完成', 'grey'];
  if (isCancelled(order)) return ['已取消', 'grey'];
  const step = progressSteps.find(([code]) => code === status);
  return step ? [step[1], 'theme'] : ['', 'grey'];
}

/** Maps each cancellable order status to the `cancelType` to send in the cancellation request. */
export const cancelTypeByStatus: Readonly<Record<string, number | undefined>> = {
  [Unpaid]: 1,
  [AwaitingAssessment]: 2,
  [AwaitingVisit]: 3,
  [OnTheWay]: 4,
};

export const patientText = ({ patientName, sex, age }: Pick<NursingOrder, 'patientName' | 'sex' | 'age'>) =>
  [personText(patientName, sex), ageText(age)].filter(Boolean).join('  ');

/** Formats an order's category and nursing service, e.g. "管路护理-PICC导管维护". */
export const serviceText = ({ categoryName, serviceName }: NursingOrder) =>
  [categoryName, serviceName].filter(Boolean).join('-');

export const canBeRated = ({ status, isRemark }: NursingOrder) => status === Done && isRemark === '2';

const CANCELLED_BY_USER_TEXT = '用户手动取消';
/** When `status` is "-500", this `statusOther` code means that the order was cancelled for non-payment. */
const NOT_PAID_IN_TIME = '10';
export function cancelReasonOf({ status, statusOther, failReason }: NursingOrder): string {
  if (failReason) return failReason;
  if (status === '-500') {
    if (statusOther === NOT_PAID_IN_TIME) return '超时未支付';
    return statusOther === '20' ? CANCELLED_BY_USER_TEXT : '';
  }
  return status !== '-550' && statusOther === '10' ? CANCELLED_BY_USER_TEXT : '';
}

const commonFields = {
  orderId: textOf,
  status: textOf,
  statusOther: textOf,
  failReason: textOf,
  categoryName: textOf,
  serviceName: textOf,
  patientName: textOf,
  sex: textOf,
  age: textOf,
  serviceTime: textOf,
  /** The payment deadline. */
  payTimeOut: textOf,
  /**
   * `totleFree` is the amount to pay: the surcharge if one is owed, otherwise the order's total.
   * `paymentPayWay` is the payment method. "1" means that the surcharge can be paid in the app.
   */
  cost: recordParser({
    totleFree: (raw: unknown) => (typeof raw === 'number' ? raw : textOf(raw)),
    paymentPayWay: textOf,
  }),
  /** The value "2" means that the user can rate the nurse once the order is done. */
  isRemark: textOf,
  nurseId: textOf,
  nurseName: textOf,
};
export const parseOrder = recordParser({
  ...commonFields,
  address: textOf,
  /** The ID of the nurse's visit record. Trimmed, because the platform may send only spaces. */
  recordId: (raw: unknown) => textOf(raw).trim(),
});
/** The fields that an order's list row and its details have in common. */
export type NursingOrder = Pick<ReturnType<typeof parseOrder>, keyof typeof commonFields>;

const parseOrderDetail = recordParser({
  ...commonFields,
  orderTime: textOf,
  pid: textOf,
  serviceAddress: (raw: unknown) => textOf(fieldsOf(raw).address),
  onlineVisitId: textOf,
  visitPrice: textOf,
  servicePrice: textOf,
  baseConsumPrice: textOf,
  optionConsumPrice: textOf,
  trafficPrice: textOf,
  suppConsumPrice: textOf,
  operationConsumPrice: textOf,
  appointTotalPrice: textOf,
  clearMind: textOf,
  accompanied: textOf,
  illnessDesc: textOf,
  attaches: parsePictureUrls,
  questionAttachVos: parseQuestionnaires,
  records: listParser(
    recordParser({
      visitType: textOf,
      deptName: textOf,
      diagnosis: diagnosisOf,
      visitTime: textOf,
      hospitalNo: textOf,
      patientId: textOf,
      visitId: textOf,
      treatmentPlat: textOf,
      attachConsultOrderId: textOf,
      furthConsultOrderId: textOf,
    }),
  ),
  healthRecordList: listParser(recordParser({ msg: textOf, type: textOf })),
  assess: (raw: unknown) =>
    raw ? { ...parseAssessmentRecord(raw), pictures: parsePictureUrls(fieldsOf(raw).attaches) } : undefined,
});
export type NursingOrderDetail = ReturnType<typeof parseOrderDetail>;

export function loadOrders({ launch, call }: Service, pageNo: number) {
  const { app: appCode, hospitalNo, userId: pUserId } = launch;
  const fields = { appCode, hospitalNo, pUserId, pageNo, pageSize: 20 };
  return call(nursingOperations.NGetnurseorderlist, fields, { parse: pageParser(parseOrder) });
}

interface SubmittedBill {
  total?: string;
  deadline?: string;
}

/**
 * Stores, by order ID, the total and the payment deadline that were known when the user submitted an order.
 * `withPaymentDetails` uses them when the platform returns no newer values.
 */
export const submittedBillStore = defineModel(
  { bills: {} as Readonly<Record<string, SubmittedBill | undefined>> },
  (set, get) => ({
    set: (orderId: string, bill: SubmittedBill) => set({ bills: { ...get().bills, [orderId]: bill } }),
    get: (orderId: string) => get().bills[orderId],
  }),
);

/** Returns the amount to pay as the platform sent it, or `undefined` if it is not an amount. */
const amountDueOf = (order?: NursingOrder) =>
  amountOf(order?.cost.totleFree) === undefined ? undefined : order?.cost.totleFree;

/** The result of the last search for an order in the order list. Empty before the first search. */
interface ListSearchResult {
  /** The status that the order's details had at the time of the search. */
  status?: string;
  /** The order's row. `undefined` if the order list doesn't contain the order. */
  row?: NursingOrder;
}

/**
 * Searches the order list for an order. Stores the result in `searchResult`, unless the list failed to load or is
 * outdated.
 */
async function findAndStoreListRow(
  service: Service,
  { orderId, status }: NursingOrder,
  searchResult: ListSearchResult,
) {
  let hasFailed = false;
  const listedOrder = await findRow(
    async page => {
      const result = await loadOrders(service, page);
      hasFailed = !result.ok;
      return result;
    },
    candidate => candidate.orderId === orderId,
  );
  // A row whose status differs from that of the order's details may hold the wrong amount, such as the order's total
  // instead of the surcharge.
  const isOutdated = !!listedOrder && listedOrder.status !== status;
  const row = isOutdated ? undefined : listedOrder;
  if (!hasFailed && !isOutdated) Object.assign(searchResult, { status, row });
  return row;
}

/**
 * Adds the amount due, the payment deadline and the payment method to an order's details, which may lack them. Uses the
 * first value available from these sources:
 * 1. The order's details.
 * 2. The order's row in the order list, if the row has the same status as the details.
 * 3. `submittedBillStore`, if the order is unpaid.
 *
 * A missing amount is searched for each time, because it may change. The deadline and the payment method don't change,
 * so the result of an earlier search (`previousSearch`) is enough for them.
 */
async function withPaymentDetails(
  service: Service,
  detail: NursingOrderDetail,
  previousSearch: ListSearchResult,
) {
  const { orderId } = detail;
  const isUnpaid = detail.status === Unpaid;
  const billStore = submittedBillStore.actionsFor(service);
  const submittedBill = isUnpaid ? billStore.get(orderId) : undefined;
  const submittedDeadline = submittedBill?.deadline ?? '';
  const deadlineOrMethod = isUnpaid ? detail.payTimeOut || submittedDeadline : detail.cost.paymentPayWay;
  const canSkipSearch =
    amountDueOf(detail) !== undefined && (!!deadlineOrMethod || previousSearch.status === detail.status);
  const listRow = canSkipSearch
    ? previousSearch.row
    : await findAndStoreListRow(service, detail, previousSearch);
  const amountDue = amountDueOf(detail) ?? amountDueOf(listRow);
  // The platform has sent a newer amount, so discard the total that was saved when the order was submitted.
  if (amountDue !== undefined) billStore.set(orderId, { deadline: submittedDeadline });
  return {
    ...detail,
    payTimeOut: detail.payTimeOut || listRow?.payTimeOut || submittedDeadline,
    cost: {
      totleFree: amountDue ?? (submittedBill?.total || detail.cost.totleFree),
      paymentPayWay: detail.cost.paymentPayWay || listRow?.cost.paymentPayWay || '',
    },
  };
}

/**
 * Loads an order. If the order has one of the statuses in `statusesNeedingPaymentDetails`, `withPaymentDetails`
 * completes it, which takes longer.
 */
export async function loadOrder(
  service: Service,
  orderId: string,
  statusesNeedingPaymentDetails: readonly string[] = [Unpaid, SurchargeDue],
  previousSearch: ListSearchResult = {},
): Promise<Result<NursingOrderDetail>> {
  const parse = (raw: unknown) => ({ ...parseOrderDetail(raw), orderId });
  const result = await service.call(nursingOperations.NQuerynusringorderdetail, { orderId }, { parse });
  // An empty record must not replace the order: without a status, a pending payment would seem to be settled.
  if (result.ok && !result.data?.status) return UNREADABLE_RESPONSE;
  if (!result.ok || !result.data || !statusesNeedingPaymentDetails.includes(result.data.status))
    return result;
  return { ...result, data: await withPaymentDetails(service, result.data, previousSearch) };
}

/** Returns the seconds left to pay, or `undefined` if there is no deadline. A surcharge never has a deadline. */
export function secondsLeftToPay({ status, payTimeOut }: NursingOrder): number | undefined {
  const deadline = status === Unpaid ? parseTime(payTimeOut) : undefined;
  return deadline && Math.max(0, Math.floor((deadline.getTime() - platformNow().getTime()) / 1000));
}

export const billOf = (order: NursingOrder): Bill => ({
  kind: 'nursing',
  orderId: order.orderId,
  isSurcharge: order.status === SurchargeDue,
  state: billStateOf(order),
  amount: amountOf(order.cost.totleFree),
  amountForHost: order.cost.totleFree,
  appointmentTime: order.serviceTime,
});
const paidStatuses: readonly string[] = [AwaitingAssessment, AwaitingVisit, OnTheWay, VisitInProgress, Done];
function billStateOf(order: NursingOrder): Bill['state'] {
  const { status, statusOther, cost } = order;
  if (status === Unpaid) return secondsLeftToPay(order) === 0 ? 'overdue' : 'due';
  // A surcharge may arrive without a payment method, for example when the order list fails to load. Treat it as 'due':
  // with 'notPayableHere', the app would stop waiting for the confirmation of a payment, and the user could pay twice.
  if (status === SurchargeDue)
    return !cost.paymentPayWay || cost.paymentPayWay === '1' ? 'due' : 'notPayableHere';
  if (isCancelled(order))
    return status === '-500' && statusOther === NOT_PAID_IN_TIME ? 'expired' : 'cancelled';
  return paidStatuses.includes(status) ? 'paid' : 'unknown';
}

const nursingPaymentAdapter: Omit<PaymentAdapter<NursingOrderDetail>, 'load'> = {
  billOf,
  cancelPrompt: ({ status }) =>
    cancelTypeByStatus[status] ? { title: '是否取消预约？', buttons: ['否', '确定'] } : undefined,
};

/** Returns whether the service started on the order's details page, for example from a push notification. */
export const useIsDetailPageFirstScreen = () =>
  useNavigation<Navigation>().getState().routes[0]?.name === 'ServiceDetailPage';

/**
 * Loads the order that a screen shows, and returns it with the adapter to pass to `usePayment`. See `loadOrder` for
 * `statusesNeedingPaymentDetails`.
 */
export function useNursingOrder(orderId: string, statusesNeedingPaymentDetails?: readonly string[]) {
  const service = useService();
  // biome-ignore lint/correctness/useExhaustiveDependencies: each order needs its own search
  const previousSearch = useMemo<ListSearchResult>(() => ({}), [orderId]);
  const load = () => loadOrder(service, orderId, statusesNeedingPaymentDetails, previousSearch);
  const paymentAdapter: PaymentAdapter<NursingOrderDetail> = { ...nursingPaymentAdapter, load };
  return { order: useLoad(load, [orderId]), paymentAdapter };
}
