import { useEffect, useRef, useState } from 'react';
import { platform } from '../device/platform';
import { useTimer } from '../screens/hooks';
import { defineModel } from '../screens/model';
import { session, useSession, whenInFront } from '../session';
import { host } from '.';
import type { HostOps, Payments } from './operations';

type Payment = keyof Payments;

/** The host doesn't say whose payment has ended: it is that of the screen that asked for one last. */
let payer: object | undefined;

/** The order that the host was paid for last, as it was handed over: the platform may hear of it later. */
const lastPaid = defineModel({ paid: undefined as unknown }, set => ({
  is: (paid: unknown) => set({ paid }),
}));

/** Without a result the order can be handed over again after a while. */
const patience = (payment: Payment) => (payment.endsWith('Inspection') ? 3000 : 5000);

/**
 * Hands an order to the host's payment: `const { pay, paying } = usePayment(paid => ...)`, then
 * `pay('weixinAppointment', orderId)`. Further taps do nothing while it is `paying`. The screen hears of its own
 * payment only: whether the order was paid, or nothing when another service was in front by then and only the
 * platform knows. `paid` is the order that the service's screens have paid last: the platform may not know of it yet.
 */
export function usePayment(ended: (paid?: boolean) => void) {
  const own = useSession();
  const [me] = useState(() => ({}));
  const [wait, setWait] = useState<number>();
  const { paid } = lastPaid.use();
  const handed = useRef<unknown>(undefined);
  const waiting = useRef(false);
  const latest = useRef(ended);
  latest.current = ended;

  const rest = () => {
    waiting.current = false;
    setWait(undefined);
  };
  useTimer(rest, wait);

  // biome-ignore lint/correctness/useExhaustiveDependencies: `rest` does the same each time
  useEffect(() => {
    let gone = false;
    const stop = host.on('alipayResult_ios', ({ result }) => {
      if (payer !== me) return;
      payer = undefined;
      const isPaid = own === session ? result === '1' : undefined;
      whenInFront(own, () => {
        if (gone) return;
        rest();
        if (isPaid) lastPaid.is(handed.current);
        latest.current(isPaid);
      });
    });
    return () => {
      gone = true;
      stop();
    };
  }, [own, me]);

  const pay = <P extends Payment>(payment: P, order: HostOps[P]) => {
    if (waiting.current) return;
    waiting.current = true;
    setWait(patience(payment));
    payer = me;
    handed.current = order;
    handOver(payment, order);
  };
  return { pay, paying: wait !== undefined, paid };
}

function handOver<P extends Payment>(payment: P, order: HostOps[P]) {
  // iOS hosts have a module of their own for prescriptions.
  const prescription = payment as 'weixinPrescription' | 'alipayPrescription';
  const payPrescription = platform === 'ios' ? host.modules.QLVRPayModule?.[prescription] : undefined;
  if (payPrescription) payPrescription(payment, String(order));
  else host.send(payment, order);
}
