import {
  band,
  type Content,
  commonInstructions,
  type Drug,
  decoction,
  decoctionOf,
  type Html,
  herbWeight,
  html,
  isCode,
  isHerbal,
  majorityValue,
  markupOf,
  note,
  type Part,
  picture,
  type Report,
  type Text,
  textOf,
  toDisplayedHerb,
  validityOf,
  withUnit,
} from './kit';

// Building blocks shared by several hospitals' prescriptions, both regular and online.

/**
 * Adds a prefix and a suffix to a value. Returns '' for an empty value, so that a label or unit never appears alone.
 */
export const told = (before: Content, value: Content, after?: Content): Content =>
  markupOf(value) && [before, value, after];

const joined =
  (gap: string) =>
  (...texts: Content[]) =>
    texts.filter(markupOf).map((text, index) => [index > 0 && gap, text]);

/** Joins the non-empty texts: `spaced` with a normal space, `apart` with a full-width space. */
export const spaced = joined(' ');
export const apart = joined('\u3000');

/** A slash that is shown when the report is laid out as a paper form. The phone layout hides the slash. */
export const stroke = html`<i class="stroke">/</i>`;

/** Inserts a slash (`stroke`) between an amount and its unit: "3盒" (3 boxes) becomes "3/盒" in the paper layout. */
export const parted = (amount: string, unit: Text): Content =>
  unit && amount.endsWith(`${unit}`) ? [amount.slice(0, -`${unit}`.length), stroke, unit] : amount;

/** Renders a doctor's signature image from its URL, or the doctor's name if there is no image. */
export const signed = (address: Text, name: Text): Content => picture(address, '100px') || name;

export const framed = (name: Content): Html | false =>
  markupOf(name) !== '' && html`<span class="name-frame">${name}</span>`;

/** Renders a drug's insurance category as a tag, shown after the amount. */
export const insured = (category: Text): Content => !!category && html` <mark>${category}</mark>`;

/** Returns the payment type, "自费" (self-pay) or "医保" (insurance), or an empty string if `feeType` is missing. */
export const feeKind = ({ feeType }: Report): string =>
  textOf(feeType) && (isCode(feeType, '1') ? '自费' : '医保');

/** Returns a sentence that states how long the prescription is valid, for use at the end of a note. */
export const validity = ({ recipeValidDay }: Report): string =>
  validityOf(recipeValidDay).replace(/有效$/, '有效。');

/**
 * Puts the prescription's real validity period into the note `text`, which is worded for a one-day prescription. For a
 * three-day prescription, "当日有效" (valid today) becomes "3日内有效" (valid for 3 days).
 */
export const inTime =
  (text: string) =>
  ({ recipeValidDay }: Report): string => {
    const [, days] = /(\d+日内有效)/.exec(validityOf(recipeValidDay)) ?? [];
    return days ? text.replace(/当日有效|开具后24小时内?有效/, days) : text;
  };

export const noteInTime =
  (text: string): Part =>
  r =>
    note(inTime(text)(r));

/**
 * Returns whether to remind the patient to read the drug instructions. The reminder is shown unless `specialDrugCount`
 * is 0 or an empty string, so it is also shown if the field is missing.
 */
export const hasSpecialDrugs = ({ specialDrugCount }: Report): boolean =>
  specialDrugCount !== 0 && specialDrugCount !== '';

/**
 * Renders one line for a whole herbal prescription: the number of doses, then the usage instructions. `gap` separates
 * the values. Renders nothing if there are no values.
 */
export const takenAlike =
  (gap: string): Part =>
  ({ drugs = [] }) => {
    const said = joined(gap)(
      told('', majorityValue(drugs, 'medicationDays'), '付'),
      ...commonInstructions(drugs),
    );
    return !!said.length && band('※ ', said);
  };

/**
 * Renders the number of doses and the usage instructions for a whole herbal prescription. The values come from the
 * herbs. Passing `{}` leaves out the prescription's own fields, such as the boiling instructions, because the forms
 * show those fields separately.
 */
export const usedAlike: Part = ({ drugs = [] }) => band(decoctionOf({}, drugs).join('，'));

/**
 * Formats a herb for display as text. A herb's `dose` is its weight per day, and its `quantity` may be the total for
 * all days. The quantity of a herb without a `dose` is labelled, so that it can't be misread as one day's weight:
 * "共" (total) if other herbs have a `dose`, and otherwise "数量" (quantity).
 */
export function wordedHerb(herb: Drug, all: readonly Drug[]): Drug {
  if (herb.dose || !herb.quantity) return toDisplayedHerb(herb);
  const isTotal = all.some(other => other.dose);
  return { ...toDisplayedHerb(herb), quantity: isTotal ? `（共${herb.quantity}）` : herbWeight(herb) };
}

/** Puts a multiplication sign before a quantity, such as "2盒", unless the quantity is labelled (see `wordedHerb`). */
export const times = (sign: '*' | 'X', quantity: string): string =>
  (/^\d/.test(quantity) ? sign : '') + quantity;

const amountOf = (amount: Text): number => Number.parseFloat(textOf(amount));

/** Returns whether a herb's `drugQuantity` is its `drugDose` multiplied by `doses`. */
export const isForDoses = ({ drugDose, drugQuantity }: Drug, doses: number): boolean =>
  amountOf(drugDose) > 0 && Math.abs(amountOf(drugDose) * doses - amountOf(drugQuantity)) < 1e-6;

/** Returns the herbs that have a `drugDose`, and whether it is the same for all, as the volume to drink would be. */
export function dosedAlike(all: readonly Drug[]): [dosed: readonly Drug[], isSame: boolean] {
  const dosed = all.filter(({ dose }) => dose);
  return [dosed, dosed.every(({ drugDose }) => textOf(drugDose) === textOf(dosed[0]?.drugDose))];
}

/**
 * Returns a herb's `drugQuantity`, for the hospitals whose herbal pages show it instead of `drugDose`. They may put the
 * volume to drink in `drugDose`. So the quantities of `all` herbs count as totals only if one of them equals its
 * `drugDose` multiplied by the number of doses, or each of them if `drugDose` is the same for all herbs.
 * A total follows the weight for one dose: "6g（共42g）".
 * `counted` is the number of doses, for a hospital that doesn't give it with the herbs.
 */
export function quantityOf(herb: Drug, all: readonly Drug[], unit: Text, counted?: Text): string {
  const quantity = withUnit(herb.drugQuantity, unit);
  const doses = amountOf(majorityValue(all, 'medicationDays') || counted);
  const isTotal = (other: Drug) => isForDoses(other, doses);
  const [dosed, isSame] = dosedAlike(all);
  const areTotals = doses > 1 && dosed.some(isTotal) && (!isSame || dosed.every(isTotal));
  if (!quantity || !areTotals) return quantity;
  // Other quantities may count packages, so `unit` may not fit the weight for one dose.
  return `${isTotal(herb) ? withUnit(herb.drugDose, unit) : herb.dose}（共${quantity}）`;
}

/** Renders each drug as text instead of a table row. For herbs, the shared preparation instructions follow the list. */
export const inWords =
  (show: (drug: Drug, position: number) => Html): Part =>
  r =>
    isHerbal(r)
      ? [
          html`<div class="apart">${r.drugs?.map((herb, index, all) => show(wordedHerb(herb, all), index + 1))}</div>`,
          decoction,
        ]
      : r.drugs?.map((drug, index) => show(drug, index + 1));
