import { Button, ButtonRow, Footer } from '../views';
import { type Bill, isCancelled } from './bill';

interface PaymentFooterProps {
  /** The order's payment details from the platform; `undefined` until they have loaded. */
  bill?: Bill;
  /** True if the order may have been paid and is awaiting confirmation. */
  isConfirming: boolean;
  /** True while the app waits for the host to open its payment screen. */
  isOpeningPayment: boolean;
  /**
   * True if the app's own payment countdown has ended. The pay button stays enabled, because only the platform knows
   * whether the order has really expired.
   */
  isCountdownOver: boolean;
  /** The label of the pay button. */
  payButtonText: string;
  onPay(): void;
  /**
   * The label and press handler of the "view order" button. This button replaces the pay button when no payment is due
   * in the app, or while `isConfirming` is true.
   */
  viewOrderButton: readonly [text: string, onPress: () => void];
  /** Called by the "book again" button (重新预约), which is offered for an expired or cancelled order. */
  onBookAgain(): void;
}

/** The footer of a payment screen, with buttons to pay, view the order or book again. */
export function PaymentFooter({
  bill,
  isConfirming,
  isOpeningPayment,
  isCountdownOver,
  payButtonText,
  onPay,
  viewOrderButton,
  onBookAgain,
}: PaymentFooterProps) {
  const { state = 'due' } = bill ?? {};
  const isOverdue = state === 'overdue' || (state === 'due' && isCountdownOver);
  const wasCancelled = !!bill && isCancelled(bill);
  const showsPayButton = (state === 'due' || isOverdue) && !isConfirming;
  const payText = isOpeningPayment ? '支付中...' : payButtonText;
  return (
    <Footer>
      <ButtonRow>
        {showsPayButton ? (
          <Button
            text={isOverdue ? '预约单超时' : payText}
            kind={isOverdue ? 'plain' : 'main'}
            wide
            disabled={isOpeningPayment}
            onPress={onPay}
          />
        ) : (
          <Button
            text={viewOrderButton[0]}
            kind={wasCancelled ? 'plain' : 'main'}
            wide
            onPress={viewOrderButton[1]}
          />
        )}
        {(isOverdue || wasCancelled) && !isConfirming && (
          <Button text="重新预约" kind="main" wide onPress={onBookAgain} />
        )}
      </ButtonRow>
    </Footer>
  );
}
