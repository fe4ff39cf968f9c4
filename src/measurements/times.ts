import {
  type Day,
  datePart,
  dateTimeOf,
  dateTimeText,
  dayOf,
  dayText,
  normalizeTime,
  parseTime,
} from '../trelliskit/rules/dates';

/**
 * The names of the periods of the day in which blood sugar is measured. A record stores its period as an index into
 * this array.
 */
export const MeasuringPointNames = [
  '凌晨',
  '早餐前',
  '早餐后',
  '午餐前',
  '午餐后',
  '晚餐前',
  '晚餐后',
  '睡前',
] as const;

/** The last minute of each period in `MeasuringPointNames`, in the same order. */
const lastMinutes = ['04:44', '07:45', '10:15', '12:45', '15:45', '18:45', '21:00', '23:59'];

const minutesOf = (clock: string) => {
  const [hours = '', minutes = ''] = clock.split(':');
  return Number(hours) * 60 + Number(minutes);
};
const DAY = 24 * 60;

/** Returns the current time, e.g. "2026-12-20 08:05". */
export const timeNow = () => dateTimeText(dateTimeOf(new Date()));

/** Returns whether a time is in the future, allowing two minutes for differences between clocks. */
export const isToCome = (time: string) => (parseTime(time)?.getTime() ?? 0) > Date.now() + 2 * 60000;

/**
 * Returns the period of the day in which blood sugar was measured, as an index into `MeasuringPointNames`. Assumes that
 * the measurement was taken ten minutes before `time`. Returns `undefined` if `time` has no time of day.
 */
export function pointAt(time: string): number | undefined {
  const taken = (minutesOf(clockOf(time)) + DAY - 10) % DAY;
  const point = lastMinutes.findIndex(last => taken <= minutesOf(last));
  return point < 0 ? undefined : point;
}

export function clockOf(time: string): string {
  const even = normalizeTime(time);
  const blank = even.indexOf(' ');
  return blank < 0 ? time : even.slice(blank + 1, blank + 6);
}

export const halfOfDay = (time: string) => {
  if (!normalizeTime(time).includes(' ')) return time;
  return minutesOf(clockOf(time)) > DAY / 2 ? '下午' : '上午';
};

/** Formats a date, omitting the year if it is the current year. */
export const shortDate = (time: string) => {
  const date = datePart(time);
  return date.startsWith(`${new Date().getFullYear()}-`) ? date.slice(5) : date;
};

const monthsBack = (months: number) => () => {
  const day = new Date();
  day.setMonth(day.getMonth() - months);
  return dayOf(day);
};

const lastYear = (): Day => {
  const [year, month, day] = dayOf(new Date());
  return [year - 1, month, day];
};

/** A date range for filtering a measurement list. */
export interface Span {
  title: string;
  /** Identifies the range when requesting temperatures. Requests for all other measurements use `from` instead. */
  code: string | number;
  /** Returns the range's start date. Omitted if the range has no start date. */
  from?(): Day;
}

const oneYear: Span = { title: '最近一年', code: 1, from: lastYear };
/** The date range that a measurement list starts with: the same as `oneYear`, but with `code` as a string. */
export const firstSpan: Span = { ...oneYear, code: '1' };
export const spans: readonly Span[] = [
  oneYear,
  { title: '最近三个月', code: 2, from: monthsBack(3) },
  { title: '最近一个月', code: 3, from: monthsBack(1) },
  { title: '最近一周', code: 4, from: () => dayOf(new Date(Date.now() - 7 * DAY * 60000)) },
  { title: '全部', code: '' },
];

export const firstDayOf = ({ from }: Span) => (from ? dayText(from()) : '');

/**
 * Returns the end date for a date range filter. The range ends tomorrow instead of today, because a relative may record
 * measurements in a time zone where it is already tomorrow.
 */
export const lastDay = () => dayText(dayOf(new Date(Date.now() + DAY * 60000)));
