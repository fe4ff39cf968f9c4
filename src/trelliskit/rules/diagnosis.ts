import { fieldsOf, readJson, textOf } from './json';

/**
 * Joins diagnoses into one string. Platforms may send plain text, a list, a JSON-encoded list, or a list of such lists.
 */
export function diagnosisOf(sent: unknown): string {
  const list = typeof sent === 'string' && sent.includes('[') ? readJson(sent) : sent;
  if (Array.isArray(list)) return list.map(diagnosisOf).filter(Boolean).join(',');
  return textOf(sent) || textOf(fieldsOf(sent).diagnosis);
}
