import { NavigationContext } from '@react-navigation/native';
import { useContext, useEffect, useRef, useState } from 'react';
import { create } from 'zustand';
import { host } from '../host';
import type { HostOps, Payments } from '../host/operations';
import { changes } from '../request/changes';
import type { Pages } from '../screens/load';
import { type Service, useService } from '../service';
import { isInFront, isRunning, whenInFront } from '../service/front';
import { useTimer } from '../service/hooks';

type Payment = keyof Payments;
/** What is paid, by whatever way: "Appointment", "Inspection"... */
type Kind = Payment extends infer P ? (P extends `${'weixin' | 'alipay'}${infer K}` ? K : never) : never;

/** What comes on top of a nurse's visit is an order of its own. */
const idOf = (order: HostOps[Payment]) =>
  typeof order === 'string' ? order : `${order.orderId} ${order.costType}`;
const keyOf = (service: Service, paid: Payment | Kind, order: string) =>
  [service.launch.userId, paid.replace(/^(weixin|alipay)/, ''), order].join(' ');

/**
 * An order that the host was handed, by whom, unless the host says that it wasn't paid. Who opens the service again may
 * try again, until the host says that it was.
 */
type Handed = Service | 'paid';
interface State {
  orders: Readonly<Record<string, Handed>>;
  /** The service for which the host is about to show a payment. */
  opens?: Service;
}
/** The platform hears of a payment after the host, at times after the service was closed and opened again. */
const useHanded = create<State>(() => ({ orders: {} }));
const { getState, setState } = useHanded;

/** Without what services have handed over that have closed since. */
const whileOpen = (orders: State['orders']) =>
  Object.fromEntries(Object.entries(orders).filter(([, by]) => by === 'paid' || isRunning(by)));

const isHeld = (service: Service, key: string) => {
  const { [key]: order } = getState().orders;
  return order === 'paid' || order === service;
};

/** What was handed over last: the host never says whose payment has ended, and shows one at a time. */
interface Last {
  service: Service;
  key: string;
  /** Tells the screen that handed it over. */
  ended(paid?: boolean): void;
  /** Gives the screen back that was held while the host's payment was about to open. */
  release(): void;
}
let last: Last | undefined;

function hear({ result }: { result: string }) {
  if (!last) return;
  const { service, key, ended, release } = last;
  release();
  const paid = result === '1';
  // For a covered service a refusal may be another one's.
  const isClear = isInFront(service);
  const { [key]: _, ...others } = getState().orders;
  if (paid || isClear) setState({ orders: paid ? { ...others, [key]: 'paid' } : others });
  last = paid ? undefined : { ...last, ended: () => {} };
  setState({ opens: undefined });
  ended(isClear ? paid : undefined);
  changes.note();
}
let listens = false;

const send = <P extends Payment>({ host }: Service, payment: P, order: HostOps[P]) =>
  host.send(payment, order);

/** The host shows a payment within this time; another one waits for it. */
const OPENING = 5000;

/**
 * Hands an order to the host's payment: `const { pay, paying, isHanded } = usePayment(paid => ...)`, then
 * `pay('weixinAppointment', orderId)`. An order that was paid, or may have been, is never handed over again. While it
 * is there, the screen hears how its payment ended: with nothing when only the platform knows.
 */
export function usePayment(ended?: (paid?: boolean) => void) {
  const service = useService();
  const { opens } = useHanded();
  const latest = useRef(ended);
  useEffect(() => {
    latest.current = ended;
    return () => {
      latest.current = undefined;
    };
  });

  /** `handOver` where a screen has a way of its own to the host's payment. */
  const pay = <P extends Payment>(
    payment: P,
    order: HostOps[P],
    handOver: (service: Service, payment: P, order: HostOps[P]) => void = send,
  ) => {
    const key = keyOf(service, payment, idOf(order));
    if (getState().opens === service || isHeld(service, key)) return service.toast('正在支付，不能重复支付');
    if (!listens) host.on('alipayResult_ios', hear);
    listens = true;
    // The host shows one payment at a time, and above whatever is in front.
    whenInFront(service, () => {
      const release = service.startWork();
      last = { service, key, release, ended: paid => latest.current?.(paid) };
      setState(({ orders }) => ({
        orders: { ...whileOpen(orders), [key]: service },
        opens: service,
      }));
      setTimeout(() => {
        release();
        if (getState().opens === service) setState({ opens: undefined });
      }, OPENING);
      handOver(service, payment, order);
    });
  };
  const isHanded = (payment: Payment, order: HostOps[Payment]) =>
    isHeld(service, keyOf(service, payment, idOf(order)));
  return { pay, paying: opens === service, isHanded };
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
  const service = useService();
  useHanded();
  const [asked, setAsked] = useState(0);
  const confirming = unpaid.filter(order => isHeld(service, keyOf(service, kind, order)));
  const wait = Math.min(LONGEST_WAIT, FIRST_WAIT * 1.5 ** asked);
  const ask = async () => {
    if (navigation?.isFocused() !== false) await renew();
    setAsked(asked + 1);
  };
  const waits = confirming.length > 0;
  useTimer(ask, waits ? wait : undefined, asked);
  const latest = useRef(renew);
  latest.current = renew;
  // Who comes back to a list sees what another screen has learned meanwhile.
  useEffect(
    () => (waits ? navigation?.addListener('focus', () => void latest.current()) : undefined),
    [navigation, waits],
  );
  return (order: string) => confirming.includes(order);
}
