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

/**
 * Returns a copy of an online order for a hospital's prescription form. Each line of `inOrder` lists the aliases of one
 * field, and empty aliases get the first non-empty value. Also converts sex codes to words, and fills `recipeDetailVos`
 * if the order has a drug list in the online format.
 */
export function orderForSheets(order: Fields): Fields {
  const full = { ...order };
  for (const line of inOrder.trim().split('\n')) {
    const group = line.split(' ');
    const known = group.map(name => order[name]).find(value => textOf(value) !== '');
    for (const name of group) if (textOf(full[name]) === '') full[name] = known;
  }
  for (const name of ['visitSex', 'sex']) full[name] = sex(full[name]) || full[name];
  // The report page reads `recipeDetailVos` in the online order format, where a dose's unit is in `drugDoseUnit`.
  // `drugs` can therefore fill `recipeDetailVos` only if some drug has that field. If `recipeDetailVos` stays empty,
  // the page reads `drugs` in the hospital's own format.
  const hasDoseUnit = listOf<Fields>(order.drugs).some(drug => textOf(drug.drugDoseUnit) !== '');
  const lists = [order.recipeDetailVos, order.detail, hasDoseUnit && order.drugs].map(listOf);
  return { ...full, recipeDetailVos: lists.find(list => list.length > 0) ?? [] };
}
