import { numberOf, textOf } from './json';

/**
 * Parses an amount of money in yuan, such as "1,280.00", "¥12.5元" or "36元/次" (per visit).
 * Returns `undefined` if the value is not a single amount, such as "", "10-20" or "面议" (negotiable).
 * Also returns `undefined` if a suffix changes the number's scale, as in "50分" (cents) or "3万" (30,000).
 */
export function amountOf(raw: unknown): number | undefined {
  const [, amount] =
    /^(-?[\d.]+)(?![百千万亿角分折%])[^\d.]*$/.exec(textOf(raw).replace(/[¥￥,，\s]/g, '')) ?? [];
  return numberOf(amount ?? raw);
}

/** Rounds an amount to the cent. Half a cent is rounded away from zero. */
function roundToCents(amount: number): number {
  // Convert to cents by adding 2 to the exponent. Multiplying by 100 is inexact: `1.005 * 100` is just under 100.5.
  const [mantissa, exponent = 0] = String(Math.abs(amount)).split('e');
  return (Math.sign(amount) * Math.round(Number(`${mantissa}e${Number(exponent) + 2}`))) / 100;
}

/** Formats an amount with two decimals, such as "12.50". Returns "" if the value is not an amount. */
export function withCents(raw: unknown): string {
  const amount = amountOf(raw);
  return amount === undefined ? '' : roundToCents(amount).toFixed(2);
}

/** Formats an amount for display, such as "¥12.50". Returns "" if the value is not an amount. */
export const formatMoney = (amount: unknown): string => withCents(amount) && `¥${withCents(amount)}`;

/**
 * Formats a price with at least two decimals, and without the suffix "元" (yuan). Further decimals are kept, because
 * unit prices may need them: "32.5" becomes "32.50", and "0.0125元" becomes "0.0125". Text that isn't a number is
 * returned unchanged.
 */
export function priceWithCents(raw: unknown): string {
  const price = textOf(raw);
  const [preciseAmount] = /^-?\d[\d,]*\.\d\d\d*[1-9](?=0*元?$)/.exec(price) ?? [];
  return preciseAmount ?? (/^-?\d[\d,]*\.?\d*元?$/.test(price) ? withCents(price) : price);
}

/** Formats an amount for display exactly as the platform sent it: "12.5" becomes "¥12.5". */
export const formatPrice = (amount: unknown): string => textOf(amount) && `¥${textOf(amount)}`;

/** Sums amounts, rounding to the cent so that 0.1 + 0.2 is 0.3. Returns NaN if any value is not an amount. */
export const sumAmounts = (amounts: readonly unknown[]): number =>
  amounts.reduce<number>((sum, amount) => roundToCents(sum + (amountOf(amount) ?? NaN)), 0);
