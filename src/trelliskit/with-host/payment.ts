import { NavigationContext } from '@react-navigation/native';
import { useContext, useEffect, useRef, useState } from 'react';
import { platform } from '../device/platform';
import { host } from '../host';
import type { HostOps, Payments } from '../host/operations';
import { toast } from '../overlay';
import { changes } from '../request/changes';
import type { Pages } from '../screens/load';
import { type Session, session, whenInFront } from '../session';
import { useTimer } from '../session/hooks';
import { defineModel } from '../session/model';

type Payment = keyof Payments;
/** What is paid, by whatever way: "Appointment", "Inspection"... */
type Kind = Payment extends infer P ? (P extends `${'weixin' | 'alipay'}${infer K}` ? K : never) : never;

const keyOf = (paid: Payment | Kind, order: string) => `${paid.replace(/^(weixin|alipay)/, '')} ${order}`;
/** What comes on top of a nurse's visit is an order of its own. */
const idOf = (order: HostOps[Payment]) =>
  typeof order === 'string' ? order : `${order.orderId} ${order.costType}`;

interface Handed {
  /** The orders that the service's screens have handed over, but for those that the host says weren't paid. */
  orders: readonly string[];
  /** The host is about to show a payment. */
  opens: boolean;
}
const handed = defineModel({ orders: [], opens: false } as Handed, (set, get) => ({
  add: (order: string) => set({ orders: [...get().orders, order], opens: true }),
  end: (unpaid: readonly string[] = []) =>
    set({ orders: get().orders.filter(order => !unpaid.includes(order)), opens: false }),
  holdsUp: (order: string) => get().opens || get().orders.includes(order),
}));

/** What the host hasn't told the end of. It never says whose payment has ended. */
interface Open {
  own: Session;
  orders: string[];
  refusals: number;
  /** The screen that handed over the last one. */
  ended(paid?: boolean): void;
}
let open: Open | undefined;

function hear({ result }: { result: string }) {
  if (!open) return;
  const { own, orders, ended } = open;
  const isPaid = result === '1';
  if (!isPaid) open.refusals++;
  // Of several orders, only as many refusals say that none was paid. For a covered service only the platform knows.
  const isClear = own === session && (isPaid ? orders.length === 1 : open.refusals === orders.length);
  if (isPaid || isClear) open = undefined;
  whenInFront(own, () => {
    handed.end(isClear && !isPaid ? orders : []);
    ended(isClear ? isPaid : undefined);
    changes.note();
  });
}
let listens = false;

/** The host shows a payment within this time; another one waits for it. */
const OPENING = 5000;

/**
 * Hands an order to the host's payment: `const { pay, paying, isHanded } = usePayment(paid => ...)`, then
 * `pay('weixinAppointment', orderId)`. An order that was paid, or may have been, is never handed over again. While it
 * is there, the screen hears how its payment ended: with nothing when only the platform knows.
 */
export function usePayment(ended?: (paid?: boolean) => void) {
  const { orders, opens: paying } = handed.use();
  const latest = useRef(ended);
  useEffect(() => {
    latest.current = ended;
    return () => {
      latest.current = undefined;
    };
  });

  const pay = <P extends Payment>(payment: P, order: HostOps[P]) => {
    const key = keyOf(payment, idOf(order));
    if (handed.holdsUp(key)) return toast('正在支付，不能重复支付');
    if (!listens) host.on('alipayResult_ios', hear);
    listens = true;
    const others = open?.own === session ? open : undefined;
    open = {
      own: session,
      orders: [...(others?.orders ?? []), key],
      refusals: others?.refusals ?? 0,
      ended: paid => latest.current?.(paid),
    };
    handed.add(key);
    setTimeout(whenInFront, OPENING, session, handed.end);
    handOver(payment, order);
  };
  const isHanded = (payment: Payment, order: HostOps[Payment]) =>
    orders.includes(keyOf(payment, idOf(order)));
  return { pay, paying, isHanded };
}

const FIRST_WAIT = 3000;
const LONGEST_WAIT = 60000;

/**
 * Which of the orders that the platform calls unpaid were paid, or may have been: `usePaid('Inspection', orders, ids)`.
 * The platform hears of a payment after the host, so it is asked until it knows, less and less often.
 */
export function usePaid(
  kind: Kind,
  { reload, renew = reload }: Pick<Pages<unknown>, 'reload'> & Partial<Pages<unknown>>,
  unpaid: readonly string[],
) {
  const navigation = useContext(NavigationContext);
  const { orders } = handed.use();
  const [asked, setAsked] = useState(0);
  const confirming = unpaid.filter(order => orders.includes(keyOf(kind, order)));
  const wait = Math.min(LONGEST_WAIT, FIRST_WAIT * 1.5 ** asked);
  const ask = async () => {
    if (navigation?.isFocused() !== false) await renew();
    setAsked(asked + 1);
  };
  useTimer(ask, confirming.length ? wait : undefined, asked);
  return (order: string) => confirming.includes(order);
}

function handOver<P extends Payment>(payment: P, order: HostOps[P]) {
  // iOS hosts have a module of their own for prescriptions.
  const prescription = payment as 'weixinPrescription' | 'alipayPrescription';
  const payPrescription = platform === 'ios' ? host.modules.QLVRPayModule?.[prescription] : undefined;
  if (payPrescription) payPrescription(payment, String(order));
  else host.send(payment, order);
}
