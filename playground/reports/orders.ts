import { reportData, type SampleName } from './reportData';

const orderFields =
  'hospitalNo hospitalNameCn patientId visitPatientName visitSex visitAge diagnosis deptName chargeType feeType ' +
  'recipeNo recipeBillTime recipeAmount recipeValidDay doctorUserName doctorCode recipeSignImg auditPharmacistName ' +
  'distributePharmacistName specialDrugCount';
const drugFields =
  'drugName drugSpec drugQuantity drugQuantityBaseunit drugUsage drugFrequencyDesc drugDose drugDoseUnit drugDays ' +
  'drugUnitPrice totalPrice drugHealthCategory remark';

/** Sample instructions for boiling and taking a herbal medicine. These fields belong to the order, not to each herb. */
export const decoction = {
  recipeOrderCategory: '2',
  dosageForm: '1',
  medicineNum: 7,
  adoptDosage: '水煎',
  medicationMethod: '内服',
  medicineUsage: '每日一剂',
  takeClaim: '早晚饭后温服',
  decoctionNum: 2,
  decoctionCapacity: 200,
  isFried: '1',
  soakAddWater: 800,
  soakTimes: 30,
};

const pickFields = (record: Record<string, unknown>, names: string) =>
  Object.fromEntries(
    names.split(' ').flatMap(name => (record[name] === undefined ? [] : [[name, record[name]]])),
  );

/** Returns a sample online prescription order, with only the fields that the platform sends. */
export function onlineOrder(sampleName: SampleName, count?: number): Record<string, unknown> {
  const data = reportData('order', sampleName, count);
  const drugs = (data.recipeDetailVos ?? []) as Record<string, unknown>[];
  return {
    ...pickFields(data, orderFields),
    ...(sampleName === 'herbal'
      ? { ...decoction, status: '200', statusOther: '3' }
      : { recipeOrderCategory: '1' }),
    recipeDetailVos: drugs.map(drug => pickFields({ ...drug, totalPrice: drug.totalCost }, drugFields)),
  };
}
