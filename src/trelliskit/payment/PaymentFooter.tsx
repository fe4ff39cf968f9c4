import { Button, Footer } from '../views';
import type { Bill } from './bill';

interface PaymentFooterProps {
  /** The order's payment details from the platform; `undefined` until they have loaded. */
  bill?: Bill;
  /** True if the order may have been paid and is awaiting confirmation. */
  isConfirming: boolean;
  /** True while the app waits for the host to open its payment screen. */
  isOpeningPayment: boolean;
  /** True if the app's own payment countdown has ended. */
  isCountdownOver: boolean;
  payButtonText: string;
  onPay(): void;
}

/**
 * The footer of a payment screen, with the pay button. The button is inactive during a payment and when the time to pay
 * is over. Shows nothing if the order can't be paid here for another reason, for example because it has been paid.
 */
export function PaymentFooter({
  bill,
  isConfirming,
  isOpeningPayment,
  isCountdownOver,
  payButtonText,
  onPay,
}: PaymentFooterProps) {
  const { state = 'due' } = bill ?? {};
  const isTimeOver = state === 'overdue' || state === 'expired' || (state === 'due' && isCountdownOver);
  if (state !== 'due' && !isTimeOver) return null;
  const isPaying = isOpeningPayment || isConfirming;
  const inactiveText = isPaying ? '支付中...' : isTimeOver && '预约单超时';
  return (
    <Footer>
      <Button
        text={inactiveText || payButtonText}
        kind={isTimeOver ? 'plain' : 'main'}
        wide
        disabled={!!inactiveText}
        onPress={onPay}
      />
    </Footer>
  );
}
