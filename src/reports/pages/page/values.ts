import { dayIn } from '../../../trelliskit/rules/dates';
import { isCode, textOf } from '../../../trelliskit/rules/json';
import { withUnit } from '../../../trelliskit/rules/medicine';
import { typeOfVisit } from '../../../trelliskit/rules/visit';
import { type Content, type Html, html, type Text } from './html';

// What codes mean and how values are written, for pages that say so; all others show what they get.

function words(all: Record<string, string>) {
  const known = new Map(Object.entries(all));
  return (value: unknown): string => known.get(textOf(value)) ?? '';
}

/** A code or a word as 男 or 女; what the platform doesn't say is never guessed. */
export const sex = words({ 1: '男', 2: '女', 男: '男', 女: '女' });

/** Where the patient was seen. */
export const visitKind = (value: unknown): string => (value === '' ? '门诊' : typeOfVisit(textOf(value)));

export const years = (age: Text): Content => withUnit(age, '岁');

/** A result above or below its range, with two arrows where it is far off; some platforms send the arrows. */
export const arrow = words({
  H: '↑',
  HH: '↑↑',
  L: '↓',
  LL: '↓↓',
  '↑': '↑',
  '↑↑': '↑↑',
  '↓': '↓',
  '↓↓': '↓↓',
});

/** A box to tick, ticked for the code 1. */
export const tick = (value: unknown): Html =>
  html`<input type="checkbox" disabled${isCode(value, '1') && ' checked'}>`;

/** The date of a date and time. */
export const beforeBlank = (value: unknown): string => dayIn(textOf(value));

/** A date and time down to the minute. */
export const toMinute = (value: unknown): string => textOf(value).replace(/(:\d+):.*/, '$1');
