import { numberOf } from './json';

/** An amount with its cents, as "12.50"; an empty text for what is no amount. */
export const withCents = (amount: unknown): string => numberOf(amount)?.toFixed(2) ?? '';

/** An amount as the patient reads it, as "¥12.50"; an empty text for what is no amount. */
export const money = (amount: unknown): string => withCents(amount) && `¥${withCents(amount)}`;

/** The sum to the cent, so that 0.1 and 0.2 make 0.3; NaN when one of them is no amount. */
export const total = (amounts: readonly unknown[]): number =>
  amounts.reduce<number>((sum, amount) => Math.round(100 * (sum + (numberOf(amount) ?? NaN))) / 100, 0);
