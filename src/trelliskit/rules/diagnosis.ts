import { fieldsOf, readJson, textOf } from './json';

/**
 * Joins diagnoses into one comma-separated string. Accepts plain text, an object with a `diagnosis` field, or a list of
 * these. Lists may be nested or JSON-encoded.
 */
export function diagnosisOf(sent: unknown): string {
  const list = typeof sent === 'string' && sent.includes('[') ? readJson(sent) : sent;
  if (Array.isArray(list)) return list.map(diagnosisOf).filter(Boolean).join(',');
  return textOf(sent) || textOf(fieldsOf(sent).diagnosis);
}
