import { textOf } from '../../../trelliskit/rules/json';

/** The entries of a list as records, whatever the platform sent in its place. */
export function listOf<T extends object>(list: readonly T[] | undefined): T[] {
  return Array.isArray(list)
    ? list.map(entry => (entry && typeof entry === 'object' ? entry : ({} as T)))
    : [];
}

/** A code or a word as 男 or 女; what the platform doesn't say is never guessed. */
export function sex(value: unknown): string {
  const said = textOf(value);
  if (said === '1' || said === '男') return '男';
  return said === '2' || said === '女' ? '女' : '';
}

/** Two decimals; nothing for what is no amount. */
export function money(value: unknown): string {
  const amount = Number.parseFloat(textOf(value));
  return Number.isNaN(amount) ? '' : amount.toFixed(2);
}

/** The date of a date and time. */
export const beforeBlank = (value: unknown): string => textOf(value).split(' ', 1)[0] ?? '';

/** A date and time down to the minute. */
export const toMinute = (value: unknown): string => textOf(value).slice(0, 16);
