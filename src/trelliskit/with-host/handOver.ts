import { create } from 'zustand';
import { platform } from '../device/platform';
import { host } from '../host';
import { changes } from '../request/changes';
import { withCents } from '../rules/money';
import type { Service } from '../service';
import { isInFront, isRunning } from '../service/front';
import { type PaidFor, payWays, type Way } from './payWays';

/** What the platform says of an order's money. */
export interface Bill {
  kind: PaidFor;
  orderId: string;
  /** It came on top of the order, and is paid by itself. */
  isSurcharge?: boolean;
  /** "over": its time is up, and the platform hasn't cancelled it yet. "elsewhere": it isn't paid in the app. */
  state: 'due' | 'over' | 'paid' | 'cancelled' | 'ranOut' | 'elsewhere';
  /** Nothing while nobody knows it: then it isn't paid. */
  amount?: number;
  /** When that is which is paid for: the hospital may have moved it. */
  time?: string;
}

/** What is handed to the host. */
export interface Payment extends Pick<Bill, 'kind' | 'orderId' | 'isSurcharge'> {
  way: Way;
  amount: number;
  /** It is paid on the order's own page. */
  inPlace?: boolean;
}

/** A payment that was begun, unless the host says that it was refused. Only the platform says that an order is paid. */
export interface PendingPayment extends Payment {
  userId: unknown;
  /** When the host was asked, or has said that it was paid. */
  since: number;
}

/** The host shows one payment at a time, and never says whose has ended. */
type HostPaymentState =
  | { at: 'rest' }
  /**
   * "opening": the host is about to show it. "open": it does, or the user has left it without a word of the host.
   * "refused": the host says that it wasn't paid.
   */
  | { at: 'opening' | 'open' | 'refused'; handed: PendingPayment; by: Service; release(): void };

/** The same for all services: one order may stand in several. */
export const usePaymentStore = create<{ all: readonly PendingPayment[]; turn: HostPaymentState }>(() => ({
  all: [],
  turn: { at: 'rest' },
}));
const { getState, setState } = usePaymentStore;

/** The host shows a payment within this time. */
const OPENING = 5000;
/** What the platform still calls unpaid after this time wasn't paid. */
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
 * "confirming": it was paid, or may have been, and the platform hasn't heard of it yet. "tooLate": if it was paid, the
 * platform had cancelled it by then.
 */
export type ConfirmationStatus = 'confirming' | 'tooLate' | undefined;

export function confirmationStatusOf(service: Service, bill: Bill): ConfirmationStatus {
  const { turn } = getState();
  const handed = pendingPaymentFor(service, bill);
  if (isOpening(turn) && turn.handed === handed) return undefined;
  if (isOff(bill)) return handed || bill.state === 'ranOut' ? 'tooLate' : undefined;
  const isThis =
    !!handed &&
    !handed.isSurcharge === !bill.isSurcharge &&
    (bill.amount === undefined || withCents(bill.amount) === withCents(handed.amount));
  return isUnpaid(bill) && isThis && isRecent(handed) ? 'confirming' : undefined;
}

/** Once the platform has called an order paid, its next bill is a new one. */
export function reconcilePayment(service: Service, bill: Bill, told: Date) {
  const handed = pendingPaymentFor(service, bill);
  if (!handed || handed.since > told.getTime() || isOff(bill)) return;
  if (!isUnpaid(bill) || !handed.isSurcharge !== !bill.isSurcharge) setState({ all: without(handed) });
}

function onPaymentResult({ result }: { result: string }) {
  const { turn } = getState();
  if (turn.at === 'opening' || turn.at === 'open') {
    const { handed, by, release } = turn;
    release();
    const paid = result === '1';
    // The result names no order. A late result, or one that arrives while another service is in front, may belong to
    // another payment: "paid" is ignored if both apply, a refusal if either does.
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
  // iOS hosts have a module of their own for prescriptions that are paid where they are shown.
  const isModules = operation === 'weixinPrescription' || operation === 'alipayPrescription';
  const module =
    inPlace && isModules && platform === 'ios' ? host.modules.QLVRPayModule?.[operation] : undefined;
  if (module) module(operation, orderId);
  else host.send(operation, orderId);
}
