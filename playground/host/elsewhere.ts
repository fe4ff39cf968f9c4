import { fieldsOf, textOf } from '../../src/trelliskit/rules/json';
import { hostLog } from './modules';
import { tellPlatform } from './tellPlatform';

const ids = ['furthConsultOrderId', 'recipeOrderId', 'orderId'];

/**
 * Has something happen to the order that was looked at last, as on another phone or in the hospital:
 * `elsewhere('paid')`, "cancelled", "ranOut", "costs" with the sum; a consultation is also "moved", a prescription
 * "reopened", a nurse has "left", and "owes" comes with what is to be paid on top of her visit.
 */
export async function elsewhere(what: string, more: string | number = '') {
  const asked = hostLog.filter(({ op }) => op.startsWith('signParams')).map(({ arg }) => fieldsOf(arg));
  const [id] = asked.flatMap(fields => ids.map(name => textOf(fields[name])).filter(Boolean)).slice(-1);
  await tellPlatform('done', { deed: `${what} ${id} ${more}`.trim() });
}

Object.assign(globalThis, { elsewhere });
