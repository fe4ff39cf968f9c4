import { datePart } from './dates';

export const INPATIENT = '1';

const visitTypeLabels = new Map(Object.entries({ 0: '门诊', 1: '住院', 2: '体检', 3: '急诊' }));

/**
 * Returns the label for a visit type code. For an unknown code, returns `fallback`, which defaults to "其他" (other). If
 * the code is empty, `fallback` defaults to "".
 */
export const visitTypeLabelOf = (type: string, fallback = type && '其他'): string =>
  visitTypeLabels.get(String(type)) ?? fallback;

/** Returns a timestamp's date, formatted with dots, such as "2026.12.20". */
export const visitDateText = (time: string) => datePart(time).replaceAll('-', '.');

interface VisitTimes {
  visitType: string;
  startDateTime: string;
  endDateTime: string;
}

/** Formats a visit's dates. Only a hospital stay has a range of dates, such as "2026.08.11-2026.08.19". */
export function visitPeriodText({ visitType, startDateTime, endDateTime }: VisitTimes): string {
  const start = visitDateText(startDateTime);
  const end = visitDateText(endDateTime);
  if (!start || !end) return start || end || '暂无日期';
  return start === end || visitType !== INPATIENT ? start : `${start}-${end}`;
}
