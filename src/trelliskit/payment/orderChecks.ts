import { changes } from '../request/changes';
import { normalizeTime } from '../rules/dates';
import { formatMoney, withCents } from '../rules/money';
import type { Service } from '../service';
import { type Bill, isSameCharge } from './bill';
import type { PaymentAdapter, PaymentOptions } from './usePayment';

// Checks before a payment or a cancellation. The checks reload the order, because the screen's data may be stale.

/** Explains why a payment or a cancellation wasn't carried out. */
const showProblem = ({ showDialog }: Service, title: string) => showDialog({ title, buttons: ['我知道了'] });

/** Returns a message explaining why the bill can't be paid as shown, or `undefined` if it can. */
function paymentProblemOf(currentBill: Bill | undefined, shownBill: Bill): string | undefined {
  switch (currentBill?.state) {
    case 'paid':
      return '订单已支付，无需重复支付';
    case 'cancelled':
    case 'expired':
      return '订单已取消，不能支付';
    case 'overdue':
      return '订单已超过支付时间，不支持此操作';
    case 'notPayableHere':
    case 'unknown':
      return '订单状态已变化，不能在线支付';
  }
  if (currentBill?.amount === undefined) return '费用暂时无法确认，不能在线支付';
  if (withCents(currentBill.amount) !== withCents(shownBill.amount) || !isSameCharge(currentBill, shownBill))
    return `应付金额为${formatMoney(currentBill.amount)}，请确认后再支付`;
  if (
    shownBill.appointmentTime !== undefined &&
    normalizeTime(currentBill.appointmentTime ?? '') !== normalizeTime(shownBill.appointmentTime)
  )
    return '预约时间已变更，请确认后再支付';
  return undefined;
}

/**
 * Reloads the bill before payment, and returns it if it is unchanged and still payable. Otherwise, returns `undefined`
 * after showing a message or calling `openOrder`.
 */
export async function recheckBill<O>(
  service: Service,
  paymentAdapter: PaymentAdapter<O>,
  shownBill: Bill,
  { openOrder, onOverdue }: PaymentOptions<O>,
): Promise<Bill | undefined> {
  const result = await service.busy(paymentAdapter.load(service, shownBill.orderId));
  if (!result.ok) {
    service.showError(result);
    return undefined;
  }
  const currentBill = result.data && paymentAdapter.billOf(result.data);
  const problem = paymentProblemOf(currentBill, shownBill);
  if (!problem) return currentBill;
  changes.notify();
  if (openOrder) openOrder(shownBill);
  else {
    await showProblem(service, problem);
    if (currentBill?.state === 'overdue') onOverdue?.();
  }
  return undefined;
}

/**
 * Asks the user to confirm a cancellation, then reloads the order. Asks again if the order was paid in the meantime.
 * Returns the reloaded order, or `undefined` if the cancellation must not go ahead.
 */
export async function confirmCancellation<O>(
  service: Service,
  paymentAdapter: PaymentAdapter<O>,
  shownOrder: O,
): Promise<O | undefined> {
  const prompt = paymentAdapter.cancelPrompt?.(shownOrder);
  if (!prompt) {
    await showProblem(service, '订单状态已变化，不能取消');
    return undefined;
  }
  if ((await service.showDialog(prompt)) !== 1) return undefined;
  const result = await service.busy(paymentAdapter.load(service, paymentAdapter.billOf(shownOrder).orderId));
  if (!result.ok) {
    service.showError(result);
    return undefined;
  }
  const currentOrder = result.data;
  if (!currentOrder) {
    await showProblem(service, '订单状态暂时无法确认，请稍后重试');
    return undefined;
  }
  const isPaid = (order: O) => paymentAdapter.billOf(order).state === 'paid';
  if (paymentAdapter.cancelPrompt?.(currentOrder) && isPaid(currentOrder) === isPaid(shownOrder))
    return currentOrder;
  changes.notify();
  return confirmCancellation(service, paymentAdapter, currentOrder);
}
