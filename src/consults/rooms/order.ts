import type { Bill, ConfirmationStatus } from '../../trelliskit/payment/bill';
import { CONFIRMING_TEXT } from '../../trelliskit/payment/notices';
import type { PaymentAdapter } from '../../trelliskit/payment/usePayment';
import { usePaymentStatus } from '../../trelliskit/payment/usePaymentStatus';
import { datePart } from '../../trelliskit/rules/dates';
import { diagnosisOf } from '../../trelliskit/rules/diagnosis';
import { type Fields, fieldsOf, numberOf, recordParser, textOf } from '../../trelliskit/rules/json';
import { amountOf } from '../../trelliskit/rules/money';
import { type Failure, type Result, UNREADABLE_RESPONSE } from '../../trelliskit/rules/result';
import type { Pages } from '../../trelliskit/screens/load';
import type { Service } from '../../trelliskit/service';
import type { TagColor } from '../../trelliskit/views';
import type { ListedOrder } from '../../trelliskit/with-host/chat';
import { hoursText, timeOfDay } from '../doctors/schedule';
import { consultOperations } from '../operations';

export const ConsultOrderStatus = {
  Unpaid: '1',
  /** A payment awaits confirmation. This status exists only in the app; the platform still reports `Unpaid`. */
  Confirming: 'confirming',
  Booked: '20',
  CheckedIn: '30',
  InProgress: '40',
  Done: '200',
  MissedTurn: '-530',
  NoShow: '-550',
  Cancelled: '-500',
} as const;
const { Unpaid, Booked, Cancelled } = ConsultOrderStatus;
const cancelledStatuses: readonly string[] = [Cancelled, '-520', '-540'];
export const isCancelled = ({ status }: { status: string }) => cancelledStatuses.includes(status);
/** The `statusOther` of an order that was cancelled because it was not paid in time. */
export const NOT_PAID_IN_TIME = '2';

const statusTags: Record<string, readonly [text: string, color: TagColor]> = {
  [ConsultOrderStatus.Unpaid]: ['待支付', 'red'],
  [ConsultOrderStatus.Confirming]: [CONFIRMING_TEXT, 'orange'],
  [ConsultOrderStatus.Booked]: ['待就诊', 'orange'],
  [ConsultOrderStatus.CheckedIn]: ['已报到', 'blue'],
  [ConsultOrderStatus.InProgress]: ['就诊中', 'red'],
  [ConsultOrderStatus.Done]: ['已完成', 'blue'],
  [ConsultOrderStatus.MissedTurn]: ['已过号', 'blue'],
  [ConsultOrderStatus.NoShow]: ['爽约', 'blue'],
  [ConsultOrderStatus.Cancelled]: ['已取消', 'blue'],
  '-520': ['已取消', 'blue'],
  '-540': ['已取消', 'blue'],
};
export const statusTagOf = (status: string) => statusTags[status] ?? (['其他', 'blue'] as const);
export const isKnownStatus = (status: string) => Object.hasOwn(statusTags, status);

export const consultOrderFields = {
  furthConsultOrderId: textOf,
  status: textOf,
  statusOther: textOf,
  doctorUserName: textOf,
  profession: textOf,
  deptName: textOf,
  hospitalNameCn: textOf,
  headIcon: textOf,
  sourceTypeStr: textOf,
  patientName: textOf,
  sex: textOf,
  illnessDesc: textOf,
  scheduleStartTime: textOf,
  scheduleEndTime: textOf,
  waitCount: numberOf,
};
/**
 * Creates a parser for orders. The parsed order keeps the platform's record in `received`, because the host must get
 * the values exactly as they came.
 */
export function orderParser<F extends typeof consultOrderFields>(fieldParsers: F) {
  const parse = recordParser(fieldParsers);
  return (raw: unknown) => ({ ...parse(raw), received: fieldsOf(raw) as ListedOrder & Fields });
}
export const parseConsultOrder = orderParser(consultOrderFields);
export type ConsultOrderItem = ReturnType<typeof parseConsultOrder>;

const parseConsultDetail = orderParser({
  ...consultOrderFields,
  payOutTimeInt: numberOf,
  payOutTimeTotal: numberOf,
  payAmount: textOf,
  paidAmount: textOf,
  consultOrderTime: textOf,
  requestTime: textOf,
  payOrderId: textOf,
  cancelTime: textOf,
  diagnosis: diagnosisOf,
  dUserId: textOf,
  consultType: textOf,
});
export type ConsultDetail = ReturnType<typeof parseConsultDetail> & { paymentDeadline?: number };

/**
 * Converts the seconds left to pay to a deadline in milliseconds, for the field `paymentDeadline`. The platform's
 * number (`payOutTimeInt`) is correct only when the response arrives.
 */
export function deadlineFromSeconds(raw: unknown): number | undefined {
  const seconds = numberOf(raw);
  return seconds === undefined ? undefined : Date.now() + seconds * 1000;
}
/** Returns the whole seconds until a deadline, and 0 after it. */
export const secondsUntil = (paymentDeadline: number | undefined) =>
  paymentDeadline === undefined ? undefined : Math.max(0, Math.round((paymentDeadline - Date.now()) / 1000));

const NO_DETAIL_FAILURE: Failure = { ...UNREADABLE_RESPONSE, message: '服务器异常，请稍候重试' };

/**
 * Loads an order. If the response lacks the price, the payment deadline or the patient's sex, they come from
 * `previousOrder`, a copy of the order from an order list or the application form. A response without a status counts
 * as a failure, so that screens keep the order that they show. Otherwise a pending payment would seem to be settled.
 */
export async function loadConsult(
  { launch, call }: Service,
  furthConsultOrderId: string,
  previousOrder: Fields = {},
): Promise<Result<ConsultDetail>> {
  const result = await call(
    consultOperations.Geteasyvisitdetail,
    { furthConsultOrderId, hospitalNo: launch.hospitalNo },
    {
      parse: raw =>
        fillMissingFields(previousOrder, parseConsultDetail({ ...fieldsOf(raw), furthConsultOrderId })),
    },
  );
  return result.ok && !result.data?.status ? NO_DETAIL_FAILURE : result;
}

/**
 * Returns whether a consultation was rescheduled, that is, whether its start time has changed. The slot's end time and
 * text in `previousOrder` are then out of date.
 */
export function isRescheduled(previousOrder: Fields, { scheduleStartTime: start }: ConsultDetail): boolean {
  const previousStart = textOf(previousOrder.scheduleStartTime);
  return (
    !!start && (datePart(start) !== datePart(previousStart) || timeOfDay(start) !== timeOfDay(previousStart))
  );
}

/** Fills in the price, the time left to pay and the patient's sex if `detail` lacks them. */
function fillMissingFields(previousOrder: Fields, detail: ConsultDetail): ConsultDetail {
  const paymentDeadline =
    deadlineFromSeconds(detail.payOutTimeInt) ?? numberOf(previousOrder.paymentDeadline);
  return {
    ...detail,
    payAmount: detail.payAmount || textOf(previousOrder.payAmount),
    paymentDeadline,
    payOutTimeInt: secondsUntil(paymentDeadline),
    sex: detail.sex || textOf(previousOrder.sex),
  };
}

interface BillableOrder extends Pick<ConsultOrderItem, 'furthConsultOrderId' | 'status' | 'statusOther'> {
  payAmount?: string;
  payOutTimeInt?: number;
  scheduleStartTime?: string;
}
export const billOf = (order: BillableOrder): Bill => ({
  kind: 'consultation',
  orderId: order.furthConsultOrderId,
  state: billStateOf(order),
  amount: amountOf(order.payAmount),
  appointmentTime: order.scheduleStartTime,
});
function billStateOf(order: BillableOrder): Bill['state'] {
  const { status, statusOther, payOutTimeInt = 1 } = order;
  if (status === Unpaid) return payOutTimeInt > 0 ? 'due' : 'overdue';
  if (isCancelled(order))
    return status === Cancelled && statusOther === NOT_PAID_IN_TIME ? 'expired' : 'cancelled';
  return isKnownStatus(status) ? 'paid' : 'unknown';
}

export const consultationPaymentAdapter: PaymentAdapter<ConsultDetail> = {
  load: loadConsult,
  billOf,
  cancelPrompt: ({ status }) =>
    status === Unpaid || status === Booked
      ? { title: '确定取消该预约', buttons: ['取消', '确定'] }
      : undefined,
};

/** Prepares an order for display. If its payment awaits confirmation, returns a copy with the status `Confirming`. */
export const withPaymentStatus = <O extends BillableOrder>(order: O, paymentStatus: ConfirmationStatus): O =>
  paymentStatus === 'confirming' ? { ...order, status: ConsultOrderStatus.Confirming } : order;

/**
 * Tracks the payments of a list of orders. Returns a function that prepares an order for display: if the order's
 * payment awaits confirmation, the function returns a copy with the status `Confirming`.
 */
export function useWithPaymentStatus(orders: Pages<BillableOrder>) {
  const paymentStatusOf = usePaymentStatus(orders, orders.rows?.map(billOf) ?? []);
  return <O extends BillableOrder>(order: O) => withPaymentStatus(order, paymentStatusOf(billOf(order)));
}

/** Returns the label of the consultation's service type. Defaults to "专科复诊" (specialist follow-up). */
export const consultationTypeText = (sourceTypeStr: string) => sourceTypeStr || '专科复诊';

/** Returns the consultation's start time, such as "14:00". */
export const startTimeOf = ({ scheduleStartTime }: ConsultOrderItem) => timeOfDay(scheduleStartTime);

/**
 * Formats an order's slot, such as "2026-12-25 下午14:00-14:30". Adds "(今天)" (today) before the time if the slot is
 * today. Returns "" if the order has no start time.
 */
export function slotText({ scheduleStartTime, scheduleEndTime }: ConsultOrderItem, today: string): string {
  const day = datePart(scheduleStartTime);
  return [day, hoursText(scheduleStartTime, scheduleEndTime, day === today ? '(今天)' : '')]
    .filter(Boolean)
    .join(' ');
}
