import { type Fields, listOf, textOf } from '../../trelliskit/rules/json';
import { sex } from '../pages/page/values';

// Orders and the sheets that hospitals draw them on call the same things by many names.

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

/** An online order as every sheet finds it, under all names of what it says; what it already has stays. */
export function orderForSheets(order: Fields): Fields {
  const full = { ...order };
  for (const line of inOrder.trim().split('\n')) {
    const group = line.split(' ');
    const known = group.map(name => order[name]).find(value => textOf(value) !== '');
    for (const name of group) if (textOf(full[name]) === '') full[name] = known;
  }
  for (const name of ['visitSex', 'sex']) full[name] = sex(full[name]) || full[name];
  // `drugs` that name the unit of their dose are order lines. Other `drugs` have it in the field that the sheet reads.
  const hasDoseUnit = listOf<Fields>(order.drugs).some(drug => textOf(drug.drugDoseUnit) !== '');
  const lists = [order.recipeDetailVos, order.detail, hasDoseUnit && order.drugs].map(listOf);
  return { ...full, recipeDetailVos: lists.find(list => list.length > 0) ?? [] };
}
