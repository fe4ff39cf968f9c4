import { deviceOS } from '../device/platform';
import { host } from '../host';
import { changes } from '../request/changes';
import type { Service } from '../service';
import { isInFront } from '../service/serviceStack';
import { paymentMethods } from './methods';
import {
  isRecent,
  type Payment,
  type PendingPayment,
  pendingPaymentFor,
  pendingPaymentsExcept,
  usePaymentStore,
} from './paymentStore';

const { getState, setState } = usePaymentStore;

/** How long to wait for the host to open its payment screen, in milliseconds. */
const OPENING_TIMEOUT = 5000;

let isListening = false;

/**
 * Passes a payment to the host, which opens its payment screen. The host doesn't report when that screen has opened, so
 * a loading indicator is shown for `OPENING_TIMEOUT` milliseconds, or until the host reports the payment's result.
 */
export function startPayment(service: Service, payment: Payment): PendingPayment {
  if (!isListening) host.on('alipayResult_ios', onPaymentResult);
  isListening = true;
  const pendingPayment = { ...payment, userId: service.launch.userId, updatedAt: Date.now() };
  const earlierPayment = pendingPaymentFor(service, payment);
  const hostState = {
    status: 'opening',
    payment: pendingPayment,
    earlierPayment,
    service,
    hideBusy: service.showBusy(),
  } as const;
  setState({
    hostState,
    pendingPayments: [...pendingPaymentsExcept(earlierPayment), pendingPayment],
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
  { kind, method, orderId, amount, amountForHost, isSurcharge, isOnDetailScreen }: Payment,
) {
  const operation = paymentMethods[method].operations[kind];
  if (!operation) return;
  if (kind === 'nursing') {
    const costType = isSurcharge ? '2' : '1';
    const payAmount = amountForHost ?? amount;
    host.send(operation, { orderId, costType, payAmount, serviceCode: '10185' });
    return;
  }
  // The iOS host may provide a native payment module. Prefer that module when the user pays on a prescription's detail
  // screen (`isOnDetailScreen`).
  const isPrescriptionPayment = operation === 'weixinPrescription' || operation === 'alipayPrescription';
  const payNatively =
    isOnDetailScreen && isPrescriptionPayment && deviceOS === 'ios'
      ? host.modules.QLVRPayModule?.[operation]
      : undefined;
  if (payNatively) payNatively(operation, orderId);
  else host.send(operation, orderId);
}

/** Handles the host's event for the end of a payment. The screens then reload, because an order may have been paid. */
function onPaymentResult({ result }: { result: string }) {
  const { hostState, pendingPayments } = getState();
  const hostReportsSuccess = result === '1';
  // If the account has another pending payment, the refusal may have been the late result of that one. The payment that
  // was marked as refused can then still succeed.
  const succeedsAfterRefusal =
    hostReportsSuccess &&
    hostState.status === 'refused' &&
    (!!hostState.earlierPayment ||
      pendingPayments.some(other => other.userId === hostState.payment.userId && isRecent(other)));
  if (hostState.status === 'opening' || hostState.status === 'open' || succeedsAfterRefusal) {
    const { payment, service, hideBusy } = hostState;
    hideBusy();
    // The host's result doesn't identify the order, so it may not belong to this payment (`payment`).
    // Accept a success if the payment is recent or its service is on screen.
    // Accept a failure only if the payment is recent and its service is on screen.
    const belongsToPayment = hostReportsSuccess
      ? isRecent(payment) || isInFront(service)
      : isRecent(payment) && isInFront(service);
    if (!belongsToPayment) setState({ hostState: { status: 'idle' } });
    else if (hostReportsSuccess)
      setState({
        hostState: { status: 'idle' },
        pendingPayments: [...pendingPaymentsExcept(payment), { ...payment, updatedAt: Date.now() }],
      });
    else
      setState({
        hostState: { ...hostState, status: 'refused' },
        pendingPayments: pendingPaymentsExcept(payment),
      });
  }
  changes.notify();
}
