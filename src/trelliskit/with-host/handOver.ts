import { create } from 'zustand';
import { platform } from '../device/platform';
import { host } from '../host';
import { changes } from '../request/changes';
import { withCents } from '../rules/money';
import type { Service } from '../service';
import { isInFront, isRunning } from '../service/front';
import { type PaidFor, payWays, type Way } from './payWays';

/** An order's payment details, as reported by the platform. */
export interface Bill {
  kind: PaidFor;
  orderId: string;
  /** Whether this bill is a surcharge: an extra charge that is paid separately from the order's original charge. */
  isSurcharge?: boolean;
  /**
   * The bill's payment state. The less obvious values are:
   * - "over": the payment deadline has passed, but the platform hasn't cancelled the order yet.
   * - "ranOut": the order was cancelled because it wasn't paid in time.
   * - "elsewhere": the order can't be paid in the app.
   */
  state: 'due' | 'over' | 'paid' | 'cancelled' | 'ranOut' | 'elsewhere';
  /** The amount to pay. While it is `undefined` (unknown), the bill can't be paid. */
  amount?: number;
  /** The time of the appointment being paid for. It is checked again before payment, in case it has changed. */
  time?: string;
}

/** A payment request that is passed to the host. */
export interface Payment extends Pick<Bill, 'kind' | 'orderId' | 'isSurcharge'> {
  way: Way;
  amount: number;
  /** True if the user pays for a prescription directly on its detail screen. */
  inPlace?: boolean;
}

/**
 * A payment that was passed to the host. The payment stays pending even if the host reports success, because only the
 * platform can confirm that the order is paid.
 */
export interface PendingPayment extends Payment {
  userId: unknown;
  /** When the payment was passed to the host. If the host reports success, this becomes the time of that report. */
  since: number;
}

/**
 * The state of the host's payment screen, which shows one payment at a time. The host's payment result doesn't identify
 * the order, so this state also records which payment is in progress.
 */
type HostPaymentState =
  | { at: 'rest' }
  /**
   * A payment was passed to the host. `at` is one of:
   * - "opening": the host is about to show its payment screen.
   * - "open": the host has sent no result yet. The user may already have left the payment screen.
   * - "refused": the host reported that the payment wasn't made.
   */
  | { at: 'opening' | 'open' | 'refused'; handed: PendingPayment; by: Service; release(): void };

/** Payment state shared by all services, because the same order may be shown in several of them. */
export const usePaymentStore = create<{ all: readonly PendingPayment[]; turn: HostPaymentState }>(() => ({
  all: [],
  turn: { at: 'rest' },
}));
const { getState, setState } = usePaymentStore;

/** How long to wait for the host to open its payment screen, in milliseconds. */
const OPENING = 5000;
/** How long to wait for the platform to confirm a payment, in milliseconds. After that, the user can pay again. */
const CONFIRMED = 5 * 60_000;

export const isOpening = (turn: HostPaymentState): turn is Exclude<HostPaymentState, { at: 'rest' }> =>
  turn.at === 'opening' && isRunning(turn.by);
const isRecent = ({ since }: PendingPayment) => Date.now() - since < CONFIRMED;
export const isUnpaid = ({ state }: Bill) => state === 'due' || state === 'over';
const isOff = ({ state }: Bill) => state === 'cancelled' || state === 'ranOut';

const pendingPaymentFor = ({ launch }: Service, { kind, orderId }: Pick<Bill, 'kind' | 'orderId'>) =>
  getState().all.find(one => one.userId === launch.userId && one.kind === kind && one.orderId === orderId);
const without = (handed?: PendingPayment) => getState().all.filter(one => one !== handed);

/**
 * The payment outcome to show to the user, or `undefined` if there is nothing to show:
 * - "confirming": the order may have been paid, but the platform hasn't confirmed the payment yet.
 * - "tooLate": the order was cancelled, either because the deadline passed or while the user's payment was pending.
 */
export type ConfirmationStatus = 'confirming' | 'tooLate' | undefined;

export function confirmationStatusOf(service: Service, bill: Bill): ConfirmationStatus {
  const { turn } = getState();
  const handed = pendingPaymentFor(service, bill);
  if (isOpening(turn) && turn.handed === handed) return undefined;
  if (isOff(bill)) return handed || bill.state === 'ranOut' ? 'tooLate' : undefined;
  // Only inspections and surcharges can get a new charge while unpaid. Any other order's amount may differ just because
  // the platform first omitted the price or the delivery fee.
  const isSameCharge =
    !(bill.kind === 'inspection' || bill.isSurcharge) ||
    bill.amount === undefined ||
    withCents(bill.amount) === withCents(handed?.amount);
  const isThis = !!handed && !handed.isSurcharge === !bill.isSurcharge && isSameCharge;
  return isUnpaid(bill) && isThis && isRecent(handed) ? 'confirming' : undefined;
}

/**
 * Removes an order's pending payment when `bill` shows that the payment is out of date. Otherwise the order's next bill
 * could appear to be paid already. `told` is the time at which `bill` arrived from the platform.
 */
export function reconcilePayment(service: Service, bill: Bill, told: Date) {
  const handed = pendingPaymentFor(service, bill);
  // Ignore a bill that arrived before the payment was made. Also ignore a cancelled order (`isOff`), because
  // `confirmationStatusOf` needs the pending payment to report "tooLate".
  if (!handed || handed.since > told.getTime() || isOff(bill)) return;
  // The pending payment is out of date if there is nothing left to pay in the app, or if the payment and `bill` are for
  // different charges (the original charge and the surcharge).
  if (!isUnpaid(bill) || !handed.isSurcharge !== !bill.isSurcharge) setState({ all: without(handed) });
}

function onPaymentResult({ result }: { result: string }) {
  const { turn } = getState();
  if (turn.at === 'opening' || turn.at === 'open') {
    const { handed, by, release } = turn;
    release();
    const paid = result === '1';
    // The host's result doesn't identify the order, so it may not belong to this payment (`handed`).
    // Accept a success if the payment is recent or its service is on screen.
    // Accept a failure only if the payment is recent and its service is on screen.
    const belongsToPayment = paid ? isRecent(handed) || isInFront(by) : isRecent(handed) && isInFront(by);
    if (belongsToPayment && paid) setState({ all: [...without(handed), { ...handed, since: Date.now() }] });
    else if (belongsToPayment) setState({ all: without(handed) });
    setState({ turn: belongsToPayment && !paid ? { ...turn, at: 'refused' } : { at: 'rest' } });
  }
  changes.note();
}
let listens = false;

export function handOver(service: Service, payment: Payment): PendingPayment {
  if (!listens) host.on('alipayResult_ios', onPaymentResult);
  listens = true;
  const handed = { ...payment, userId: service.launch.userId, since: Date.now() };
  const turn = { at: 'opening', handed, by: service, release: service.startWork() } as const;
  setState({ turn, all: [...without(pendingPaymentFor(service, payment)), handed] });
  setTimeout(() => {
    turn.release();
    if (getState().turn === turn) setState({ turn: { ...turn, at: 'open' } });
  }, OPENING);
  askHost(service, payment);
  return handed;
}

function askHost({ host }: Service, { kind, way, orderId, amount, isSurcharge, inPlace }: Payment) {
  const operation = payWays[way].operations[kind];
  if (!operation) return;
  if (kind === 'nursing') {
    const costType = isSurcharge ? '2' : '1';
    return host.send(operation, { orderId, costType, payAmount: String(amount), serviceCode: '10185' });
  }
  // The iOS host may provide a native payment module. Prefer that module when the user pays on a prescription's detail
  // screen (`inPlace`).
  const isModules = operation === 'weixinPrescription' || operation === 'alipayPrescription';
  const module =
    inPlace && isModules && platform === 'ios' ? host.modules.QLVRPayModule?.[operation] : undefined;
  if (module) module(operation, orderId);
  else host.send(operation, orderId);
}
