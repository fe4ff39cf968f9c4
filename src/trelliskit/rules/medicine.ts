import { type Fields, listOf, matchesCode, numberOf, textOf } from './json';

type RawFields<Name extends string> = { readonly [N in Name]?: unknown };

/**
 * Prescriptions use different field names, depending on their source. This table gives the names for each source:
 * - `unit`: the field that holds the dose's unit.
 * - `doses`: the field to read the number of herbal doses from if `medicationDays` is empty.
 */
const fieldNames = {
  /** Prescriptions from online consultations. */
  order: { unit: 'drugDoseUnit' },
  /** Prescriptions in a hospital's own reports. */
  report: { unit: 'baseunit' },
  DORAV: { unit: 'drugDoseUnit' },
  NOVAL: { unit: 'drugDosageForm' },
  VALEP: { unit: 'baseunit', doses: 'drugFrequency' },
  MEKAL: { unit: 'baseunit', doses: 'drugQuantityBaseunit' },
} satisfies Record<string, { unit: string; doses?: string }>;
export type PrescriptionSource = keyof typeof fieldNames;

const NUMBER_WITH_REMARK = /^(半|.*[\d½⅓⅔¼¾万])(\s*[（(].*)?$/;

/** Returns an amount as a string. Returns "" for 0, because the platform sends 0 when no amount was entered. */
const nonZeroText = (amount: unknown): string => (numberOf(amount) === 0 ? '' : textOf(amount).trim());

/**
 * Adds a unit after a number: "0.5" becomes "0.5g", and "0.5（…）" becomes "0.5g（…）".
 * An amount such as "5ml" or "适量" (as needed) is returned unchanged. An amount of 0 becomes "".
 * A `unit` that starts with a digit is ignored.
 */
export function withUnit(amount: unknown, unit: unknown): string {
  const [amountText, unitText] = [nonZeroText(amount), textOf(unit)];
  const [, number, remark = ''] = NUMBER_WITH_REMARK.exec(amountText) ?? [];
  return !number || number.includes(unitText) || /^\d/.test(unitText)
    ? amountText
    : (number + unitText).replace('万万', '万') + remark; // the dose "80万" may have the unit "万单位"
}

const ONLY_DIGITS = /^\d+$/;
/** Matches forms of medicine, such as "胶囊剂" (capsules) or "缓释片". */
const MEDICINE_FORM = /.[剂囊片粒丸液膏胶浆针散栓雾末]$/;

type FirstNonEmpty = (...names: string[]) => string;
/**
 * Returns the unit of a medicine's dose. The field `unitField` may be empty, and NOVAL may send a form of medicine
 * there. The unit is then in `drugDoseUnit` or, if that field is empty too, in `baseunit`, unless `baseunit` names the
 * package in which the medicine is sold.
 */
function unitOfDose(firstNonEmpty: FirstNonEmpty, unitField: string): string {
  const isMedicineForm = unitField === 'drugDosageForm' && MEDICINE_FORM.test(firstNonEmpty(unitField));
  const statedUnit = firstNonEmpty(isMedicineForm ? '' : unitField, 'drugDoseUnit');
  const baseUnit = firstNonEmpty('baseunit');
  const isPackageUnit =
    baseUnit === '盒' ||
    (/[瓶支袋包板贴]/.test(baseUnit) && baseUnit === firstNonEmpty('drugQuantityBaseunit'));
  return statedUnit || (isPackageUnit ? '' : baseUnit);
}

function parseMedicine(raw: Fields, source: PrescriptionSource) {
  const firstNonEmpty: FirstNonEmpty = (...names) =>
    names.map(name => textOf(raw[name]).trim()).find(Boolean) ?? '';
  const { unit: unitField, doses: dosesField = '' }: { unit: string; doses?: string } = fieldNames[source];
  return {
    drugName: firstNonEmpty('drugName'),
    drugStandard: firstNonEmpty('drugStandard', 'drugSpec'),
    dose: withUnit(firstNonEmpty('drugDose'), unitOfDose(firstNonEmpty, unitField)),
    quantity: withUnit(firstNonEmpty('drugQuantity'), firstNonEmpty('drugQuantityBaseunit')),
    drugUsage: firstNonEmpty('drugUsage'),
    drugFrequency: firstNonEmpty('drugFrequencyDesc', 'drugFrequency'),
    /** For the herbs of KAPEL and POLEV: the number of portions in which a dose is drunk. */
    portions: firstNonEmpty('drugFrequency'),
    drugDays: nonZeroText(firstNonEmpty('drugDays')),
    /** For a herb, the number of doses (despite the field's name). For any other medicine, the number of days. */
    medicationDays:
      nonZeroText(firstNonEmpty('medicationDays')) ||
      (ONLY_DIGITS.exec(firstNonEmpty(dosesField))?.[0] ?? ''),
    remark: firstNonEmpty('remark'),
    totalCost: firstNonEmpty('totalCost', 'totalPrice'),
    itemTypeCode: firstNonEmpty('itemTypeCode'),
  };
}
type ParsedMedicine = ReturnType<typeof parseMedicine>;
const instructionFields = ['drugFrequency', 'drugUsage', 'remark'] as const;
type PrescriptionWideField = (typeof instructionFields)[number] | 'drugDays' | 'medicationDays' | 'portions';

/**
 * Returns the value that most herbs have in the field `field`, or "" if no value has a majority. Herbs without a value
 * are not counted, because the platform may set the field on the first herb only.
 */
export function majorityValueOf(herbs: readonly ParsedMedicine[], field: PrescriptionWideField): string {
  const values = herbs.map(herb => herb[field]).filter(Boolean);
  return values.find(value => values.filter(other => other === value).length > values.length / 2) ?? '';
}

/**
 * Matches instructions for an individual herb, such as "先煎" (boil first). Such an instruction never applies to the
 * whole prescription, even if every herb has it.
 */
const SINGLE_HERB_INSTRUCTION = /先煎|后下|包煎|另煎|烊化/;

/**
 * Returns the instruction in the field `field` that applies to the whole prescription, or "" if there is none.
 * An instruction applies to the whole prescription if all of these are true:
 * - Every herb has a value in the field.
 * - More than half of those values are this instruction.
 * - The instruction does not match `SINGLE_HERB_INSTRUCTION`.
 */
function sharedInstructionIn(herbs: readonly ParsedMedicine[], field: (typeof instructionFields)[number]) {
  if (!herbs.every(herb => herb[field])) return '';
  const instruction = majorityValueOf(herbs, field);
  return SINGLE_HERB_INSTRUCTION.test(instruction) ? '' : instruction;
}

/**
 * Returns a truthy value unless the instruction is empty or consists only of digits. A patient could mistake such a
 * number for an amount.
 */
const isWordedInstruction = (instruction: string) => instruction && !ONLY_DIGITS.test(instruction);

/**
 * Parses the medicines of an order or a report. Orders and reports use different field names, but the result always has
 * one format. The returned doses and quantities include their units.
 * If `raw` is only one report sheet's medicines, pass those of the whole prescription as `allRawMedicines`, because
 * herbs share their instructions across sheets.
 */
export function parseMedicines(raw: unknown, source: PrescriptionSource = 'order', allRawMedicines = raw) {
  const medicines = listOf<Fields>(raw).map(record =>
    Object.assign({}, record as object, parseMedicine(record, source)),
  );
  const allMedicines = listOf<Fields>(allRawMedicines).map(record => parseMedicine(record, source));
  const sharedInstructions = instructionFields.map(field => sharedInstructionIn(allMedicines, field));
  return medicines.map(medicine => ({
    ...medicine,
    /** The instructions for the whole prescription. */
    sharedInstructions: sharedInstructions.filter(isWordedInstruction),
    /** The instructions for this herb, such as "先煎" (boil first), without those for the whole prescription. */
    ownUsage: instructionFields
      .map(field => medicine[field])
      .filter(
        (instruction, index) => isWordedInstruction(instruction) && instruction !== sharedInstructions[index],
      )
      .join('，'),
  }));
}
export type Medicine = ReturnType<typeof parseMedicines>[number];

type PrescriptionKindFields = RawFields<'reportClass' | 'recipeOrderCategory' | 'recipeType'>;

/**
 * Returns whether a prescription is herbal. First looks for keywords in `reportClass`. If there are none, checks the
 * category code ("2" means herbal).
 */
export function isHerbal({ reportClass, recipeOrderCategory, recipeType }: PrescriptionKindFields): boolean {
  const category = textOf(reportClass);
  if (/草药|饮片/.test(category)) return true;
  return !/西药|成药/.test(category) && matchesCode(recipeOrderCategory || recipeType, '2');
}

/**
 * Returns the frequency, usage and remark that apply to a herbal prescription as a whole (see `sharedInstructionIn`).
 */
export const sharedInstructionsOf = ([herb]: readonly Medicine[]): readonly string[] =>
  herb?.sharedInstructions ?? [];

/**
 * Returns a herb's weight per day. If the weight is missing, returns the prescribed quantity, labelled "数量" (quantity).
 * The label is needed because the quantity may be the total for all days.
 */
export const herbWeightText = ({ dose, quantity }: Medicine): string =>
  dose || (quantity && `数量 ${quantity}`);

/** Returns a herb's weight per day, followed by the total quantity if the two differ: "15g（共105g）". */
function weightWithTotalText({ dose, quantity }: ParsedMedicine): string {
  const isSameWeight = /[\dg克]$/i.test(quantity) && Number.parseFloat(dose) === Number.parseFloat(quantity);
  return dose && quantity && quantity !== dose && !isSameWeight
    ? `${dose}（共${quantity}）`
    : dose || quantity;
}

/**
 * Prepares a herb for display. Removes the instructions that apply to the whole prescription. Moves the herb's weight
 * per day from `dose` to `quantity`, because `dose` is displayed as the amount to take at one time.
 */
export const toDisplayedHerb = ({ ownUsage, ...herb }: Medicine): Medicine => ({
  ...herb,
  quantity: weightWithTotalText(herb),
  dose: '',
  ownUsage,
  drugUsage: ownUsage,
  drugFrequency: '',
  drugDays: '',
  medicationDays: '',
  remark: '',
});

/**
 * Returns the phrases that describe how to take a medicine. Hospitals word these phrases differently, so the caller can
 * set the text before the dose (`dosePrefix`) and the text before the number of days (`daysPrefix`).
 */
export function dosageOf(medicine: Medicine, [dosePrefix, daysPrefix] = ['每次', '服用']): string[] {
  const { drugUsage, drugFrequency, dose, remark } = medicine;
  const days = medicine.drugDays || medicine.medicationDays;
  const doseAndDays = [dose && dosePrefix + dose, days && daysPrefix + withUnit(days, '天')];
  return [drugUsage, drugFrequency, ...doseAndDays, remark].filter(Boolean);
}

const NO_USAGE_TYPE = '5';

/** Works like `dosageOf`, but for an order's details, which show some items without their usage. */
export const usageOf = (medicine: Medicine): string[] =>
  medicine.itemTypeCode === NO_USAGE_TYPE ? [] : dosageOf(medicine);

type DecoctionFields = RawFields<
  | 'medicineNum'
  | 'dosageForm'
  | 'decoctionNum'
  | 'decoctionCapacity'
  | 'isFried'
  | 'adoptDosage'
  | 'medicationMethod'
  | 'medicineUsage'
  | 'particleUsage'
  | 'takeClaim'
>;

/**
 * Returns the instructions for a whole herbal prescription: how to prepare, boil and take the herbs. To avoid
 * repetition, drops duplicates and any instruction that is part of a longer one.
 */
export function decoctionInstructionsOf(order: DecoctionFields, herbs: readonly Medicine[]): string[] {
  const withLabel = (label: string, value: unknown, unit: string) => {
    const amount = withUnit(value, unit);
    return amount && label + amount;
  };
  const instructions: unknown[] = [
    withLabel('共', order.medicineNum, '剂') ||
      withLabel('共 ', majorityValueOf(herbs, 'medicationDays'), ' 付') ||
      withLabel('服用', majorityValueOf(herbs, 'drugDays'), '天'),
    // Dosage form 2 is granules, which are not boiled.
    !matchesCode(order.dosageForm, '2') && withLabel('煎', order.decoctionNum, '次'),
    withLabel('每次', order.decoctionCapacity, 'ml'),
    matchesCode(order.isFried, '1') && '代煎',
    order.adoptDosage,
    order.medicationMethod,
    order.medicineUsage || order.particleUsage,
    ...sharedInstructionsOf(herbs),
    order.takeClaim,
  ];
  const distinctInstructions = [...new Set(instructions.map(textOf).filter(Boolean))];
  return distinctInstructions.filter(
    instruction => !distinctInstructions.some(other => other !== instruction && other.includes(instruction)),
  );
}

export function validityNoticeText(days: unknown): string {
  const validDays = numberOf(days) ?? 0;
  return validDays > 1 ? `处方${validDays}日内有效` : '处方当日有效，过期作废';
}
