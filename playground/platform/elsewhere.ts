import type { Fields } from '../../src/trelliskit/rules/json';
import type { Account } from './account';

/**
 * Handlers for simulated events from outside the app, keyed by event name. Each handler takes the event's argument and
 * returns the order's changed fields. For example, `{ costs: payAmount => ({ payAmount }) }` handles a price change.
 */
export type News = Record<string, (more: string) => Fields>;

/**
 * Consumes the pending events of order `id` and returns the order fields that they change. An event simulates an action
 * outside the app, and is stored in `doneByHost` as "<name> <order ID> <argument>". Events without a handler in `news`
 * stay pending.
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
