import type { Load } from '../../trelliskit/screens/load';
import { usePaid } from '../../trelliskit/with-host/payment';
import { isUnpaid, type NursingOrder, paidAs } from './order';

/** Whether an order was paid, or may have been, though the platform still calls it unpaid. */
export function useConfirming(load: Pick<Load<unknown>, 'reload'>, orders: readonly NursingOrder[] = []) {
  const isPaid = usePaid('NurService', load, orders.filter(isUnpaid).map(paidAs));
  return (order: NursingOrder) => isPaid(paidAs(order));
}
