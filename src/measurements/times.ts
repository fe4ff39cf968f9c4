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
const periodEndTimes = ['04:44', '07:45', '10:15', '12:45', '15:45', '18:45', '21:00', '23:59'];

const minutesSinceMidnight = (time: string) => {
  const [hours = '', minutes = ''] = time.split(':');
  return Number(hours) * 60 + Number(minutes);
};
const MINUTES_PER_DAY = 24 * 60;

/** Returns the current time, e.g. "2026-12-20 08:05". */
export const currentTimeText = () => dateTimeText(dateTimeOf(new Date()));

/** Returns whether a time is in the future, allowing two minutes for differences between clocks. */
export const isInFuture = (time: string) => (parseTime(time)?.getTime() ?? 0) > Date.now() + 2 * 60000;

/**
 * Returns the period of the day in which blood sugar was measured, as an index into `MeasuringPointNames`. Assumes that
 * the measurement was taken ten minutes before `time`. Returns `undefined` if `time` has no time of day.
 */
export function measuringPointAt(time: string): number | undefined {
  const minuteOfDay = (minutesSinceMidnight(timeOfDay(time)) + MINUTES_PER_DAY - 10) % MINUTES_PER_DAY;
  const index = periodEndTimes.findIndex(endTime => minuteOfDay <= minutesSinceMidnight(endTime));
  return index < 0 ? undefined : index;
}

export function timeOfDay(time: string): string {
  const normalized = normalizeTime(time);
  const spaceIndex = normalized.indexOf(' ');
  return spaceIndex < 0 ? time : normalized.slice(spaceIndex + 1, spaceIndex + 6);
}

export const amPmText = (time: string) => {
  if (!normalizeTime(time).includes(' ')) return time;
  return minutesSinceMidnight(timeOfDay(time)) > MINUTES_PER_DAY / 2 ? '下午' : '上午';
};

/** Formats a date, omitting the year if it is the current year. */
export const shortDateText = (time: string) => {
  const date = datePart(time);
  return date.startsWith(`${new Date().getFullYear()}-`) ? date.slice(5) : date;
};

const monthsAgo = (months: number) => () => {
  const date = new Date();
  date.setMonth(date.getMonth() - months);
  return dayOf(date);
};

const oneYearAgo = (): Day => {
  const [year, month, day] = dayOf(new Date());
  return [year - 1, month, day];
};

/** A date range for filtering a measurement list. */
export interface DateRange {
  title: string;
  /**
   * Identifies the range when requesting temperatures. Requests for all other measurements use `getStartDay` instead.
   */
  code: string | number;
  /** Returns the range's start date. Omitted if the range has no start date. */
  getStartDay?(): Day;
}

const pastYear: DateRange = { title: '最近一年', code: 1, getStartDay: oneYearAgo };
/**
 * The date range that a measurement list starts with: `pastYear`, but with `code` as a string. The platform gets a
 * number only after the user has chosen a range.
 */
export const defaultDateRange: DateRange = { ...pastYear, code: '1' };
export const dateRanges: readonly DateRange[] = [
  pastYear,
  { title: '最近三个月', code: 2, getStartDay: monthsAgo(3) },
  { title: '最近一个月', code: 3, getStartDay: monthsAgo(1) },
  {
    title: '最近一周',
    code: 4,
    getStartDay: () => dayOf(new Date(Date.now() - 7 * MINUTES_PER_DAY * 60000)),
  },
  { title: '全部', code: '' },
];

export const startDateText = ({ getStartDay }: DateRange) => (getStartDay ? dayText(getStartDay()) : '');
