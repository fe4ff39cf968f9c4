import type { Fields } from '../../src/trelliskit/rules/json';
import type { Account } from './account';

/**
 * Handlers by outside event. Each takes the event's argument and returns the order fields that change, for example
 * `{ costs: payAmount => ({ payAmount }) }`.
 */
export type News = Record<string, (more: string) => Fields>;

/**
 * Consumes an order's pending outside events (from another phone or the hospital, such as "costs order-1 45") and
 * returns the fields that they change.
 */
export function newsOf({ doneByHost }: Account, id: unknown, news: News): Fields {
  const told: Fields = {};
  for (const deed of [...doneByHost]) {
    const [what = '', order, more = ''] = deed.split(' ');
    const become = order === id && news[what];
    if (!become) continue;
    Object.assign(told, become(more));
    doneByHost.delete(deed);
  }
  return told;
}
