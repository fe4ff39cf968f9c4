import { Button, ButtonRow, Foot } from '../views';
import type { Bill } from '../with-host/payment';

interface PaymentFootProps {
  /** The order's payment details from the platform; `undefined` until they have loaded. */
  bill?: Bill;
  /** True if the order may have been paid and is awaiting confirmation. */
  confirming: boolean;
  /** True while the app waits for the host to open its payment screen. */
  paying: boolean;
  /**
   * True if the app's own payment countdown has ended. The pay button stays enabled, because only the platform knows
   * whether the order has really expired.
   */
  isOver: boolean;
  /** The label of the pay button. */
  text: string;
  pay(): void;
  /**
   * The label and press handler of the "view order" button. This button replaces the pay button when no payment is due
   * in the app, or while `confirming` is true.
   */
  look: readonly [text: string, press: () => void];
  /** Called by the "book again" button (重新预约), which is offered for an expired or cancelled order. */
  again(): void;
}

/** The footer of a payment screen, with buttons to pay, view the order or book again. */
export function PaymentFoot({ bill, confirming, paying, isOver, text, pay, look, again }: PaymentFootProps) {
  const { state = 'due' } = bill ?? {};
  const isLate = state === 'over' || (state === 'due' && isOver);
  const isOff = state === 'cancelled' || state === 'ranOut';
  const isDue = (state === 'due' || isLate) && !confirming;
  return (
    <Foot>
      <ButtonRow>
        {isDue ? (
          <Button
            text={isLate ? '预约单超时' : paying ? '支付中...' : text}
            kind={isLate ? 'plain' : 'main'}
            wide
            disabled={paying}
            press={pay}
          />
        ) : (
          <Button text={look[0]} kind={isOff ? 'plain' : 'main'} wide press={look[1]} />
        )}
        {(isLate || isOff) && !confirming && <Button text="重新预约" kind="main" wide press={again} />}
      </ButtonRow>
    </Foot>
  );
}
