import { dayIn } from './dates';

const OUTPATIENT = '0';
export const INPATIENT = '1';

/** Nursing orders have another code for emergencies. */
const types = new Map(Object.entries({ 0: '门诊', 1: '住院', 2: '体检', 3: '急诊', 4: '急诊' }));

/** What a type of visit is called; an unknown one as it is `told`. Empty where nobody has said one. */
export const typeOfVisit = (type: string, told = type && '其他'): string => types.get(String(type)) ?? told;

/** The day of a time, as "2026.12.20". */
export const dayOfVisit = (time: string) => dayIn(time).replaceAll('-', '.');

interface VisitTimes {
  visitType: string;
  startDateTime: string;
  endDateTime: string;
}

/** When a visit was, as "2026.08.11-2026.08.19". Outpatients are seen on one day, whatever is settled later. */
export function visitDays({ visitType, startDateTime, endDateTime }: VisitTimes): string {
  const start = dayOfVisit(startDateTime);
  const end = dayOfVisit(endDateTime);
  if (!start || !end) return start || end || '暂无日期';
  return start === end || visitType === OUTPATIENT ? start : `${start}-${end}`;
}
