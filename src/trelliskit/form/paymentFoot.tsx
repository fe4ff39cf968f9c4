import { Button, ButtonRow, Foot } from '../views';
import type { Bill } from '../with-host/payment';

interface PaymentFootProps {
  /** What the platform says of the order; nothing before it has. */
  bill?: Bill;
  /** It may have been paid. */
  confirming: boolean;
  /** The host is about to ask for the money. */
  paying: boolean;
  /** By the phone's clock there is no time left; the platform has the last word when it is tapped. */
  isOver: boolean;
  /** What pays. */
  text: string;
  pay(): void;
  /** Shows the order, or where it stands among others. */
  look: readonly [text: string, press: () => void];
  /** Makes another order in place of one that can't be paid any more. */
  again(): void;
}

/** The next step of a page on which something is paid: paying, or the way on. */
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
