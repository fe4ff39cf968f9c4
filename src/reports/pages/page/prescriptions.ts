import {
  band,
  type Content,
  doseOf,
  firstOf,
  type Html,
  herbs,
  html,
  isCode,
  markupOf,
  type Part,
  picture,
  type Report,
  type Text,
  textOf,
} from './kit';

// What prescriptions of several hospitals say alike, on the hospital's own and on the internet hospital's.

/** A value with the words around it: without the value, the words would tell something wrong. */
export const told = (before: Content, value: Content, after?: Content): Content =>
  markupOf(value) && [before, value, after];

const joined =
  (gap: string) =>
  (...texts: Content[]): Content =>
    texts.filter(markupOf).map((text, index) => [index > 0 && gap, text]);

/** What there is of some texts, with a blank, a wider gap or a comma between them. */
export const spaced = joined(' ');
export const apart = joined('\u3000');
export const listed = joined('，');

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

/** Herbs with what to do with each, and for how many doses they are. */
export const herbal: Part = [
  herbs(herb => [herb.drugName, doseOf(herb), herb.drugUsage]),
  r => {
    const { medicationDays, drugFrequency, drugUsage } = firstOf(r.drugs);
    // Some hospitals send how often they are taken as a bare number, which would read as that of the doses.
    const often = !/^\d*$/.test(textOf(drugFrequency)) && drugFrequency;
    return !!medicationDays && band(listed(['共 ', medicationDays, ' 付'], often, drugUsage));
  },
];
