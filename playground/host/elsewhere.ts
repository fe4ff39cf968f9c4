import { fieldsOf, textOf } from '../../src/trelliskit/rules/json';
import { hostLog } from './modules';
import { tellPlatform } from './tellPlatform';

const ids = ['furthConsultOrderId', 'recipeOrderId', 'orderId'];

/**
 * Simulates an outside change (on another phone or at the hospital) to the most recently requested order, for example
 * `elsewhere('paid')`. Other events are "cancelled", "ranOut" (expired) and "costs" (with the new amount); "moved" for
 * a consultation; "reopened" for a prescription; and for home nursing "left" (the nurse has set off) and "owes" (with
 * the surcharge).
 */
export async function elsewhere(what: string, more: string | number = '') {
  const asked = hostLog.filter(({ op }) => op.startsWith('signParams')).map(({ arg }) => fieldsOf(arg));
  const [id] = asked.flatMap(fields => ids.map(name => textOf(fields[name])).filter(Boolean)).slice(-1);
  await tellPlatform('done', { deed: `${what} ${id} ${more}`.trim() });
}

Object.assign(globalThis, { elsewhere });
