import type { Fields } from '../../src/trelliskit/rules/json';
import type { Account } from './account';

/**
 * Handlers for simulated events from outside the app, keyed by event name. Each handler takes the event's argument and
 * returns the order's changed fields. For example, `{ costs: payAmount => ({ payAmount }) }` handles a price change.
 */
export type News = Record<string, (more: string) => Fields>;

/**
 * Removes an order's pending events from `doneByHost` and returns the order's changed fields. Only events with a
 * handler in `news` are removed. An event has the form "<name> <order ID> <argument>" and simulates an action by the
 * hospital or on another phone.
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
