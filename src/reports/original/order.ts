import { type Fields, listOf, textOf } from '../../trelliskit/rules/json';
import { sex } from '../pages/page/values';

// Online orders and the hospitals' prescription templates use different field names for the same value. Each line of
// `inOrder` is a group of equivalent field names.

const inOrder = `
visitPatientName patientName
visitSex sex sexStr
visitAge age patientAge
recipeNo reportNo
recipeBillTimeStr recipeBillTime billDateTime reportDateTime
deptName reqDept billDept orderingDept
doctorUserName doctorName billDoctor requestDoctor
auditPharmacistName audit reviewDoctor
recipeAmount durgTotalAmount priceTotal`;

/** Returns a copy of an online order, with the fields that the hospitals' prescription templates expect. */
export function orderForSheets(order: Fields): Fields {
  const full = { ...order };
  // In each group of equivalent fields, fill the empty fields with the group's first non-empty value.
  for (const line of inOrder.trim().split('\n')) {
    const group = line.split(' ');
    const known = group.map(name => order[name]).find(value => textOf(value) !== '');
    for (const name of group) if (textOf(full[name]) === '') full[name] = known;
  }
  // Convert sex codes to words.
  for (const name of ['visitSex', 'sex']) full[name] = sex(full[name]) || full[name];
  // The templates show the drugs in `recipeDetailVos`, and fall back to `drugs` if that list is empty. They expect a
  // drug in `recipeDetailVos` to have its unit in `drugDoseUnit`. So copy `drugs` there only if some drug has this
  // field.
  const hasDoseUnit = listOf<Fields>(order.drugs).some(drug => textOf(drug.drugDoseUnit) !== '');
  const lists = [order.recipeDetailVos, order.detail, hasDoseUnit && order.drugs].map(listOf);
  return { ...full, recipeDetailVos: lists.find(list => list.length > 0) ?? [] };
}
