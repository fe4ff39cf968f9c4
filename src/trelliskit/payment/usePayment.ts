import { useEffect, useEffectEvent, useRef } from 'react';
import type { DialogOptions } from '../overlay';
import type { Result } from '../rules/result';
import { type Service, useService } from '../service';
import { useSubmit } from '../service/hooks';
import { isInFront } from '../service/serviceStack';
import { type Bill, isOutstanding } from './bill';
import type { PaymentMethod } from './methods';
import { confirmCancellation, recheckBill } from './orderChecks';
import { isOpening, type Payment, type PendingPayment, usePaymentStore } from './paymentStore';
import { startPayment } from './startPayment';
import { type ReloadableData, usePaymentStatus } from './usePaymentStatus';

/** The functions that a feature module provides so that its orders can be paid and cancelled. */
export interface PaymentAdapter<O> {
  /** Must fail if the response has no status, because a pending payment would otherwise seem to be settled. */
  load(service: Service, orderId: string): Promise<Result<O>>;
  billOf(order: O): Bill;
  /**
   * Returns the cancellation prompt, or `undefined` if the order can't be cancelled. The prompt's second button must be
   * the one that confirms.
   */
  cancelPrompt?(order: O): DialogOptions | undefined;
}

export interface PaymentOptions<O> {
  /** The order that the screen shows, with the function that reloads it. */
  order?: ReloadableData & { data?: O };
  /** Called when a payment started by this screen is refused by the host or confirmed by the platform. */
  onEnd?(outcome: 'refused' | 'paid', payment: Payment): void;
  /**
   * Opens the order's screen. Called if the user tries to pay a bill that has changed or can no longer be paid. Without
   * this callback, a dialog explains the problem.
   */
  openOrder?(bill: Bill): void;
  /** Called after the user has closed the dialog which says that the payment deadline has passed. */
  onOverdue?(): void;
}

const noOrder = { reload: async () => {} };

/**
 * Returns functions to pay for an order and to ask the user to confirm its cancellation. Both functions reload the
 * order before going ahead, because the screen's data may be stale.
 */
export function usePayment<O>(paymentAdapter: PaymentAdapter<O>, options: PaymentOptions<O> = {}) {
  const { order, onEnd } = options;
  const service = useService();
  const { hostState } = usePaymentStore();
  const bill = order?.data && paymentAdapter.billOf(order.data);
  const paymentStatusOf = usePaymentStatus(order ?? noOrder, bill ? [bill] : []);

  /** The payment that this screen has started, until it ends. */
  const startedPayment = useRef<PendingPayment>(undefined);
  const isRefused = hostState.status === 'refused' && hostState.payment === startedPayment.current;
  const notifyEnd = useEffectEvent(() => {
    const payment = startedPayment.current;
    const hasEnded = isRefused || (!!bill && !isOutstanding(bill));
    if (!payment || !hasEnded) return;
    startedPayment.current = undefined;
    if (isRefused) onEnd?.('refused', payment);
    else if (bill?.state === 'paid') onEnd?.('paid', payment);
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: run only if the host refuses or the bill's state changes
  useEffect(notifyEnd, [isRefused, bill?.state]);

  const pay = useSubmit(
    async (shownBill: Bill, method: PaymentMethod = 'wechat', isOnDetailScreen?: boolean) => {
      const isInProgress = () =>
        isOpening(usePaymentStore.getState().hostState) || paymentStatusOf(shownBill) === 'confirming';
      const showInProgressToast = () => service.toast('正在支付，不能重复支付');
      if (isInProgress()) return showInProgressToast();
      const currentBill = await recheckBill(service, paymentAdapter, shownBill, options);
      if (currentBill?.amount === undefined) return;
      // Check again, because the late result of an earlier payment may have arrived while the bill was reloading.
      if (isInProgress()) return showInProgressToast();
      // Pay only if this service is still visible, because the user may have left while the bill was reloading. The
      // host's payment screen must not open over another service.
      if (!isInFront(service)) return;
      const { kind, orderId, isSurcharge, amountForHost } = shownBill;
      const { amount } = currentBill;
      const payment = { kind, method, orderId, amount, amountForHost, isSurcharge, isOnDetailScreen };
      startedPayment.current = startPayment(service, payment);
    },
  );

  return {
    bill,
    paymentStatusOf,
    pay,
    /** Whether the host is about to open its payment screen for this service. */
    isOpeningPayment: isOpening(hostState) && hostState.service === service,
    recheckBill: (shownBill: Bill) => recheckBill(service, paymentAdapter, shownBill, options),
    confirmCancellation: (shownOrder: O) => confirmCancellation(service, paymentAdapter, shownOrder),
  };
}
