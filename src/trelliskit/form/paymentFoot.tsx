import { Button, ButtonRow, Foot } from '../views';
import type { Bill } from '../with-host/payment';

interface PaymentFootProps {
  /** The order's payment details from the platform; `undefined` until they have loaded. */
  bill?: Bill;
  /** True if the order may have been paid and is awaiting confirmation. */
  confirming: boolean;
  /** True while the host's payment is being started. */
  paying: boolean;
  /** True if the time to pay is up by the phone's clock. The button stays enabled, since the platform decides. */
  isOver: boolean;
  /** The label of the pay button. */
  text: string;
  pay(): void;
  /** The label and handler of the button that opens the order, or the list that contains it. */
  look: readonly [text: string, press: () => void];
  /** Starts a new order to replace one that can no longer be paid. */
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
