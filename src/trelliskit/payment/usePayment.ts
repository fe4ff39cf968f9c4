import { useEffect, useEffectEvent, useRef } from 'react';
import type { DialogOptions } from '../overlay';
import { changes } from '../request/changes';
import { normalizeTime } from '../rules/dates';
import { isSameValue } from '../rules/json';
import { formatMoney, withCents } from '../rules/money';
import type { Result } from '../rules/result';
import { type Service, useService } from '../service';
import { useSubmit } from '../service/hooks';
import { isInFront } from '../service/serviceStack';
import { type Bill, isUnpaid } from './bill';
import { isOpening, type Payment, type PendingPayment, startPayment, usePaymentStore } from './hostPayment';
import type { PaymentMethod } from './methods';
import { type ReloadableData, usePaymentStatus } from './usePaymentStatus';

/** The functions that a feature module provides so that its orders can be paid and cancelled. */
export interface Payable<O> {
  /** Loads an order from the platform. */
  load(service: Service, orderId: string): Promise<Result<O>>;
  billOf(order: O): Bill;
  /**
   * Returns the cancellation prompt, or `undefined` if the order can't be cancelled. The prompt's second button must be
   * the one that confirms.
   */
  cancelPrompt?(order: O): DialogOptions | undefined;
}

interface PaymentOptions<O> {
  /** The order that the screen shows, with the function that reloads it. */
  order?: ReloadableData & { data?: O };
  /** Called when a payment started by this screen is refused by the host or confirmed by the platform. */
  onEnd?(outcome: 'refused' | 'paid', payment: Payment): void;
  /**
   * Opens the order's screen. Called if the user tries to pay a bill that has changed or can no longer be paid. Without
   * this callback, a dialog explains the problem.
   */
  openOrder?(bill: Bill): void;
}

const noOrder = { reload: async () => {} };
/** Builds a dialog that explains why an action wasn't carried out. */
const infoDialogOf = (title: string) => ({ title, buttons: ['我知道了'] });

/** Returns a message explaining why the bill can't be paid as shown, or `undefined` if it can. */
function paymentProblemOf(currentBill: Bill | undefined, shownBill: Bill): string | undefined {
  switch (currentBill?.state) {
    case 'paid':
      return '订单已支付，无需重复支付';
    case 'cancelled':
    case 'ranOut':
      return '订单已取消，不能支付';
    case 'over':
      return '订单已超过支付时间，不支持此操作';
    case 'due':
      if (currentBill.amount === undefined) break;
      if (
        withCents(currentBill.amount) !== withCents(shownBill.amount) ||
        !currentBill.isSurcharge !== !shownBill.isSurcharge
      )
        return `应付金额为${formatMoney(currentBill.amount)}，请确认后再支付`;
      return shownBill.time !== undefined &&
        normalizeTime(currentBill.time ?? '') !== normalizeTime(shownBill.time)
        ? '预约时间已变更，请确认后再支付'
        : undefined;
    case 'elsewhere':
      return '订单状态已变化，不能在线支付';
  }
  return '费用暂时无法确认，不能在线支付';
}

/**
 * Returns functions to pay for an order and to ask the user to confirm its cancellation. Both functions reload the
 * order before going ahead, because the screen's data may be stale.
 */
export function usePayment<O>(payable: Payable<O>, { order, onEnd, openOrder }: PaymentOptions<O> = {}) {
  const service = useService();
  const { showDialog, busy, showError, toast } = service;
  const { hostState } = usePaymentStore();
  const bill = order?.data && payable.billOf(order.data);
  const paymentStatusOf = usePaymentStatus(order ?? noOrder, bill ? [bill] : []);

  const ownPayment = useRef<PendingPayment>(undefined);
  const isRefused = hostState.status === 'refused' && hostState.payment === ownPayment.current;
  const notifyEnd = useEffectEvent(() => {
    const payment = ownPayment.current;
    if (!payment || (!isRefused && (!bill || isUnpaid(bill)))) return;
    ownPayment.current = undefined;
    if (isRefused) onEnd?.('refused', payment);
    else if (bill?.state === 'paid') onEnd?.('paid', payment);
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: run only if the host refuses or the bill's state changes
  useEffect(notifyEnd, [isRefused, bill?.state]);

  /**
   * Reloads the bill before payment, and returns it if it is unchanged and still payable. Otherwise, returns
   * `undefined` after showing a message or calling `openOrder`.
   */
  const recheckBill = async (shownBill: Bill): Promise<Bill | undefined> => {
    const result = await busy(payable.load(service, shownBill.orderId));
    if (!result.ok) return void showError(result);
    const currentBill = result.data && payable.billOf(result.data);
    const problem = paymentProblemOf(currentBill, shownBill);
    if (!problem) return currentBill;
    changes.notify();
    if (openOrder) openOrder(shownBill);
    else await showDialog(infoDialogOf(problem));
    return undefined;
  };

  const pay = useSubmit(
    async (shownBill: Bill, method: PaymentMethod = 'wechat', isOnDetailScreen?: boolean) => {
      const isInProgress = () =>
        isOpening(usePaymentStore.getState().hostState) || paymentStatusOf(shownBill) === 'confirming';
      const refuse = () => toast('正在支付，不能重复支付');
      if (isInProgress()) return refuse();
      const { amount } = (await recheckBill(shownBill)) ?? {};
      // Check again, because the late result of an earlier payment may have arrived while the bill was reloading.
      if (amount !== undefined && isInProgress()) return refuse();
      const { kind, orderId, isSurcharge } = shownBill;
      // Pay only if this service is still visible, because the user may have left while the bill was reloading. The
      // host's payment screen must not open over another service.
      if (amount !== undefined && isInFront(service))
        ownPayment.current = startPayment(service, {
          kind,
          method,
          orderId,
          amount,
          isSurcharge,
          isOnDetailScreen,
        });
    },
  );

  const cancelPromptFor = (currentOrder: O): DialogOptions | undefined => {
    const prompt = payable.cancelPrompt?.(currentOrder);
    if (!prompt) return undefined;
    const currentBill = payable.billOf(currentOrder);
    const refundPrefix =
      currentBill.state === 'paid' ? '已支付的' : paymentStatusOf(currentBill) && '如已付款，';
    const text = [prompt.text, refundPrefix && `${refundPrefix}费用按医院的退费规定处理。`]
      .filter(Boolean)
      .join('\n');
    return { ...prompt, text };
  };
  /**
   * Asks the user to confirm a cancellation, then reloads the order. Asks again if the reloaded order needs a different
   * prompt. Returns the reloaded order, or `undefined` if the cancellation must not go ahead.
   */
  const confirmCancellation = async (shownOrder: O): Promise<O | undefined> => {
    for (let currentOrder = shownOrder; ; ) {
      const prompt = cancelPromptFor(currentOrder);
      if (!prompt) return void (await showDialog(infoDialogOf('订单状态已变化，不能取消')));
      if ((await showDialog(prompt)) !== 1) return undefined;
      const result = await busy(payable.load(service, payable.billOf(currentOrder).orderId));
      if (!result.ok) return void showError(result);
      if (!result.data) return void (await showDialog(infoDialogOf('订单状态暂时无法确认，请稍后重试')));
      if (isSameValue(prompt, cancelPromptFor(result.data))) return result.data;
      changes.notify();
      currentOrder = result.data;
    }
  };

  const isPaying = isOpening(hostState) && hostState.service === service;
  return { bill, paymentStatusOf, pay, isPaying, recheckBill, confirmCancellation };
}
