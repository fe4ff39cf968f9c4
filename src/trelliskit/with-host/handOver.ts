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
  onTop?: boolean;
  /** "over": its time is up, and the platform hasn't cancelled it yet. "elsewhere": it isn't paid in the app. */
  state: 'due' | 'over' | 'paid' | 'cancelled' | 'ranOut' | 'elsewhere';
  /** Nothing while nobody knows it: then it isn't paid. */
  amount?: number;
  /** When that is which is paid for: the hospital may have moved it. */
  time?: string;
}

/** What is handed to the host. */
export interface Payment extends Pick<Bill, 'kind' | 'orderId' | 'onTop'> {
  way: Way;
  amount: number;
  /** It is paid on the order's own page. */
  inPlace?: boolean;
}

/** A payment that was begun, unless the host says that it was refused. Only the platform says that an order is paid. */
export interface Handed extends Payment {
  userId: unknown;
  /** When the host was asked, or has said that it was paid. */
  since: number;
}

/** The host shows one payment at a time, and never says whose has ended. */
type Turn =
  | { at: 'rest' }
  /**
   * "opening": the host is about to show it. "open": it does, or the user has left it without a word of the host.
   * "refused": the host says that it wasn't paid.
   */
  | { at: 'opening' | 'open' | 'refused'; handed: Handed; by: Service; release(): void };

/** The same for all services: one order may stand in several. */
export const useHanded = create<{ all: readonly Handed[]; turn: Turn }>(() => ({
  all: [],
  turn: { at: 'rest' },
}));
const { getState, setState } = useHanded;

/** The host shows a payment within this time. */
const OPENING = 5000;
/** What the platform still calls unpaid after this time wasn't paid. */
const CONFIRMED = 5 * 60_000;

export const isOpening = (turn: Turn): turn is Exclude<Turn, { at: 'rest' }> =>
  turn.at === 'opening' && isRunning(turn.by);
const isRecent = ({ since }: Handed) => Date.now() - since < CONFIRMED;
export const isUnpaid = ({ state }: Bill) => state === 'due' || state === 'over';
const isOff = ({ state }: Bill) => state === 'cancelled' || state === 'ranOut';

const handedFor = ({ launch }: Service, { kind, orderId }: Pick<Bill, 'kind' | 'orderId'>) =>
  getState().all.find(one => one.userId === launch.userId && one.kind === kind && one.orderId === orderId);
const without = (handed?: Handed) => getState().all.filter(one => one !== handed);

/**
 * "confirming": it was paid, or may have been, and the platform hasn't heard of it yet. "tooLate": if it was paid, the
 * platform had cancelled it by then.
 */
export type Standing = 'confirming' | 'tooLate' | undefined;

export function standingOf(service: Service, bill: Bill): Standing {
  const { turn } = getState();
  const handed = handedFor(service, bill);
  if (isOpening(turn) && turn.handed === handed) return undefined;
  if (isOff(bill)) return handed || bill.state === 'ranOut' ? 'tooLate' : undefined;
  const isThis =
    !!handed &&
    !handed.onTop === !bill.onTop &&
    (bill.amount === undefined || withCents(bill.amount) === withCents(handed.amount));
  return isUnpaid(bill) && isThis && isRecent(handed) ? 'confirming' : undefined;
}

/** Once the platform has called an order paid, its next bill is a new one. */
export function heed(service: Service, bill: Bill, told: Date) {
  const handed = handedFor(service, bill);
  if (!handed || handed.since > told.getTime() || isOff(bill)) return;
  if (!isUnpaid(bill) || !handed.onTop !== !bill.onTop) setState({ all: without(handed) });
}

function hear({ result }: { result: string }) {
  const { turn } = getState();
  if (turn.at === 'opening' || turn.at === 'open') {
    const { handed, by, release } = turn;
    release();
    const paid = result === '1';
    // The result names no order. A late result, or one that arrives while another service is in front, may belong to
    // another payment: "paid" is ignored if both apply, a refusal if either does.
    const isIts = paid ? isRecent(handed) || isInFront(by) : isRecent(handed) && isInFront(by);
    if (isIts && paid) setState({ all: [...without(handed), { ...handed, since: Date.now() }] });
    else if (isIts) setState({ all: without(handed) });
    setState({ turn: isIts && !paid ? { ...turn, at: 'refused' } : { at: 'rest' } });
  }
  changes.note();
}
let listens = false;

export function handOver(service: Service, payment: Payment): Handed {
  if (!listens) host.on('alipayResult_ios', hear);
  listens = true;
  const handed = { ...payment, userId: service.launch.userId, since: Date.now() };
  const turn = { at: 'opening', handed, by: service, release: service.startWork() } as const;
  setState({ turn, all: [...without(handedFor(service, payment)), handed] });
  setTimeout(() => {
    turn.release();
    if (getState().turn === turn) setState({ turn: { ...turn, at: 'open' } });
  }, OPENING);
  askHost(service, payment);
  return handed;
}

function askHost({ host }: Service, { kind, way, orderId, amount, onTop, inPlace }: Payment) {
  const operation = payWays[way].operations[kind];
  if (!operation) return;
  if (kind === 'nursing') {
    const costType = onTop ? '2' : '1';
    return host.send(operation, { orderId, costType, payAmount: String(amount), serviceCode: '10185' });
  }
  // iOS hosts have a module of their own for prescriptions that are paid where they are shown.
  const isModules = operation === 'weixinPrescription' || operation === 'alipayPrescription';
  const module =
    inPlace && isModules && platform === 'ios' ? host.modules.QLVRPayModule?.[operation] : undefined;
  if (module) module(operation, orderId);
  else host.send(operation, orderId);
}
