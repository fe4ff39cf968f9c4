import { type Fields, listOf, textOf } from '../../trelliskit/rules/json';
import { sex } from '../pages/page/values';

// A field, such as the patient's name, has different names in online orders and in the hospitals' prescription forms.
// Each line of `inOrder` lists all the names of one field.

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

/** Returns a copy of an online order, with the fields that the hospitals' prescription templates expect. */
export function orderForSheets(order: Fields): Fields {
  const full = { ...order };
  // Copy each field's first non-empty value to those of its other names that have no value.
  for (const line of inOrder.trim().split('\n')) {
    const group = line.split(' ');
    const known = group.map(name => order[name]).find(value => textOf(value) !== '');
    for (const name of group) if (textOf(full[name]) === '') full[name] = known;
  }
  // Convert sex codes to words.
  for (const name of ['visitSex', 'sex']) full[name] = sex(full[name]) || full[name];
  // Use `drugs` as `recipeDetailVos` only if some drug has a `drugDoseUnit`. The template reads the dose units of
  // `recipeDetailVos` from that field. If `recipeDetailVos` is empty, the template reads `drugs` directly.
  const hasDoseUnit = listOf<Fields>(order.drugs).some(drug => textOf(drug.drugDoseUnit) !== '');
  const lists = [order.recipeDetailVos, order.detail, hasDoseUnit && order.drugs].map(listOf);
  return { ...full, recipeDetailVos: lists.find(list => list.length > 0) ?? [] };
}
