import { type Fields, listOf, textOf } from '../../trelliskit/rules/json';
import { sexText } from '../pages/page/values';

// Online orders and the hospitals' prescription templates use different field names for the same value. Each line of
// `equivalentFields` is a group of equivalent field names.

const equivalentFields = `
visitPatientName patientName
visitSex sex sexStr
visitAge age patientAge
recipeNo reportNo
recipeBillTimeStr recipeBillTime billDateTime reportDateTime
deptName reqDept billDept orderingDept
doctorUserName doctorName billDoctor requestDoctor
auditPharmacistName audit reviewDoctor
recipeAmount durgTotalAmount priceTotal`;

/**
 * Returns the drugs for an order's `recipeDetailVos`, where the templates expect the unit of a dose in `drugDoseUnit`.
 * Returns an empty list if the order has only `drugs`, and these lack that field. The templates then show `drugs`
 * instead, and read the unit from the field that their hospital uses.
 */
function recipeDetailsOf({ recipeDetailVos, detail, drugs }: Fields): Fields[] {
  const drugLists = [recipeDetailVos, detail].map(list => listOf<Fields>(list));
  const filledList = drugLists.find(list => list.length > 0);
  if (filledList) return filledList;
  const otherDrugs = listOf<Fields>(drugs);
  return otherDrugs.some(drug => textOf(drug.drugDoseUnit) !== '') ? otherDrugs : [];
}

/** Returns a copy of an online order, with the fields that the hospitals' prescription templates expect. */
export function orderForSheets(order: Fields): Fields {
  const completeOrder = { ...order };
  // In each group of equivalent fields, fill the empty fields with the group's first non-empty value.
  for (const line of equivalentFields.trim().split('\n')) {
    const equivalentNames = line.split(' ');
    const sharedValue = equivalentNames.map(name => order[name]).find(value => textOf(value) !== '');
    for (const name of equivalentNames)
      if (textOf(completeOrder[name]) === '') completeOrder[name] = sharedValue;
  }
  for (const name of ['visitSex', 'sex'])
    completeOrder[name] = sexText(completeOrder[name]) || completeOrder[name];
  return { ...completeOrder, recipeDetailVos: recipeDetailsOf(order) };
}
