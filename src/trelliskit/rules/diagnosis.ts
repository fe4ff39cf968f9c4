import { readJson, textOf } from './json';

/** Some platforms write a list of diagnoses as JSON text, and that into a list. */
export function diagnosisOf(sent: unknown): string {
  const first = Array.isArray(sent) ? textOf(sent[0]) : textOf(sent);
  const list = first.includes('[') ? readJson(first) : undefined;
  return Array.isArray(list) ? list.map(textOf).filter(Boolean).join(',') : first;
}
