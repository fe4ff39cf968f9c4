import { pickTime } from '../../trelliskit/overlay/wheels';
import { momentOf, momentText } from '../../trelliskit/rules/dates';

const DAY = 86400000;
const later = (days: number) => momentText(momentOf(new Date(Date.now() + days * DAY)));

/** Nurses come from eight to six, and know of it a day before. */
export function isServiceTime(time: string, now = Date.now()): boolean {
  const clock = Number(time.slice(11, 16).replace(':', ''));
  return clock >= 800 && clock <= 1800 && new Date(time.replace(' ', 'T')).getTime() - now >= DAY;
}

/** Asks until the time is one that nurses come at, or the patient gives up. */
export async function pickServiceTime(selected: string): Promise<string | undefined> {
  let title = '服务时间';
  let time: string | undefined = selected;
  for (;;) {
    time = await pickTime(time || undefined, title, { first: later(1), last: later(365), step: 5 });
    if (time === undefined || isServiceTime(time)) return time;
    title = '您选的时间不在服务区间内';
  }
}
