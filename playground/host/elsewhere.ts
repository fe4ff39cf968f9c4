import { fieldsOf, textOf } from '../../src/trelliskit/rules/json';
import { hostLog } from './modules';
import { notifyPlatform } from './notifyPlatform';

const orderIdFields = ['furthConsultOrderId', 'recipeOrderId', 'orderId'];

/**
 * Simulates someone changing an order on another phone or at the hospital, for example `elsewhere('paid')`. The change
 * applies to the order whose ID the app most recently sent in a request. The values of `eventName` are:
 * - for any order: "paid", "cancelled", "ranOut" (expired) and "costs" (`argument` is the new amount)
 * - for a consultation: "moved" (rescheduled)
 * - for a prescription: "reopened" (the order is unpaid again)
 * - for home nursing: "left" (the nurse has set off) and "owes" (`argument` is the surcharge). To pay a surcharge, use
 *   "paid" with the argument 2.
 */
export async function elsewhere(eventName: string, argument: string | number = '') {
  const requests = hostLog.filter(({ op }) => op.startsWith('signParams')).map(({ arg }) => fieldsOf(arg));
  const [id] = requests
    .flatMap(fields => orderIdFields.map(name => textOf(fields[name])).filter(Boolean))
    .slice(-1);
  await notifyPlatform('done', { event: `${eventName} ${id} ${argument}`.trim() });
}

Object.assign(globalThis, { elsewhere });
