import type { Fields } from '../../src/trelliskit/rules/json';
import type { Account } from './account';

/**
 * Maps an event name to its handler. An event simulates an action outside the app, such as a change to an order's
 * price. A handler receives the event's argument and returns the order fields to update.
 * Example: `{ costs: payAmount => ({ payAmount }) }`.
 */
export type EventHandlers = Record<string, (argument: string) => Fields>;

/**
 * Processes the pending events of order `id` with the given `handlers`, and returns the order fields to update. An event
 * that has no handler stays pending.
 */
export function takeOrderChanges({ externalEvents }: Account, id: unknown, handlers: EventHandlers): Fields {
  const changes: Fields = {};
  // `externalEvents` holds the pending events, each as "<name> <order ID> <argument>".
  for (const event of [...externalEvents]) {
    const [eventName = '', orderId, argument = ''] = event.split(' ');
    const handler = orderId === id && handlers[eventName];
    if (!handler) continue;
    Object.assign(changes, handler(argument));
    externalEvents.delete(event);
  }
  return changes;
}
