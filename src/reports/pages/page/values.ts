import { datePart } from '../../../trelliskit/rules/dates';
import { matchesCode, textOf } from '../../../trelliskit/rules/json';
import { visitTypeLabelOf } from '../../../trelliskit/rules/visit';
import { type Html, html } from './html';

export { ageText, sexText } from '../../../trelliskit/rules/person';

// The helpers in this file format a report's values and convert codes to display text. Codes are not converted
// automatically, so each report layout must call the helpers that it needs.

function createTranslator(texts: Record<string, string>) {
  const textByCode = new Map(Object.entries(texts));
  return (value: unknown): string => textByCode.get(textOf(value)) ?? '';
}

/**
 * Converts a visit type code to its name (outpatient, inpatient and so on). An empty string means "门诊" (outpatient). A
 * non-numeric value is the hospital's own name for the type, and is returned unchanged.
 */
export const visitTypeOrOutpatient = (value: unknown): string => {
  const text = textOf(value);
  return value === '' ? '门诊' : visitTypeLabelOf(text, text.replace(/^\d+$/, ''));
};

/** Converts the flag "H" (high) or "L" (low) of a test result to an arrow. Any other value becomes an empty string. */
export const flagArrowOf = createTranslator({ H: '↑', L: '↓' });

/** Works like `flagArrowOf`, but also converts "HH" (very high) and "LL" (very low) to double arrows. */
export const graduatedFlagArrowOf = createTranslator({ H: '↑', HH: '↑↑', L: '↓', LL: '↓↓' });

/** Renders a labelled checkbox, checked if the value is 1. */
export const checkbox = (label: string, value: unknown): Html =>
  html`<label>${label}<input type="checkbox" disabled${matchesCode(value, '1') && ' checked'}></label>`;

export const withoutTime = (value: unknown): string => datePart(textOf(value));

export const withoutSeconds = (value: unknown): string => textOf(value).replace(/(:\d+):.*/, '$1');
