import { fieldsOf, parseJson, textOf } from './json';

/**
 * Joins diagnoses into one comma-separated string. Accepts plain text, an object with a `diagnosis` field, or a list of
 * these. Lists may be nested or JSON-encoded.
 */
export function diagnosisOf(raw: unknown): string {
  const diagnoses = typeof raw === 'string' && raw.includes('[') ? parseJson(raw) : raw;
  if (Array.isArray(diagnoses)) return diagnoses.map(diagnosisOf).filter(Boolean).join(',');
  return textOf(raw) || textOf(fieldsOf(raw).diagnosis);
}

/**
 * Returns the diagnosis of an online visit. The platform sends a list, whose first entry holds the diagnosis, possibly as
 * a JSON-encoded list.
 */
export const onlineDiagnosisOf = (raw: unknown): string => diagnosisOf(Array.isArray(raw) ? raw[0] : raw);
