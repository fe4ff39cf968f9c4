import type { OrderKind } from './methods';

/** An order's payment details, as reported by the platform. */
export interface Bill {
  kind: OrderKind;
  orderId: string;
  /** Whether this bill is a surcharge: an extra charge that is paid separately from the order's original charge. */
  isSurcharge?: boolean;
  /**
   * The bill's payment state. The less obvious values are:
   * - "overdue": the payment deadline has passed, but the platform hasn't cancelled the order yet.
   * - "expired": the order was cancelled because it wasn't paid in time.
   * - "notPayableHere": the order can't be paid in the app, or not yet.
   * - "unknown": the response lacks the order's status, or the app doesn't know that status.
   */
  state: 'due' | 'overdue' | 'paid' | 'cancelled' | 'expired' | 'notPayableHere' | 'unknown';
  /** The amount to pay. While it is `undefined` (unknown), the bill can't be paid. */
  amount?: number;
  /** The `amount` in the format that the host expects. Only nursing orders need this field. */
  amountForHost?: string | number;
  /** The time of the appointment being paid for. It is checked again before payment, in case it has changed. */
  appointmentTime?: string;
}

export const isOutstanding = ({ state }: Bill) => state === 'due' || state === 'overdue';
export const isCancelled = ({ state }: Bill) => state === 'cancelled' || state === 'expired';

/** Returns whether `a` and `b` are both for the order's original charge, or both for its surcharge. */
export const isSameCharge = (a: Pick<Bill, 'isSurcharge'>, b: Pick<Bill, 'isSurcharge'>) =>
  !!a.isSurcharge === !!b.isSurcharge;

/**
 * The payment outcome to show to the user, or `undefined` if there is nothing to show:
 * - "confirming": the order may have been paid, but the platform hasn't confirmed the payment yet.
 * - "tooLate": the order was cancelled, either because the deadline passed or while the user's payment was pending.
 */
export type ConfirmationStatus = 'confirming' | 'tooLate' | undefined;
