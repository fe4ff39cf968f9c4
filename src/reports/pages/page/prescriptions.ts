import { type Content, type Html, html, isCode, markupOf, picture, type Report, type Text } from './kit';

// What prescriptions of several hospitals say alike, on the hospital's own and on the internet hospital's.

/** A value with the words around it: without the value, the words would tell something wrong. */
export const told = (before: Content, value: Content, after?: Content): Content =>
  markupOf(value) && [before, value, after];

const joined =
  (gap: string) =>
  (...texts: Content[]): Content =>
    texts.filter(markupOf).map((text, index) => [index > 0 && gap, text]);

/** What there is of some texts, with a blank or a wider gap between them. */
export const spaced = joined(' ');
export const apart = joined('\u3000');

/** Between two values on paper; a phone parts them itself. */
export const stroke = html`<i class="stroke">/</i>`;

/** A doctor's signature by its address, or else his name. */
export const signed = (address: Text, name: Text): Content => picture(address, '100px') || name;

export const framed = (name: Content): Html | false =>
  markupOf(name) !== '' && html`<span class="name-frame">${name}</span>`;

/** How a drug is insured, after its amount. */
export const insured = (category: Text): Content => !!category && html` <mark>${category}</mark>`;

/** A kind that isn't told counts as insured. */
export const feeKind = ({ feeType }: Report): string => (isCode(feeType, '1') ? '自费' : '医保');

/** For how many days the drugs can be fetched. */
export function validity({ recipeValidDay }: Report): string {
  const days = Number(recipeValidDay);
  return days > 1 ? `处方${days}日内有效。` : '处方当日有效，过期作废';
}

/** Hidden only where the platform says that there is no special drug. */
export const hasSpecialDrugs = ({ specialDrugCount }: Report): boolean =>
  specialDrugCount !== 0 && specialDrugCount !== '';

/** Every other class reads like western medicine, so that no prescription comes as an empty page. */
export const isHerbal = ({ reportClass }: Report): boolean => reportClass === '中草药';
