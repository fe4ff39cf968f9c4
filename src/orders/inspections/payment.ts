import { usePayment } from '../../trelliskit/host/payment';
import { toast } from '../../trelliskit/overlay';

/** Pays for orders, one at a time; `paid` is the last, which the platform may not know of yet. */
export function useOrderPayment(done: () => void) {
  const { pay, paying, paid } = usePayment(done);
  return {
    paid,
    pay: (orderId: string) => (paying ? toast('正在支付，不能重复支付') : pay('weixinInspection', orderId)),
  };
}
