import { datePart } from '../../../trelliskit/rules/dates';
import { isCode, textOf } from '../../../trelliskit/rules/json';
import { visitTypeLabel } from '../../../trelliskit/rules/visit';
import { type Content, type Html, html } from './html';
import type { Field, Report } from './records';

export { ageText as years, sexText as sex } from '../../../trelliskit/rules/person';

// The helpers in this file format a report's values and convert codes to display text. Codes are not converted
// automatically, so each report layout must call the helpers that it needs.

function words(all: Record<string, string>) {
  const known = new Map(Object.entries(all));
  return (value: unknown): string => known.get(textOf(value)) ?? '';
}

/**
 * Converts a visit type code to its name (outpatient, inpatient and so on). A non-numeric value is the hospital's own
 * name for the type, and is returned unchanged.
 */
export const visitWord = (value: unknown): string => {
  const text = textOf(value);
  return visitTypeLabel(text, text.replace(/^\d+$/, ''));
};

/** Returns the visit type's name like `visitWord`, but treats an empty string as "门诊" (outpatient). */
export const visitKind = (value: unknown): string => (value === '' ? '门诊' : visitWord(value));

/**
 * Builds a report field for a number that applies only to some visit types, such as the inpatient number. The field is
 * blank if the name of the report's visit type matches `elsewhere`.
 */
const numberUnless =
  (elsewhere: RegExp) =>
  (name: Field<Report>) =>
  (report: Report): Content =>
    !elsewhere.test(visitWord(report.visitType)) && report[name];

/**
 * Builds the field for "住院号" (inpatient number). The field is blank for outpatient, emergency and physical examination
 * visits.
 */
export const inpatientNo = numberUnless(/门诊|急诊|体检/);
/** Builds the field for "门诊号" (outpatient number). The field is blank for inpatient visits. */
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

/** Returns whether a test result's flag, such as "H" or "↑", means high, low, positive, abnormal or critical. */
export const isHint = (text: string) =>
  /^([HL]{1,2}|high|low|P|pos(itive)?|异常)$|[↑↓+±高低阳]|危急/i.test(text);

/**
 * Converts the flags "H", "HH", "L" and "LL" to "↑", "↑↑", "↓" and "↓↓". Any other flag that marks an abnormal result
 * is returned unchanged. A normal or unknown flag becomes an empty string.
 */
export function hint(value: unknown): string {
  const text = textOf(value);
  return arrows(text.toUpperCase()) || (isHint(text) ? text : '');
}

/** Renders a labelled checkbox, checked if the value is 1. */
export const tick = (label: string, value: unknown): Html =>
  html`<label>${label}<input type="checkbox" disabled${isCode(value, '1') && ' checked'}></label>`;

/** Returns the date part of a timestamp. */
export const beforeBlank = (value: unknown): string => datePart(textOf(value));

/** Removes the seconds from a timestamp. */
export const toMinute = (value: unknown): string => textOf(value).replace(/(:\d+):.*/, '$1');
