import { type Fields, listOf, textOf } from '../../trelliskit/rules/json';
import { sex } from '../pages/page/values';

// Online orders and the hospitals' prescription forms use different names for the same field. Each line of `inOrder`
// lists the synonyms for one field.

const inOrder = `
visitPatientName patientName
visitSex sex
visitAge age patientAge
recipeNo reportNo
recipeBillTimeStr recipeBillTime billDateTime reportDateTime
deptName reqDept billDept orderingDept
doctorUserName doctorName billDoctor requestDoctor
auditPharmacistName audit reviewDoctor
recipeAmount durgTotalAmount priceTotal`;

/**
 * Returns a copy of an online order in which each empty field is filled from a synonym in `inOrder`. A hospital's
 * prescription form can then read the field under any of its names.
 */
export function orderForSheets(order: Fields): Fields {
  const full = { ...order };
  for (const line of inOrder.trim().split('\n')) {
    const group = line.split(' ');
    const known = group.map(name => order[name]).find(value => textOf(value) !== '');
    for (const name of group) if (textOf(full[name]) === '') full[name] = known;
  }
  for (const name of ['visitSex', 'sex']) full[name] = sex(full[name]) || full[name];
  // Copy `drugs` to `recipeDetailVos` only if some drug has `drugDoseUnit`, the unit field of online orders. If
  // `recipeDetailVos` stays empty, the report page reads `drugs` and takes the unit from the hospital's own field.
  const hasDoseUnit = listOf<Fields>(order.drugs).some(drug => textOf(drug.drugDoseUnit) !== '');
  const lists = [order.recipeDetailVos, order.detail, hasDoseUnit && order.drugs].map(listOf);
  return { ...full, recipeDetailVos: lists.find(list => list.length > 0) ?? [] };
}
