export type Day = readonly [year: number, month: number, day: number];

/** A part of a date or a time, as "09". */
export const twoDigits = (part: number) => String(part).padStart(2, '0');

export const dayOf = (date: Date): Day => [date.getFullYear(), date.getMonth() + 1, date.getDate()];

export const dayText = ([year, month, day]: Day) => `${year}-${twoDigits(month)}-${twoDigits(day)}`;

/** Reads the day at the start of a text as "2026-12-25". */
export const readDay = (text = ''): Day | undefined => {
  const [, year, month, day] = /^(\d{4})-(\d{1,2})-(\d{1,2})/.exec(text) ?? [];
  return year ? [Number(year), Number(month), Number(day)] : undefined;
};

export type Moment = readonly [...Day, hour: number, minute: number];

export const momentOf = (date: Date): Moment => [...dayOf(date), date.getHours(), date.getMinutes()];

/** As "2026-12-25 09:30". */
export const momentText = ([year, month, day, hour, minute]: Moment) =>
  `${dayText([year, month, day])} ${twoDigits(hour)}:${twoDigits(minute)}`;

/** Reads the moment at the start of a text as "2026-12-25 09:30"; a day alone begins at midnight. */
export const readMoment = (text = ''): Moment | undefined => {
  const day = readDay(text);
  const [, hour = 0, minute = 0] = /^\S+ (\d{1,2}):(\d{1,2})/.exec(text) ?? [];
  return day && [...day, Number(hour), Number(minute)];
};

/** Now as "20261225093000", in local time. */
export function timeStamp(): string {
  const now = new Date();
  const time = [now.getHours(), now.getMinutes(), now.getSeconds()];
  return dayText(dayOf(now)).replaceAll('-', '') + time.map(twoDigits).join('');
}
