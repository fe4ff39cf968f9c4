import {
  alike,
  asHerb,
  band,
  type Content,
  commonUseOf,
  type Drug,
  decoction,
  decoctionOf,
  type Html,
  html,
  isCode,
  isHerbal,
  markupOf,
  note,
  type Part,
  picture,
  type Report,
  type Text,
  textOf,
  validityOf,
} from './kit';

// What prescriptions of several hospitals say alike, on the hospital's own and on the internet hospital's.

/** A value with the words around it: without the value, the words would tell something wrong. */
export const told = (before: Content, value: Content, after?: Content): Content =>
  markupOf(value) && [before, value, after];

const joined =
  (gap: string) =>
  (...texts: Content[]) =>
    texts.filter(markupOf).map((text, index) => [index > 0 && gap, text]);

/** What there is of some texts, with a blank or a wider gap between them. */
export const spaced = joined(' ');
export const apart = joined('\u3000');

/** Between two values on paper; a phone parts them itself. */
export const stroke = html`<i class="stroke">/</i>`;

/** An amount with its unit behind a stroke, as "3/盒". */
export const parted = (amount: string, unit: Text): Content =>
  unit && amount.endsWith(`${unit}`) ? [amount.slice(0, -`${unit}`.length), stroke, unit] : amount;

/** A doctor's signature by its address, or else his name. */
export const signed = (address: Text, name: Text): Content => picture(address, '100px') || name;

export const framed = (name: Content): Html | false =>
  markupOf(name) !== '' && html`<span class="name-frame">${name}</span>`;

/** How a drug is insured, after its amount. */
export const insured = (category: Text): Content => !!category && html` <mark>${category}</mark>`;

/** Who pays; nothing is guessed where it isn't told. */
export const feeKind = ({ feeType }: Report): string =>
  textOf(feeType) && (isCode(feeType, '1') ? '自费' : '医保');

/** For how long the drugs can be fetched, at the end of a note. */
export const validity = ({ recipeValidDay }: Report): string =>
  validityOf(recipeValidDay).replace(/有效$/, '有效。');

/** A text of the hospital's paper, with the days that an order is valid for where it tells them. */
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

/** Hidden only where the platform says that there is no special drug. */
export const hasSpecialDrugs = ({ specialDrugCount }: Report): boolean =>
  specialDrugCount !== 0 && specialDrugCount !== '';

/** For how many doses herbs are and what is done with them, behind a mark and with a gap of the paper's own. */
export const takenAlike =
  (gap: string): Part =>
  ({ drugs = [] }) => {
    const said = joined(gap)(told('', alike(drugs, 'medicationDays'), '付'), ...commonUseOf(drugs));
    return !!said.length && band('※ ', said);
  };

/** What is done with herbs, for orders that tell in a sentence of their own how they are made up. */
export const usedAlike: Part = ({ drugs = [] }) => band(decoctionOf({}, drugs).join('，'));

/** Next to herbs that have a weight, the bare quantity of a herb without a dose would read as a weight too. */
export function wordedHerb(herb: Drug, all: readonly Drug[]): Drug {
  const isTotalOnly = !herb.dose && herb.quantity && all.some(other => other.dose);
  return { ...asHerb(herb), ...(isTotalOnly && { quantity: `（共${herb.quantity}）` }) };
}

/** Drugs told in words, of herbs also what is done with all of them. */
export const inWords =
  (show: (drug: Drug, position: number) => Html): Part =>
  r =>
    isHerbal(r)
      ? [
          html`<div class="apart">${r.drugs?.map((herb, index, all) => show(wordedHerb(herb, all), index + 1))}</div>`,
          decoction,
        ]
      : r.drugs?.map((drug, index) => show(drug, index + 1));
