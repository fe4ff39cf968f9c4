import { create } from 'zustand';
import { persist } from 'zustand/middleware';
import { listOf } from '../rules/json';
import { withCents } from '../rules/money';
import type { Service } from '../service';
import { isRunning } from '../service/serviceStack';
import { JsonStorage } from '../storage';
import { PENDING_PAYMENTS_KEY } from '../storage/account';
import { type Bill, type ConfirmationStatus, isCancelled, isOutstanding, isSameCharge } from './bill';
import type { PaymentMethod } from './methods';

/** A payment request that is passed to the host. */
export interface Payment extends Pick<Bill, 'kind' | 'orderId' | 'isSurcharge' | 'amountForHost'> {
  method: PaymentMethod;
  amount: number;
  /** True if the user pays for a prescription directly on its detail screen. */
  isOnDetailScreen?: boolean;
}

/**
 * A payment that was passed to the host. The payment stays pending even if the host reports success, because only the
 * platform can confirm that the order is paid.
 */
export interface PendingPayment extends Payment {
  userId: unknown;
  /** When the payment was passed to the host. If the host reports success, this becomes the time of that report. */
  updatedAt: number;
}

/**
 * The state of the host's payment screen, which shows one payment at a time. The host's payment result doesn't identify
 * the order, so this state also records which payment is in progress.
 */
type HostPaymentState =
  | { status: 'idle' }
  /**
   * A payment was passed to the host. `status` is one of:
   * - "opening": the host is about to show its payment screen.
   * - "open": the host has sent no result yet. The user may already have left the payment screen.
   * - "refused": the host reported that the payment wasn't made.
   */
  | {
      status: 'opening' | 'open' | 'refused';
      payment: PendingPayment;
      /** An earlier payment for the same order that was still pending. The host may yet report its result. */
      earlierPayment?: PendingPayment;
      service: Service;
      hideBusy(): void;
    };

/** How long to wait for the platform to confirm a payment, in milliseconds. After that, the user can pay again. */
const CONFIRMATION_TIMEOUT = 5 * 60_000;

/** `Math.abs` excludes times far in the future, which occur if the phone's clock has been set back. */
export const isRecent = ({ updatedAt }: PendingPayment) =>
  Math.abs(Date.now() - updatedAt) < CONFIRMATION_TIMEOUT;

interface PaymentState {
  pendingPayments: readonly PendingPayment[];
  hostState: HostPaymentState;
}

/**
 * Payment state shared by all services, because the same order may be shown in several of them. Recent payments are also
 * kept on the phone: the system may end the app while the user pays in another app, and the user could then pay twice.
 */
export const usePaymentStore = create<PaymentState>()(
  persist((): PaymentState => ({ pendingPayments: [], hostState: { status: 'idle' } }), {
    name: PENDING_PAYMENTS_KEY,
    storage: {
      getItem: async key => ({ state: await JsonStorage.get(key) }),
      setItem: (key, { state }) => JsonStorage.save(key, state).catch(() => {}),
      removeItem: key => JsonStorage.delete(key),
    },
    partialize: ({ pendingPayments }): unknown => pendingPayments.filter(isRecent),
    merge: (storedPayments, state) => ({
      ...state,
      pendingPayments: [...state.pendingPayments, ...listOf<PendingPayment>(storedPayments).filter(isRecent)],
    }),
    // Save once after loading, which deletes the outdated payments from the phone.
    onRehydrateStorage: () => () => {
      setState({});
    },
  }),
);
const { getState, setState } = usePaymentStore;

export const isOpening = (state: HostPaymentState): state is Exclude<HostPaymentState, { status: 'idle' }> =>
  state.status === 'opening' && isRunning(state.service);

export const pendingPaymentFor = (
  { launch }: Service,
  { kind, orderId }: Pick<Bill, 'kind' | 'orderId'>,
): PendingPayment | undefined =>
  getState().pendingPayments.find(
    payment => payment.userId === launch.userId && payment.kind === kind && payment.orderId === orderId,
  );

export const pendingPaymentsExcept = (excluded?: PendingPayment) =>
  getState().pendingPayments.filter(payment => payment !== excluded);

/** Returns whether a pending payment is for the charge that `bill` shows, and not for an earlier or a later one. */
function isPaymentOf(bill: Bill, payment: PendingPayment): boolean {
  if (!isSameCharge(payment, bill)) return false;
  // A different amount means a new charge only for inspections and surcharges. For other orders, the platform may just
  // have omitted the price or the delivery fee at first.
  const canGetNewCharge = bill.kind === 'inspection' || bill.isSurcharge;
  if (!canGetNewCharge || bill.amount === undefined) return true;
  return withCents(bill.amount) === withCents(payment.amount);
}

export function confirmationStatusOf(service: Service, bill: Bill): ConfirmationStatus {
  const { hostState } = getState();
  const pendingPayment = pendingPaymentFor(service, bill);
  if (isOpening(hostState) && hostState.payment === pendingPayment) return undefined;
  if (isCancelled(bill)) return pendingPayment || bill.state === 'expired' ? 'tooLate' : undefined;
  if (!pendingPayment || !isOutstanding(bill) || !isRecent(pendingPayment)) return undefined;
  return isPaymentOf(bill, pendingPayment) ? 'confirming' : undefined;
}

/**
 * Removes an order's pending payment when `bill` shows that the payment is out of date. Otherwise the order's next bill
 * could appear to be paid already. `requestedAt` is the time at which `bill` was requested from the platform.
 */
export function reconcilePayment(service: Service, bill: Bill, requestedAt: Date) {
  const pendingPayment = pendingPaymentFor(service, bill);
  // Ignore a bill that was requested before the payment was made. Also ignore a cancelled order (`isCancelled`), because
  // `confirmationStatusOf` needs the pending payment to report "tooLate".
  if (!pendingPayment || pendingPayment.updatedAt > requestedAt.getTime() || isCancelled(bill)) return;
  // Keep the payment while the order's status is unknown. Otherwise the user could pay twice.
  if (bill.state === 'unknown') return;
  // The pending payment is out of date if there is nothing left to pay in the app, or if the payment and `bill` are for
  // different charges (the original charge and the surcharge).
  if (!isOutstanding(bill) || !isSameCharge(pendingPayment, bill))
    setState({ pendingPayments: pendingPaymentsExcept(pendingPayment) });
}
