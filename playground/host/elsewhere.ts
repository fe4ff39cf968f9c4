import { fieldsOf, textOf } from '../../src/trelliskit/rules/json';
import { hostLog } from './modules';
import { tellPlatform } from './tellPlatform';

const ids = ['furthConsultOrderId', 'recipeOrderId', 'orderId'];

/**
 * Simulates someone changing an order on another phone or at the hospital, for example `elsewhere('paid')`. The change
 * applies to the order whose ID the app most recently sent in a request. The values of `what` are:
 * - for any order: "paid", "cancelled", "ranOut" (expired) and "costs" (`more` is the new amount)
 * - for a consultation: "moved" (rescheduled)
 * - for a prescription: "reopened" (the order is unpaid again)
 * - for home nursing: "left" (the nurse has set off) and "owes" (`more` is the surcharge)
 */
export async function elsewhere(what: string, more: string | number = '') {
  const asked = hostLog.filter(({ op }) => op.startsWith('signParams')).map(({ arg }) => fieldsOf(arg));
  const [id] = asked.flatMap(fields => ids.map(name => textOf(fields[name])).filter(Boolean)).slice(-1);
  await tellPlatform('done', { deed: `${what} ${id} ${more}`.trim() });
}

Object.assign(globalThis, { elsewhere });
