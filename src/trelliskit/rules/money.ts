import { numberOf, textOf } from './json';

/**
 * The one reading of amounts, also of "1,280.00", "¥12.5元" and "36元/次". What is no amount is none, and never 0: an
 * empty text, "面议", "10-20"; nor is what counts in other units, as "1.2万" and "50分".
 */
export function amountOf(sent: unknown): number | undefined {
  const [, amount] =
    /^(-?[\d.]+)(?![百千万亿角分折%])[^\d.]*$/.exec(textOf(sent).replace(/[¥￥,，\s]/g, '')) ?? [];
  return numberOf(amount ?? sent);
}

/** Halves go up by the decimals as they are written: as a number, 1.005 is a little less than that. */
function toTheCent(amount: number): number {
  const [digits, power = 0] = String(Math.abs(amount)).split('e');
  return (Math.sign(amount) * Math.round(Number(`${digits}e${Number(power) + 2}`))) / 100;
}

/** An amount with its cents, as "12.50"; an empty text for what is no amount. */
export function withCents(sent: unknown): string {
  const amount = amountOf(sent);
  return amount === undefined ? '' : toTheCent(amount).toFixed(2);
}

/** An amount as the patient reads it, as "¥12.50"; an empty text for what is no amount. */
export const money = (amount: unknown): string => withCents(amount) && `¥${withCents(amount)}`;

/** A price with its cents, or finer where it is: "32.50", "0.0125". What is no bare number stays as it is written. */
export function priceText(sent: unknown): string {
  const price = textOf(sent);
  const [finer] = /^-?\d[\d,]*\.\d\d\d*[1-9](?=0*$)/.exec(price) ?? [];
  return finer ?? (/^-?\d[\d,]*\.?\d*元?$/.test(price) ? withCents(price) : price);
}

/** An amount as its sender wrote it, with its cents; it may be no number: "面议". */
export const asWritten = (amount: string): string => (/\d/.test(amount) ? `¥${priceText(amount)}` : amount);

/** The sum to the cent, so that 0.1 and 0.2 make 0.3; NaN when one of them is no amount. */
export const total = (amounts: readonly unknown[]): number =>
  amounts.reduce<number>((sum, amount) => toTheCent(sum + (amountOf(amount) ?? NaN)), 0);
