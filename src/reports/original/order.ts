import { type Fields, listOf, textOf } from '../../trelliskit/rules/json';
import { sex } from '../pages/page/values';
import { joinedDiagnoses } from '../pages/payload';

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

const inDrug = `
drugSpec drugStandard
drugFrequencyDesc drugFrequency
drugDoseUnit baseunit
drugDays medicationDays
totalPrice totalCost`;

/** A record under all names of what it says; what it already has stays. */
function named(record: Fields, names: string): Fields {
  const full = { ...record };
  for (const line of names.trim().split('\n')) {
    const group = line.split(' ');
    const known = group.map(name => record[name]).find(value => textOf(value) !== '');
    for (const name of group) if (textOf(full[name]) === '') full[name] = known;
  }
  return full;
}

/** An online order as every sheet finds it: the patient, the drugs and the total under the sheet's own names. */
export function orderForSheets(order: Fields): Fields {
  const full = named(order, inOrder);
  const lists = [order.recipeDetailVos, order.detail, order.drugs].map(list => listOf<Fields>(list));
  const drugs = (lists.find(list => list.length > 0) ?? []).map(drug => named(drug, inDrug));
  for (const name of ['visitSex', 'sex']) full[name] = sex(full[name]) || full[name];
  return { ...full, diagnosis: joinedDiagnoses(order.diagnosis), recipeDetailVos: drugs, drugs };
}
