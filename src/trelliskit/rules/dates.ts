export type Day = readonly [year: number, month: number, day: number];

/** A part of a date or a time, as "09". */
export const twoDigits = (part: number) => String(part).padStart(2, '0');

export const dayOf = (date: Date): Day => [date.getFullYear(), date.getMonth() + 1, date.getDate()];

export const dayText = ([year, month, day]: Day) => `${year}-${twoDigits(month)}-${twoDigits(day)}`;

/**
 * Reads the time at the start of a text: "2026-12-25 09:30:00", "2026/12/25 09:30"; a day alone begins at midnight.
 * Phones and browsers disagree on what `Date` makes of such a text, so nothing else reads one.
 */
export function readTime(text = ''): Date | undefined {
  const [, year, month, day, clock = ''] =
    /^(\d{4})[-/](\d{1,2})[-/](\d{1,2})(?:[ T]+([\d:]+))?/.exec(text) ?? [];
  if (!year) return undefined;
  const [hour = 0, minute = 0, second = 0] = clock.split(':').map(Number);
  return new Date(Number(year), Number(month) - 1, Number(day), hour, minute, second);
}

export const readDay = (text?: string): Day | undefined => {
  const time = readTime(text);
  return time && dayOf(time);
};

const CLOCK = String.raw`\d\d?(:\d\d?)+(\.\d+)?`;
const MOMENT = String.raw`\d{4}[-/]\d\d?[-/]\d\d?([T\s]+${CLOCK})?`;
/** One, or a period. A record's number may look much like it: "2026-3-1-12". */
const TIMES = new RegExp(String.raw`^${MOMENT}(\s*[-~]\s*(${MOMENT}|${CLOCK}))?$`);

/**
 * A date or time in the one form in which they are shown and compared: "2026/3/1 8:05" is "2026-03-01 08:05", and so
 * is each end of a period. Any other text stays as it came.
 */
export const normalizeTime = (text: string) =>
  TIMES.test(text)
    ? text
        .replace(/[/T]/g, sign => (sign === 'T' ? ' ' : '-'))
        .replace(/([-\s:~])(?=\d\b)/g, (before: string) => `${before}0`)
    : text;

/** Fields by which the platform finds something again: their numbers may be made of a year, a month and a count. */
const FINDS = /(id|no|num|number|code|key)$/i;

/** A copy of a platform's data with all times normalised. For display only: never send the copy anywhere. */
export function normalizeTimes(sent: unknown): unknown {
  if (typeof sent === 'string') return normalizeTime(sent);
  if (Array.isArray(sent)) return sent.map(normalizeTimes);
  if (typeof sent !== 'object' || !sent) return sent;
  return Object.fromEntries(
    Object.entries(sent).map(([name, value]) => [name, FINDS.test(name) ? value : normalizeTimes(value)]),
  );
}

/** The day of a time in the platform's own spelling, for values that go back to the platform or on to the host. */
export const dayAsSent = (time: string) => time.split(/[ T]/, 1)[0] ?? '';

/** The day of a time, normalised for display and comparison. */
export const dayIn = (time: string) => dayAsSent(normalizeTime(time));

export type Moment = readonly [...Day, hour: number, minute: number];

export const momentOf = (date: Date): Moment => [...dayOf(date), date.getHours(), date.getMinutes()];

/** As "2026-12-25 09:30". */
export const momentText = ([year, month, day, hour, minute]: Moment) =>
  `${dayText([year, month, day])} ${twoDigits(hour)}:${twoDigits(minute)}`;

export const readMoment = (text?: string): Moment | undefined => {
  const time = readTime(text);
  return time && momentOf(time);
};

/** A platform's time as patients read it, without seconds. What is no single time stays as it came: a day, a period. */
export const toTheMinute = (time: string) => {
  const moment = /^\S+[ T][\d:.]+$/.test(time) && readMoment(time);
  return moment ? momentText(moment) : normalizeTime(time);
};

/** Now as "20261225093000", in local time. */
export function timeStamp(): string {
  const now = new Date();
  const time = [now.getHours(), now.getMinutes(), now.getSeconds()];
  return dayText(dayOf(now)).replaceAll('-', '') + time.map(twoDigits).join('');
}
