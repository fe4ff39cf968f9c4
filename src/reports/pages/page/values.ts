import { dayIn } from '../../../trelliskit/rules/dates';
import { isCode, textOf } from '../../../trelliskit/rules/json';
import { typeOfVisit } from '../../../trelliskit/rules/visit';
import { type Content, type Html, html } from './html';
import type { Field, Report } from './records';

export { ageText as years, sexText as sex } from '../../../trelliskit/rules/person';

// What codes mean and how values are written, for pages that say so; all others show what they get.

function words(all: Record<string, string>) {
  const known = new Map(Object.entries(all));
  return (value: unknown): string => known.get(textOf(value)) ?? '';
}

/** Where the patient was seen, as a code or in the hospital's own words. */
export const visitWord = (value: unknown): string => {
  const text = textOf(value);
  return typeOfVisit(text, text.replace(/^\d+$/, ''));
};

/** The same where the hospital sends nothing for its outpatients. */
export const visitKind = (value: unknown): string => (value === '' ? '门诊' : visitWord(value));

/** A patient's number, unless he is known to have been seen where it isn't the one that its label says. */
const numberUnless =
  (elsewhere: RegExp) =>
  (name: Field<Report>) =>
  (report: Report): Content =>
    !elsewhere.test(visitWord(report.visitType)) && report[name];

/** What may stand after "住院号". */
export const inpatientNo = numberUnless(/门诊|急诊|体检/);
/** What may stand after "门诊号". */
export const outpatientNo = numberUnless(/住院/);

const arrows = words({
  H: '↑',
  HH: '↑↑',
  L: '↓',
  LL: '↓↓',
  '↑': '↑',
  '↑↑': '↑↑',
  '↓': '↓',
  '↓↓': '↓↓',
});

/** What hospitals write beside a result that is high, low or positive; all else stands for a normal one. */
export const isHint = (text: string) =>
  /^([HL]{1,2}|high|low|P|pos(itive)?|异常)$|[↑↓+±高低阳]|危急/i.test(text);

/** A result above or below its range as arrows, two where it is far off; in words, it stays as it is. */
export function hint(value: unknown): string {
  const text = textOf(value);
  return arrows(text.toUpperCase()) || (isHint(text) ? text : '');
}

/** A labelled checkbox, checked for the code 1. */
export const tick = (label: string, value: unknown): Html =>
  html`<label>${label}<input type="checkbox" disabled${isCode(value, '1') && ' checked'}></label>`;

/** The date of a date and time. */
export const beforeBlank = (value: unknown): string => dayIn(textOf(value));

/** A date and time down to the minute. */
export const toMinute = (value: unknown): string => textOf(value).replace(/(:\d+):.*/, '$1');
