/** A record or list that may have come as JSON text; `otherwise` when it is neither. */
export function readJson<T = unknown>(value: unknown, otherwise?: T): T | undefined {
  if (typeof value !== 'string') return (value as T | undefined) ?? otherwise;
  try {
    return (JSON.parse(value) as T | null) ?? otherwise;
  } catch {
    return otherwise;
  }
}

/** A value as text; platforms and hosts also send nulls, numbers and things that are no text at all. */
export function textOf(value: unknown): string {
  if (typeof value === 'string') return value;
  return typeof value === 'number' && Number.isFinite(value) ? String(value) : '';
}

/** Whether a value is one of these codes, which also come as numbers. */
export const is = (value: unknown, ...codes: string[]): boolean => codes.includes(String(value));

/** The records of a list. Where a platform has none, it may send an empty text or nothing. */
export const listOf = <T extends object>(sent: unknown): T[] =>
  Array.isArray(sent) ? sent.filter(entry => typeof entry === 'object' && entry !== null) : [];

/** JSON that may stand anywhere in a page: no value in it can end a script, start markup or stop an old parser. */
export const jsonForPage = (value: unknown): string =>
  (JSON.stringify(value) ?? 'null').replace(
    /[<\u2028\u2029]/g,
    character => `\\u${character.charCodeAt(0).toString(16).padStart(4, '0')}`,
  );
