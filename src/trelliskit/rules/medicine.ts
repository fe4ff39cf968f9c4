import { type Fields, isCode, listOf, numberOf, textOf } from './json';

/** A record with the named fields. Each field is optional and can have any type. */
type Said<Name extends string> = { readonly [N in Name]?: unknown };

/**
 * Prescriptions use different field names, depending on their source. This table gives the names for each source:
 * - `unit`: the field that holds the dose's unit.
 * - `doses`: the field to read the number of herbal doses from if `medicationDays` is empty.
 */
const prescribers = {
  /** Prescriptions from online consultations. */
  order: { unit: 'drugDoseUnit' },
  /** Prescriptions in a hospital's own reports. */
  report: { unit: 'baseunit' },
  DORAV: { unit: 'drugDoseUnit' },
  NOVAL: { unit: 'drugDosageForm' },
  VALEP: { unit: 'baseunit', doses: 'drugFrequency' },
  MEKAL: { unit: 'baseunit', doses: 'drugQuantityBaseunit' },
} satisfies Record<string, { unit: string; doses?: string }>;
export type Prescriber = keyof typeof prescribers;

const counted = /^(半|.*[\d½⅓⅔¼¾])(\s*[（(].*)?$/;

/** Returns an amount as a string. Returns "" for 0, because platforms send 0 when no amount was entered. */
const unlessNone = (amount: unknown): string => (numberOf(amount) === 0 ? '' : textOf(amount).trim());

/**
 * Adds a unit after a number: "0.5" becomes "0.5g", and "0.5（…）" becomes "0.5g（…）".
 * An amount such as "5ml" or "适量" (as needed) is returned unchanged. An amount of 0 becomes "".
 * A `unit` that starts with a digit is ignored.
 */
export function withUnit(amount: unknown, unit: unknown): string {
  const [whole, of] = [unlessNone(amount), textOf(unit)];
  const [, number, remark = ''] = counted.exec(whole) ?? [];
  return !number || number.includes(of) || /^\d/.test(of) ? whole : number + of + remark;
}

const bare = /^\d+$/;
/** Matches forms of medicine, such as "胶囊剂" (capsules) or "缓释片". */
const formOfMedicine = /.[剂囊片粒丸液膏胶浆针散栓雾末]$/;

type Told = (...names: string[]) => string;
/**
 * Returns the unit of a medicine's dose. The field `unit` may be empty, and NOVAL may send a form of medicine there.
 * `baseunit` then holds the unit, unless that is the package in which the medicine is sold.
 */
function unitOfDose(told: Told, unit: string): string {
  const isForm = unit === 'drugDosageForm' && formOfMedicine.test(told(unit));
  const known = told(isForm ? '' : unit, 'drugDoseUnit');
  const other = told('baseunit');
  const isPackage =
    other === '盒' || (/[瓶支袋包板贴]/.test(other) && other === told('drugQuantityBaseunit'));
  return known || (isPackage ? '' : other);
}

function readMedicine(sent: Fields, prescriber: Prescriber) {
  const told: Told = (...names) => names.map(name => textOf(sent[name]).trim()).find(Boolean) ?? '';
  const { unit, doses = '' }: { unit: string; doses?: string } = prescribers[prescriber];
  return {
    drugName: told('drugName'),
    drugStandard: told('drugStandard', 'drugSpec'),
    dose: withUnit(told('drugDose'), unitOfDose(told, unit)),
    quantity: withUnit(told('drugQuantity'), told('drugQuantityBaseunit')),
    drugUsage: told('drugUsage'),
    drugFrequency: told('drugFrequencyDesc', 'drugFrequency'),
    /** For KAPEL's herbs: the number of portions in which a dose is drunk. */
    portions: told('drugFrequency'),
    drugDays: unlessNone(told('drugDays')),
    /** For a herb, the number of doses (despite the field's name). For any other medicine, the number of days. */
    medicationDays: unlessNone(told('medicationDays')) || (bare.exec(told(doses))?.[0] ?? ''),
    remark: told('remark'),
    totalCost: told('totalCost', 'totalPrice'),
    itemTypeCode: told('itemTypeCode'),
  };
}
type Read = ReturnType<typeof readMedicine>;
const uses = ['drugFrequency', 'drugUsage', 'remark'] as const;
type Shared = (typeof uses)[number] | 'drugDays' | 'medicationDays' | 'portions';

/**
 * Returns the value that most herbs have in the field `name`, or "" if no value has a majority. Herbs without a value
 * are not counted, because platforms may set the field on the first herb only.
 */
export function alike(herbs: readonly Read[], name: Shared): string {
  const all = herbs.map(herb => herb[name]).filter(Boolean);
  return all.find(said => all.filter(other => other === said).length > all.length / 2) ?? '';
}

/**
 * Matches instructions for an individual herb, such as "先煎" (boil first). Such an instruction never applies to the
 * whole prescription, even if every herb has it.
 */
const singleHerbUse = /先煎|后下|包煎|另煎|烊化/;

/**
 * Returns the instruction in the field `use` that applies to the whole prescription, or "" if there is none.
 * An instruction applies to the whole prescription if all of these are true:
 * - Every herb has a value in the field.
 * - More than half of those values are this instruction.
 * - The instruction does not match `singleHerbUse`.
 */
const commonUse = (herbs: readonly Read[], use: (typeof uses)[number]) =>
  herbs.every(herb => herb[use]) && !singleHerbUse.test(alike(herbs, use)) ? alike(herbs, use) : '';

/**
 * Returns a truthy value unless the instruction is empty or consists only of digits. A patient could mistake such a
 * number for an amount.
 */
const isWorded = (said: string) => said && !bare.test(said);

/**
 * Parses the medicines of an order or a report. Orders and reports use different field names, but the result always has
 * one format. The returned doses and quantities include their units.
 * If `sent` is only one sheet's medicines, pass those of the whole prescription as `all`, because herbs share their
 * instructions across sheets.
 */
export function readMedicines(sent: unknown, prescriber: Prescriber = 'order', all = sent) {
  const medicines = listOf<Fields>(sent).map(one =>
    Object.assign({}, one as object, readMedicine(one, prescriber)),
  );
  const prescribed = listOf<Fields>(all).map(one => readMedicine(one, prescriber));
  const common = uses.map(use => commonUse(prescribed, use));
  return medicines.map(medicine => ({
    ...medicine,
    /** The instructions for the whole prescription. */
    common: common.filter(isWorded),
    /** The instructions for this herb, such as "先煎" (boil first), without those for the whole prescription. */
    ownUsage: uses
      .map(use => medicine[use])
      .filter((said, at) => isWorded(said) && said !== common[at])
      .join('，'),
  }));
}
export type Medicine = ReturnType<typeof readMedicines>[number];

type Kind = Said<'reportClass' | 'recipeOrderCategory' | 'recipeType'>;

/**
 * Returns whether a prescription is herbal. First looks for keywords in `reportClass`. If there are none, checks the
 * category code ("2" means herbal).
 */
export function isHerbal({ reportClass, recipeOrderCategory, recipeType }: Kind): boolean {
  const words = textOf(reportClass);
  if (/草药|饮片/.test(words)) return true;
  return !/西药|成药/.test(words) && isCode(recipeOrderCategory || recipeType, '2');
}

/** Returns the frequency, usage and remark that apply to a herbal prescription as a whole (see `commonUse`). */
export const commonUseOf = ([herb]: readonly Medicine[]): readonly string[] => herb?.common ?? [];

/**
 * Returns a herb's weight per day. If the weight is missing, returns the prescribed quantity, labelled "数量" (quantity).
 * The label is needed because the quantity may be the total for all days.
 */
export const herbWeight = ({ dose, quantity }: Medicine): string => dose || (quantity && `数量 ${quantity}`);

/** Returns a herb's weight per day, followed by the total quantity if the two differ: "15g（共105g）". */
function weightWithTotal({ dose, quantity }: Read): string {
  const isSameWeight = /[\dg克]$/i.test(quantity) && Number.parseFloat(dose) === Number.parseFloat(quantity);
  return dose && quantity && quantity !== dose && !isSameWeight
    ? `${dose}（共${quantity}）`
    : dose || quantity;
}

/**
 * Prepares a herb for display. Removes the instructions that apply to the whole prescription. Moves the herb's weight
 * per day from `dose` to `quantity`, because `dose` is displayed as the amount to take at one time.
 */
export const asHerb = ({ ownUsage, ...herb }: Medicine): Medicine => ({
  ...herb,
  ...{ quantity: weightWithTotal(herb), dose: '' },
  ...{ ownUsage, drugUsage: ownUsage, drugFrequency: '', drugDays: '', medicationDays: '', remark: '' },
});

const WITHOUT_USAGE = '5';

/**
 * Returns the phrases that describe how to take a medicine. Hospitals word these phrases differently, so the caller can
 * set the text before the dose (`each`) and the text before the number of days (`during`).
 */
export function usageOf(medicine: Medicine, [each, during] = ['每次', '服用']): string[] {
  const { itemTypeCode, drugUsage, drugFrequency, dose, remark } = medicine;
  if (itemTypeCode === WITHOUT_USAGE) return [];
  const days = medicine.drugDays || medicine.medicationDays;
  const taken = [dose && each + dose, days && during + withUnit(days, '天')];
  return [drugUsage, drugFrequency, ...taken, remark].filter(Boolean);
}

type Decoction = Said<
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
export function decoctionOf(order: Decoction, herbs: readonly Medicine[]): string[] {
  const told = (before: string, value: unknown, unit: string) => {
    const amount = withUnit(value, unit);
    return amount && before + amount;
  };
  const said: unknown[] = [
    told('共', order.medicineNum, '剂') ||
      told('共 ', alike(herbs, 'medicationDays'), ' 付') ||
      told('服用', alike(herbs, 'drugDays'), '天'),
    // Dosage form 2 is granules, which are not boiled.
    !isCode(order.dosageForm, '2') && told('煎', order.decoctionNum, '次'),
    told('每次', order.decoctionCapacity, 'ml'),
    isCode(order.isFried, '1') && '代煎',
    order.adoptDosage,
    order.medicationMethod,
    order.medicineUsage || order.particleUsage,
    ...commonUseOf(herbs),
    order.takeClaim,
  ];
  const all = [...new Set(said.map(textOf).filter(Boolean))];
  return all.filter(words => !all.some(other => other !== words && other.includes(words)));
}

/** Returns the notice that says how long a prescription is valid. */
export function validityOf(days: unknown): string {
  const known = numberOf(days) ?? 0;
  return known > 1 ? `处方${known}日内有效` : '处方当日有效，过期作废';
}
