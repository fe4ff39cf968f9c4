/**
 * Parses `value` as JSON if it is a string, and returns other values unchanged. Returns `fallback` if the JSON is
 * invalid or the result is `null` or `undefined`.
 */
export function parseJson<T = unknown>(value: unknown, fallback?: T): T | undefined {
  if (typeof value !== 'string') return (value as T | undefined) ?? fallback;
  try {
    return (JSON.parse(value) as T | null) ?? fallback;
  } catch {
    return fallback;
  }
}

/** Returns a string or finite number as a string. Returns "" for any other value, such as `null`. */
export function textOf(value: unknown): string {
  if (typeof value === 'string') return value;
  return typeof value === 'number' && Number.isFinite(value) ? String(value) : '';
}

/** Works like `textOf`, but returns `undefined` for a missing value, so that a request leaves it out. */
export const optionalTextOf = (value: unknown): string | undefined =>
  value === undefined || value === null ? undefined : textOf(value);

/** Returns a number or numeric string as a number, and `undefined` for anything else. */
export function numberOf(value: unknown): number | undefined {
  const text = textOf(value).trim();
  const number = Number(text);
  return text && Number.isFinite(number) ? number : undefined;
}

/** Returns whether a value is one of `codes`. The value may be a string or a number. */
export const matchesCode = (value: unknown, ...codes: string[]): boolean => codes.includes(String(value));

/**
 * Returns the objects in an array, dropping all other entries. Returns `[]` if `raw` is not an array, because the
 * platform may send "" or nothing for an empty list.
 */
export const listOf = <T extends object>(raw: unknown): T[] =>
  Array.isArray(raw) ? raw.filter(entry => typeof entry === 'object' && entry !== null) : [];

/**
 * Converts an array's entries to strings with `textOf`, and drops the empty results. Returns `[]` if `raw` is not an
 * array.
 */
export const textsOf = (raw: unknown): string[] =>
  Array.isArray(raw) ? raw.map(textOf).filter(Boolean) : [];

export type Fields = Record<string, unknown>;

/** Returns the value if it is an object other than an array, otherwise `{}`. */
export const fieldsOf = (raw: unknown): Fields =>
  typeof raw === 'object' && raw !== null && !Array.isArray(raw) ? (raw as Fields) : {};

/** Returns a copy of the object without the fields whose value is "", `null` or `undefined`. */
export const withoutEmptyFields = <F extends object>(fields: F): Partial<F> =>
  Object.fromEntries(
    Object.entries(fields).filter(([, value]) => value !== '' && value !== undefined && value !== null),
  ) as Partial<F>;

type Parser<T> = (raw: unknown) => T;
type Parsed<F> = { [K in keyof F]: F[K] extends Parser<infer T> ? T : never };

/**
 * Creates a function that parses a raw record. `fieldParsers` maps field names to their parsers. Fields without a
 * parser are copied unchanged. Example: `const parseCard = recordParser({ cardNo: textOf, cardName: textOf })`.
 */
export const recordParser =
  <F extends Record<string, Parser<unknown>>>(fieldParsers: F): Parser<Parsed<F>> =>
  raw => {
    const rawFields = fieldsOf(raw);
    const parsedEntries = Object.entries(fieldParsers).map(([name, parse]) => [name, parse(rawFields[name])]);
    return { ...rawFields, ...Object.fromEntries(parsedEntries) } as Parsed<F>;
  };

/** Creates a function that parses each record of a raw list with `parse`. */
export const listParser =
  <T>(parse: Parser<T>): Parser<T[]> =>
  raw =>
    listOf(raw).map(parse);

/** Returns whether two values are equal. Arrays and objects are compared by their JSON, not by identity. */
export const isSameValue = (a: unknown, b: unknown): boolean =>
  Object.is(a, b) ||
  (typeof a === 'object' && typeof b === 'object' && JSON.stringify(a) === JSON.stringify(b));

/**
 * Returns JSON that is safe to embed in a script element. Escapes `<`, which could close the element, and the Unicode
 * line and paragraph separators, which old JavaScript parsers reject.
 */
export const jsonForPage = (value: unknown): string =>
  (JSON.stringify(value) ?? 'null').replace(
    /[<\u2028\u2029]/g,
    character => `\\u${character.charCodeAt(0).toString(16).padStart(4, '0')}`,
  );
