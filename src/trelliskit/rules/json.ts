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

/** A number, also one that came as text; nothing for what is none. */
export function numberOf(value: unknown): number | undefined {
  const text = textOf(value).trim();
  const number = Number(text);
  return text && Number.isFinite(number) ? number : undefined;
}

/** Whether a value is one of these codes, which also come as numbers. */
export const isCode = (value: unknown, ...codes: string[]): boolean => codes.includes(String(value));

/** The records of a list. Where a platform has none, it may send an empty text or nothing. */
export const listOf = <T extends object>(sent: unknown): T[] =>
  Array.isArray(sent) ? sent.filter(entry => typeof entry === 'object' && entry !== null) : [];

/** The texts of a list, without those that are empty. */
export const textsOf = (sent: unknown): string[] =>
  Array.isArray(sent) ? sent.map(textOf).filter(Boolean) : [];

export type Fields = Record<string, unknown>;

/** A record's fields; none for what is no record. */
export const fieldsOf = (sent: unknown): Fields =>
  typeof sent === 'object' && sent !== null && !Array.isArray(sent) ? (sent as Fields) : {};

/** Only those of a record's fields that have a value: `{ ...known, ...given(newer) }`. */
export const given = <F extends object>(fields: F): Partial<F> =>
  Object.fromEntries(
    Object.entries(fields).filter(([, value]) => value !== '' && value !== undefined && value !== null),
  ) as Partial<F>;

type Read<T> = (sent: unknown) => T;
type Told<F> = { [K in keyof F]: F[K] extends Read<infer T> ? T : never };

/**
 * Reads a record by the fields that screens use: `const readCard = recordOf({ cardNo: textOf, cardName: textOf })`,
 * and `type Card = ReturnType<typeof readCard>`. What else the record has goes on as it came.
 */
export const recordOf =
  <F extends Record<string, Read<unknown>>>(fields: F): Read<Told<F>> =>
  sent => {
    const from = fieldsOf(sent);
    const told = Object.entries(fields).map(([name, read]) => [name, read(from[name])]);
    return { ...from, ...Object.fromEntries(told) } as Told<F>;
  };

/** Reads a list of records: `eachOf(readCard)`. */
export const eachOf =
  <T>(read: Read<T>): Read<T[]> =>
  sent =>
    listOf(sent).map(read);

/** Whether two values say the same; lists and records that were made anew with the same content do. */
export const isSameValue = (a: unknown, b: unknown): boolean =>
  Object.is(a, b) ||
  (typeof a === 'object' && typeof b === 'object' && JSON.stringify(a) === JSON.stringify(b));

/** JSON that may stand anywhere in a page: no value in it can end a script, start markup or stop an old parser. */
export const jsonForPage = (value: unknown): string =>
  (JSON.stringify(value) ?? 'null').replace(
    /[<\u2028\u2029]/g,
    character => `\\u${character.charCodeAt(0).toString(16).padStart(4, '0')}`,
  );
