import type { Fields } from '../../src/trelliskit/rules/json';
import type { Account } from './account';

/**
 * Maps an event name to its handler. An event simulates an action outside the app, such as a change to an order's
 * price. A handler receives the event's argument and returns the order fields to update.
 * Example: `{ costs: payAmount => ({ payAmount }) }`.
 */
export type News = Record<string, (more: string) => Fields>;

/**
 * Processes the pending events of order `id` with the handlers in `news`, and returns the order fields to update. An
 * event that has no handler stays pending.
 */
export function newsOf({ doneByHost }: Account, id: unknown, news: News): Fields {
  const told: Fields = {};
  // `doneByHost` holds the pending events, each as "<name> <order ID> <argument>".
  for (const deed of [...doneByHost]) {
    const [what = '', order, more = ''] = deed.split(' ');
    const become = order === id && news[what];
    if (!become) continue;
    Object.assign(told, become(more));
    doneByHost.delete(deed);
  }
  return told;
}
