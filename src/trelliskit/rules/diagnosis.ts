import { fieldsOf, parseJson, textOf } from './json';

/**
 * Joins diagnoses into one comma-separated string. Accepts plain text, an object with a `diagnosis` field, or a list of
 * these. Lists may be nested or JSON-encoded.
 */
export function diagnosisOf(raw: unknown): string {
  const list = typeof raw === 'string' && raw.includes('[') ? parseJson(raw) : raw;
  if (Array.isArray(list)) return list.map(diagnosisOf).filter(Boolean).join(',');
  return textOf(raw) || textOf(fieldsOf(raw).diagnosis);
}
