import { create } from 'zustand';
import { platform } from '../device/platform';
import { host } from '../host';
import { changes } from '../request/changes';
import { withCents } from '../rules/money';
import type { Service } from '../service';
import { isInFront, isRunning } from '../service/serviceStack';
import { type Bill, type ConfirmationStatus, isCancelled, isUnpaid } from './bill';
import { type PaymentMethod, paymentMethods } from './methods';

/** A payment request that is passed to the host. */
export interface Payment extends Pick<Bill, 'kind' | 'orderId' | 'isSurcharge'> {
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
  | { status: 'opening' | 'open' | 'refused'; payment: PendingPayment; service: Service; hideBusy(): void };

/** Payment state shared by all services, because the same order may be shown in several of them. */
export const usePaymentStore = create<{
  pendingPayments: readonly PendingPayment[];
  hostState: HostPaymentState;
}>(() => ({
  pendingPayments: [],
  hostState: { status: 'idle' },
}));
const { getState, setState } = usePaymentStore;

/** How long to wait for the host to open its payment screen, in milliseconds. */
const OPENING_TIMEOUT = 5000;
/** How long to wait for the platform to confirm a payment, in milliseconds. After that, the user can pay again. */
const CONFIRMATION_TIMEOUT = 5 * 60_000;

export const isOpening = (state: HostPaymentState): state is Exclude<HostPaymentState, { status: 'idle' }> =>
  state.status === 'opening' && isRunning(state.service);
const isRecent = ({ updatedAt }: PendingPayment) => Date.now() - updatedAt < CONFIRMATION_TIMEOUT;

const pendingPaymentFor = ({ launch }: Service, { kind, orderId }: Pick<Bill, 'kind' | 'orderId'>) =>
  getState().pendingPayments.find(
    payment => payment.userId === launch.userId && payment.kind === kind && payment.orderId === orderId,
  );
const pendingPaymentsExcept = (excluded?: PendingPayment) =>
  getState().pendingPayments.filter(payment => payment !== excluded);

export function confirmationStatusOf(service: Service, bill: Bill): ConfirmationStatus {
  const { hostState } = getState();
  const pendingPayment = pendingPaymentFor(service, bill);
  if (isOpening(hostState) && hostState.payment === pendingPayment) return undefined;
  if (isCancelled(bill)) return pendingPayment || bill.state === 'ranOut' ? 'tooLate' : undefined;
  // Only inspections and surcharges can get a new charge while unpaid. Any other order's amount may differ just because
  // the platform first omitted the price or the delivery fee.
  const isSameCharge =
    !(bill.kind === 'inspection' || bill.isSurcharge) ||
    bill.amount === undefined ||
    withCents(bill.amount) === withCents(pendingPayment?.amount);
  const isForThisBill = !!pendingPayment && !pendingPayment.isSurcharge === !bill.isSurcharge && isSameCharge;
  return isUnpaid(bill) && isForThisBill && isRecent(pendingPayment) ? 'confirming' : undefined;
}

/**
 * Removes an order's pending payment when `bill` shows that the payment is out of date. Otherwise the order's next bill
 * could appear to be paid already. `receivedAt` is the time at which `bill` arrived from the platform.
 */
export function reconcilePayment(service: Service, bill: Bill, receivedAt: Date) {
  const pendingPayment = pendingPaymentFor(service, bill);
  // Ignore a bill that arrived before the payment was made. Also ignore a cancelled order (`isCancelled`), because
  // `confirmationStatusOf` needs the pending payment to report "tooLate".
  if (!pendingPayment || pendingPayment.updatedAt > receivedAt.getTime() || isCancelled(bill)) return;
  // The pending payment is out of date if there is nothing left to pay in the app, or if the payment and `bill` are for
  // different charges (the original charge and the surcharge).
  if (!isUnpaid(bill) || !pendingPayment.isSurcharge !== !bill.isSurcharge)
    setState({ pendingPayments: pendingPaymentsExcept(pendingPayment) });
}

function onPaymentResult({ result }: { result: string }) {
  const { hostState } = getState();
  if (hostState.status === 'opening' || hostState.status === 'open') {
    const { payment, service, hideBusy } = hostState;
    hideBusy();
    const isPaid = result === '1';
    // The host's result doesn't identify the order, so it may not belong to this payment (`payment`).
    // Accept a success if the payment is recent or its service is on screen.
    // Accept a failure only if the payment is recent and its service is on screen.
    const belongsToPayment = isPaid
      ? isRecent(payment) || isInFront(service)
      : isRecent(payment) && isInFront(service);
    if (belongsToPayment && isPaid)
      setState({
        pendingPayments: [...pendingPaymentsExcept(payment), { ...payment, updatedAt: Date.now() }],
      });
    else if (belongsToPayment) setState({ pendingPayments: pendingPaymentsExcept(payment) });
    setState({
      hostState: belongsToPayment && !isPaid ? { ...hostState, status: 'refused' } : { status: 'idle' },
    });
  }
  changes.notify();
}
let isListening = false;

export function startPayment(service: Service, payment: Payment): PendingPayment {
  if (!isListening) host.on('alipayResult_ios', onPaymentResult);
  isListening = true;
  const pendingPayment = { ...payment, userId: service.launch.userId, updatedAt: Date.now() };
  const hostState = {
    status: 'opening',
    payment: pendingPayment,
    service,
    hideBusy: service.showBusy(),
  } as const;
  setState({
    hostState,
    pendingPayments: [...pendingPaymentsExcept(pendingPaymentFor(service, payment)), pendingPayment],
  });
  setTimeout(() => {
    hostState.hideBusy();
    if (getState().hostState === hostState) setState({ hostState: { ...hostState, status: 'open' } });
  }, OPENING_TIMEOUT);
  sendToHost(service, payment);
  return pendingPayment;
}

function sendToHost(
  { host }: Service,
  { kind, method, orderId, amount, isSurcharge, isOnDetailScreen }: Payment,
) {
  const operation = paymentMethods[method].operations[kind];
  if (!operation) return;
  if (kind === 'nursing') {
    const costType = isSurcharge ? '2' : '1';
    return host.send(operation, { orderId, costType, payAmount: String(amount), serviceCode: '10185' });
  }
  // The iOS host may provide a native payment module. Prefer that module when the user pays on a prescription's detail
  // screen (`isOnDetailScreen`).
  const hasNativeModule = operation === 'weixinPrescription' || operation === 'alipayPrescription';
  const module =
    isOnDetailScreen && hasNativeModule && platform === 'ios'
      ? host.modules.QLVRPayModule?.[operation]
      : undefined;
  if (module) module(operation, orderId);
  else host.send(operation, orderId);
}
