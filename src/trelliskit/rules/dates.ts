export type Day = readonly [year: number, month: number, day: number];

export const twoDigits = (part: number) => String(part).padStart(2, '0');

export const dayOf = (date: Date): Day => [date.getFullYear(), date.getMonth() + 1, date.getDate()];

export const dayText = ([year, month, day]: Day) => `${year}-${twoDigits(month)}-${twoDigits(day)}`;

/**
 * Parses the local time at the start of a string, such as "2026-12-25 09:30:00" or "2026/12/25 09:30". A date without a
 * time means midnight. Returns `undefined` if the string does not start with a date. Avoid `new Date(text)`, because
 * phones and browsers parse dates differently.
 */
export function parseTime(text = ''): Date | undefined {
  const [, year, month, day, clockText = ''] =
    /^(\d{4})[-/](\d{1,2})[-/](\d{1,2})(?:[ T]+([\d:]+))?/.exec(text) ?? [];
  if (!year) return undefined;
  const [hour = 0, minute = 0, second = 0] = clockText.split(':').map(Number);
  return new Date(Number(year), Number(month) - 1, Number(day), hour, minute, second);
}

export const parseDay = (text?: string): Day | undefined => {
  const time = parseTime(text);
  return time && dayOf(time);
};

const CLOCK_PATTERN = String.raw`\d\d?(:\d\d?)+(\.\d+)?`;
const DATE_TIME_PATTERN = String.raw`\d{4}[-/]\d\d?[-/]\d\d?([T\s]+${CLOCK_PATTERN})?`;
/**
 * Matches a date, a date with a time, or a range that starts with either. The whole string must match, so that a record
 * number such as "2026-3-1-12" is not mistaken for a date.
 */
const TIME_OR_RANGE = new RegExp(
  String.raw`^${DATE_TIME_PATTERN}(\s*[-~]\s*(${DATE_TIME_PATTERN}|${CLOCK_PATTERN}))?$`,
);

/**
 * Converts a date, with or without a time, to the format used for display and comparison: "2026/3/1 8:05" becomes
 * "2026-03-01 08:05". Both ends of a range are converted. Any other text is returned unchanged.
 */
export const normalizeTime = (text: string) =>
  TIME_OR_RANGE.test(text)
    ? text
        .replace(/[/T]/g, separator => (separator === 'T' ? ' ' : '-'))
        .replace(/([-\s:~])(?=\d\b)/g, (prefix: string) => `${prefix}0`)
    : text;

/**
 * Matches the names of identifier fields. `normalizeTimes` skips these fields, because an identifier such as "2026-3-1"
 * could be mistaken for a date.
 */
const IDENTIFIER_FIELD = /(id|no|num|number|code|key)$/i;

/**
 * Returns a copy of platform data with times normalised, except in identifier fields. The copy is for display only;
 * don't send it to the platform or the host.
 */
export function normalizeTimes(data: unknown): unknown {
  if (typeof data === 'string') return normalizeTime(data);
  if (Array.isArray(data)) return data.map(normalizeTimes);
  if (typeof data !== 'object' || !data) return data;
  return Object.fromEntries(
    Object.entries(data).map(([name, value]) => [
      name,
      IDENTIFIER_FIELD.test(name) ? value : normalizeTimes(value),
    ]),
  );
}

/**
 * Returns the date part of a timestamp without reformatting it. Use this for dates sent to the platform or the host.
 */
export const rawDatePart = (time: string) => time.split(/[ T]/, 1)[0] ?? '';

/** Returns the date part of a timestamp, normalised for display and comparison: "2026/3/1 8:05" gives "2026-03-01". */
export const datePart = (time: string) => rawDatePart(normalizeTime(time));

export type DateTime = readonly [...Day, hour: number, minute: number];

export const dateTimeOf = (date: Date): DateTime => [...dayOf(date), date.getHours(), date.getMinutes()];

/** Formats a date and time as "2026-12-25 09:30". */
export const dateTimeText = ([year, month, day, hour, minute]: DateTime) =>
  `${dayText([year, month, day])} ${twoDigits(hour)}:${twoDigits(minute)}`;

export const parseDateTime = (text?: string): DateTime | undefined => {
  const time = parseTime(text);
  return time && dateTimeOf(time);
};

/**
 * Formats a date and time from the platform for display, without seconds. A date without a time, a range or any other
 * text is passed to `normalizeTime` instead.
 */
export const withoutSeconds = (time: string) => {
  const dateTime = /^\S+[ T][\d:.]+$/.test(time) && parseDateTime(time);
  return dateTime ? dateTimeText(dateTime) : normalizeTime(time);
};

/** Returns the current local time in the format "20261225093000". */
export function getCurrentTimestamp(): string {
  const now = new Date();
  const timeParts = [now.getHours(), now.getMinutes(), now.getSeconds()];
  return dayText(dayOf(now)).replaceAll('-', '') + timeParts.map(twoDigits).join('');
}
