import {
  type Content,
  type Drug,
  decoctionInstructions,
  decoctionInstructionsOf,
  type Html,
  herbWeightText,
  highlight,
  html,
  isHerbal,
  majorityValueOf,
  markupOf,
  matchesCode,
  type Part,
  picture,
  type Report,
  sharedInstructionsOf,
  type TextValue,
  textOf,
  toDisplayedHerb,
  validityNoticeText,
  withCents,
  withUnit,
} from './kit';

// Building blocks shared by several hospitals' prescriptions, both regular and online.

/**
 * Adds a prefix and a suffix to a value. Returns '' for an empty value, so that a label or unit never appears alone.
 */
export const labelled = (prefix: Content, value: Content, suffix?: Content): Content =>
  markupOf(value) && [prefix, value, suffix];

const joinWith =
  (separator: string) =>
  (...texts: Content[]) =>
    texts.filter(markupOf).map((text, index) => [index > 0 && separator, text]);

/** Joins the non-empty texts: `joinWithSpace` with a normal space, `joinWithWideSpace` with a full-width space. */
export const joinWithSpace = joinWith(' ');
export const joinWithWideSpace = joinWith('\u3000');

/** A slash that is shown when the report is laid out as a paper form. The phone layout hides the slash. */
export const slash = html`<i class="stroke">/</i>`;

/** Inserts a slash (`slash`) between an amount and its unit: "3盒" (3 boxes) becomes "3/盒" in the paper layout. */
export const withSlash = (amount: string, unit: TextValue): Content =>
  unit && amount.endsWith(`${unit}`) ? [amount.slice(0, -`${unit}`.length), slash, unit] : amount;

/** Renders a doctor's signature image from its URL, or the doctor's name if there is no image. */
export const signatureOrName = (url: TextValue, name: TextValue): Content => picture(url, '100px') || name;

export const framedName = (name: Content): Html | false =>
  markupOf(name) !== '' && html`<span class="name-frame">${name}</span>`;

/** Renders a drug's insurance category as a tag, shown after the amount. */
export const insuranceTag = (category: TextValue): Content => !!category && html` <mark>${category}</mark>`;

/** Returns the payment type, "自费" (self-pay) or "医保" (insurance), or an empty string if `feeType` is missing. */
export const paymentTypeText = ({ feeType }: Report): string =>
  textOf(feeType) && (matchesCode(feeType, '1') ? '自费' : '医保');

/** Formats an amount of money with two decimals. Text that isn't an amount is returned unchanged. */
export const withTwoDecimals = (amount: TextValue): TextValue => withCents(amount) || amount;

/**
 * Returns how long the prescription is valid, for the end of a note. Adds a full stop to "处方3日内有效" (valid for 3 days),
 * but not to "处方当日有效，过期作废" (valid on the day of issue).
 */
export const validityText = ({ recipeValidDay }: Report): string =>
  validityNoticeText(recipeValidDay).replace(/有效$/, '有效。');

/**
 * Returns whether to remind the patient to read the drug instructions. The reminder is shown unless `specialDrugCount`
 * is 0 or an empty string, so it is also shown if the field is missing.
 */
export const needsDrugReminder = ({ specialDrugCount }: Report): boolean =>
  specialDrugCount !== 0 && specialDrugCount !== '';

/**
 * Renders one line for a whole herbal prescription: the number of doses, then the usage instructions. An example with
 * the separator "，" is "※ 7付，每日三次，餐后".
 */
export const sharedInstructions =
  (separator: string): Part =>
  ({ drugs = [] }) => {
    const instructions = joinWith(separator)(
      labelled('', majorityValueOf(drugs, 'medicationDays'), '付'),
      ...sharedInstructionsOf(drugs),
    );
    return !!instructions.length && highlight('※ ', instructions);
  };

/**
 * Renders the number of doses and the usage instructions for a whole herbal prescription, as stored with its herbs. The
 * prescription's own fields, such as the boiling instructions, are left out, because the forms show them separately.
 */
export const sharedHerbInstructions: Part = ({ drugs = [] }) =>
  highlight(decoctionInstructionsOf({}, drugs).join('，'));

/**
 * Formats a herb for display as text. A herb's `dose` is its weight per day, and its `quantity` may be the total for
 * all days. The quantity of a herb without a `dose` is labelled, so that it can't be misread as one day's weight:
 * "共" (total) if other herbs have a `dose`, and otherwise "数量" (quantity).
 */
export function herbForText(herb: Drug, allHerbs: readonly Drug[]): Drug {
  if (herb.dose || !herb.quantity) return toDisplayedHerb(herb);
  const isTotal = allHerbs.some(anyHerb => anyHerb.dose);
  return { ...toDisplayedHerb(herb), quantity: isTotal ? `（共${herb.quantity}）` : herbWeightText(herb) };
}

/** Puts a multiplication sign before a quantity, such as "2盒", unless the quantity is labelled (see `herbForText`). */
export const withMultiplicationSign = (sign: '*' | 'X', quantity: string): string =>
  (/^\d/.test(quantity) ? sign : '') + quantity;

const parseAmount = (amount: TextValue): number => Number.parseFloat(textOf(amount));

/** Returns whether a herb's `drugQuantity` is its `drugDose` multiplied by `doseCount`. */
export const isQuantityForDoses = ({ drugDose, drugQuantity }: Drug, doseCount: number): boolean =>
  parseAmount(drugDose) > 0 && Math.abs(parseAmount(drugDose) * doseCount - parseAmount(drugQuantity)) < 1e-6;

/**
 * Returns the herbs that have a `drugDose`, and whether this value is the same for all of them. If it is, it may be the
 * volume to drink instead of the weight of each herb.
 */
export function findDosedHerbs(herbs: readonly Drug[]): [dosedHerbs: readonly Drug[], hasSameDose: boolean] {
  const dosedHerbs = herbs.filter(({ dose }) => dose);
  return [
    dosedHerbs,
    dosedHerbs.every(({ drugDose }) => textOf(drugDose) === textOf(dosedHerbs[0]?.drugDose)),
  ];
}

/**
 * Returns a herb's `drugQuantity`, for the hospitals whose herbal pages show it instead of `drugDose`. If the quantity
 * is the total for all doses, the weight for one dose precedes it: "6g（共42g）".
 * These hospitals may put the volume to drink in `drugDose` instead of the weight. So the quantities count as totals
 * only if at least one herb's quantity equals its `drugDose` multiplied by the number of doses. If all herbs have the
 * same `drugDose`, this must be true for every herb.
 * `fallbackDoseCount` is the number of doses, for a hospital that doesn't send it with the herbs.
 */
export function herbQuantityOf(
  herb: Drug,
  allHerbs: readonly Drug[],
  unit: TextValue,
  fallbackDoseCount?: TextValue,
): string {
  const quantity = withUnit(herb.drugQuantity, unit);
  const doseCount = parseAmount(majorityValueOf(allHerbs, 'medicationDays') || fallbackDoseCount);
  const hasTotalQuantity = (anyHerb: Drug) => isQuantityForDoses(anyHerb, doseCount);
  const [dosedHerbs, hasSameDose] = findDosedHerbs(allHerbs);
  const areTotals =
    doseCount > 1 &&
    dosedHerbs.some(hasTotalQuantity) &&
    (!hasSameDose || dosedHerbs.every(hasTotalQuantity));
  if (!quantity || !areTotals) return quantity;
  // `unit` is the quantity's unit. It also fits `drugDose` if the quantity is `drugDose` multiplied by the number of
  // doses. Otherwise the quantity may count packages, so use `dose`, which has its own unit.
  const weight = hasTotalQuantity(herb) ? withUnit(herb.drugDose, unit) : herb.dose;
  return `${weight}（共${quantity}）`;
}

/** Renders each drug as text instead of a table row. For herbs, the shared preparation instructions follow the list. */
export const drugsAsText =
  (renderDrug: (drug: Drug, position: number) => Html): Part =>
  r => {
    const { drugs = [] } = r;
    if (!isHerbal(r)) return drugs.map((drug, index) => renderDrug(drug, index + 1));
    const herbs = drugs.map((herb, index) => renderDrug(herbForText(herb, drugs), index + 1));
    return [html`<div class="apart">${herbs}</div>`, decoctionInstructions];
  };
