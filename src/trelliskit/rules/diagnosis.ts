import { fieldsOf, readJson, textOf } from './json';

/** Diagnoses as one text. Some platforms send a list, write one as JSON text, or that into a list. */
export function diagnosisOf(sent: unknown): string {
  const list = typeof sent === 'string' && sent.includes('[') ? readJson(sent) : sent;
  if (Array.isArray(list)) return list.map(diagnosisOf).filter(Boolean).join(',');
  return textOf(sent) || textOf(fieldsOf(sent).diagnosis);
}
