import type { Fields } from '../../src/trelliskit/rules/json';
import type { Account } from './account';

/**
 * Maps an event name to its handler. An event simulates an action outside the app, such as a change to an order's
 * price. A handler receives the event's argument and returns the order fields to update.
 * Example: `{ costs: payAmount => ({ payAmount }) }`.
 */
export type News = Record<string, (more: string) => Fields>;

/**
 * Returns the fields of order `id` that were changed by simulated events from outside the app.
 * `doneByHost` stores each event as "<name> <order ID> <argument>". If `news` has a handler for an event of this order,
 * the handler runs and the event is removed. All other events stay in `doneByHost`.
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
