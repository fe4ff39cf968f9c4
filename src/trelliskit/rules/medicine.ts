import { type Fields, isCode, listOf, numberOf, textOf } from './json';

/** Fields of a record that may also come as numbers, or not at all. */
type Said<Name extends string> = { readonly [N in Name]?: unknown };

/**
 * Whose medicines have the unit of a dose in which field, and where else than in `medicationDays` some hospitals say for
 * how many doses herbs are.
 */
const prescribers = {
  /** Orders of an internet hospital. */
  order: { unit: 'drugDoseUnit' },
  /** A hospital's own prescriptions. */
  report: { unit: 'baseunit' },
  DORAV: { unit: 'drugDoseUnit' },
  NOVAL: { unit: 'drugDosageForm' },
  VALEP: { unit: 'baseunit', doses: 'drugFrequency' },
  MEKAL: { unit: 'baseunit', doses: 'drugQuantityBaseunit' },
} satisfies Record<string, { unit: string; doses?: string }>;
export type Prescriber = keyof typeof prescribers;

const counted = /^(半|.*[\d½⅓⅔¼¾])(\s*[（(].*)?$/;

/** Platforms send 0 for what nobody has filled in. */
const unlessNone = (amount: unknown): string => (numberOf(amount) === 0 ? '' : textOf(amount).trim());

/** An amount with its unit, as "0.5g（首剂加倍）". One that has it already, or is told in words, stays as it is. */
export function withUnit(amount: unknown, unit: unknown): string {
  const [whole, of] = [unlessNone(amount), textOf(unit)];
  const [, number, remark = ''] = counted.exec(whole) ?? [];
  return !number || number.includes(of) || /^\d/.test(of) ? whole : number + of + remark;
}

const bare = /^\d+$/;

function readMedicine(sent: Fields, prescriber: Prescriber) {
  const told = (...names: string[]) => names.map(name => textOf(sent[name]).trim()).find(Boolean) ?? '';
  const { unit, doses = '' }: { unit: string; doses?: string } = prescribers[prescriber];
  return {
    drugName: told('drugName'),
    drugStandard: told('drugStandard', 'drugSpec'),
    dose: withUnit(told('drugDose'), told(unit, 'drugDoseUnit', 'baseunit')),
    quantity: withUnit(told('drugQuantity'), told('drugQuantityBaseunit')),
    drugUsage: told('drugUsage'),
    drugFrequency: told('drugFrequencyDesc', 'drugFrequency'),
    drugDays: unlessNone(told('drugDays')),
    /** Of herbs: for how many doses they are. */
    medicationDays: unlessNone(told('medicationDays')) || (bare.exec(told(doses))?.[0] ?? ''),
    remark: told('remark'),
    totalCost: told('totalCost', 'totalPrice'),
    itemTypeCode: told('itemTypeCode'),
  };
}
type Read = ReturnType<typeof readMedicine>;
const uses = ['drugFrequency', 'drugUsage', 'remark'] as const;
type Shared = (typeof uses)[number] | 'drugDays' | 'medicationDays';

/** What is said of the herbs as a whole: of the first alone, or of most, as others have words of their own. */
export function alike(herbs: readonly Read[], name: Shared): string {
  const all = herbs.map(herb => herb[name]).filter(Boolean);
  return all.find(said => all.filter(other => other === said).length > all.length / 2) ?? '';
}

/** These instructions always concern single herbs, even on a sheet that holds no other herbs of the prescription. */
const singleHerbUse = /先煎|后下|包煎|另煎|烊化/;

/** What is done with all of them, or most: never with one of which nothing is said. */
const commonUse = (herbs: readonly Read[], use: (typeof uses)[number]) =>
  herbs.every(herb => herb[use]) && !singleHerbUse.test(alike(herbs, use)) ? alike(herbs, use) : '';

/** Words for what is done with herbs. A bare number would read as an amount, or as that of the doses. */
const isWorded = (said: string) => said && !bare.test(said);

/** The medicines of an order or a report, which have names of their own for the same. Amounts have their units. */
export function readMedicines(sent: unknown, prescriber: Prescriber = 'order') {
  const medicines = listOf<Fields>(sent).map(one =>
    Object.assign({}, one as object, readMedicine(one, prescriber)),
  );
  const common = uses.map(use => commonUse(medicines, use));
  return medicines.map(medicine => ({
    ...medicine,
    /** Of herbs: what is done with this one and not with all of them, as "先煎". */
    ownUsage: uses
      .map(use => medicine[use])
      .filter((said, at) => isWorded(said) && said !== common[at])
      .join('，'),
  }));
}
export type Medicine = ReturnType<typeof readMedicines>[number];

type Kind = Said<'reportClass' | 'recipeOrderCategory' | 'recipeType'>;

/**
 * Only what is known to be herbs: their dose is for a whole day, that of all others for a single time. Where a
 * hospital's own words for the class leave it open, the code tells.
 */
export function isHerbal({ reportClass, recipeOrderCategory, recipeType }: Kind): boolean {
  const words = textOf(reportClass);
  if (/草药|饮片/.test(words)) return true;
  return !/西药|成药/.test(words) && isCode(recipeOrderCategory || recipeType, '2');
}

/** How often herbs are taken, and what is done with them as a whole. */
export const commonUseOf = (herbs: readonly Medicine[]): string[] =>
  uses.map(use => commonUse(herbs, use)).filter(isWorded);

/** The weight of a herb in one dose. A quantity may cover all doses, so it is labelled where it replaces the weight. */
export const herbWeight = ({ dose, quantity }: Medicine): string => dose || (quantity && `数量 ${quantity}`);

/** The weight in one dose, followed by the dispensed quantity where that differs: "15g（共105g）". */
function weightWithTotal({ dose, quantity }: Read): string {
  const isSameWeight = /[\dg克]$/i.test(quantity) && Number.parseFloat(dose) === Number.parseFloat(quantity);
  return dose && quantity && quantity !== dose && !isSameWeight
    ? `${dose}（共${quantity}）`
    : dose || quantity;
}

/** A herb with what is said of it alone. Its dose is what a whole day takes of it, not a single time. */
export const asHerb = ({ ownUsage, ...herb }: Medicine): Medicine => ({
  ...herb,
  ...{ quantity: weightWithTotal(herb), dose: '' },
  ...{ ownUsage, drugUsage: ownUsage, drugFrequency: '', drugDays: '', medicationDays: '', remark: '' },
});

const WITHOUT_USAGE = '5';

/** How to take a medicine. Hospitals have words of their own before the dose and the days. */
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

/** How a prescription's herbs are made up, boiled and taken: what is said of all of them, each thing once. */
export function decoctionOf(order: Decoction, herbs: readonly Medicine[]): string[] {
  const told = (before: string, value: unknown, unit: string) => {
    const amount = withUnit(value, unit);
    return amount && before + amount;
  };
  const said: unknown[] = [
    told('共', order.medicineNum, '剂') ||
      told('共 ', alike(herbs, 'medicationDays'), ' 付') ||
      told('服用', alike(herbs, 'drugDays'), '天'),
    !isCode(order.dosageForm, '2') && told('煎', order.decoctionNum, '次'), // granules are taken as they are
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

/** For how long the medicines can be fetched. */
export function validityOf(days: unknown): string {
  const known = numberOf(days) ?? 0;
  return known > 1 ? `处方${known}日内有效` : '处方当日有效，过期作废';
}
