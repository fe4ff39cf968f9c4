import { platformNow } from '../../trelliskit/device/clock';
import { pickTime } from '../../trelliskit/overlay/wheels';
import { dateTimeOf, dateTimeText, parseTime } from '../../trelliskit/rules/dates';
import type { Service } from '../../trelliskit/service';

const MINUTE = 60000;
const DAY = 24 * 60 * MINUTE;
const STEP = 5;

/**
 * A booking needs 24 hours' notice. The picker's default time allows this much extra notice, so that the time stays
 * bookable while the user fills in the form.
 */
const ROOM = 30 * MINUTE;

/**
 * Returns the first bookable time at or after `wanted`. A bookable time is between 08:00 and 18:00, and needs 24 hours'
 * notice. `room` is extra notice, in milliseconds.
 */
export function nextServiceTime(wanted?: string, room = 0): string {
  const soonest = platformNow(room + DAY + STEP * MINUTE - 1);
  soonest.setMinutes(Math.floor(soonest.getMinutes() / STEP) * STEP, 0, 0);
  const asked = parseTime(wanted);
  const time = asked && asked > soonest ? asked : soonest;
  const clock = time.getHours() + time.getMinutes() / 60;
  if (clock < 8) time.setHours(8, 0);
  if (clock > 18) time.setHours(24 + 8, 0);
  return dateTimeText(dateTimeOf(time));
}

/** Shows the time picker repeatedly until the user picks a bookable time or cancels. */
export async function pickServiceTime(service: Service, selected: string): Promise<string | undefined> {
  const latest = dateTimeText(dateTimeOf(platformNow(365 * DAY)));
  let title = '服务时间 8:00~18:00';
  for (let wanted = selected; ; title = '您选的时间不在服务区间内') {
    const limits = { earliest: nextServiceTime(), latest, step: STEP };
    const time = await pickTime(service, nextServiceTime(wanted, wanted ? 0 : ROOM), title, limits);
    if (time === undefined || time === nextServiceTime(time)) return time;
    wanted = time;
  }
}
