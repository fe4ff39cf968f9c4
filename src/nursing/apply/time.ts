import { platformNow } from '../../trelliskit/device/clock';
import { pickDateTime } from '../../trelliskit/overlay/wheels';
import { dateTimeOf, dateTimeText, parseTime } from '../../trelliskit/rules/dates';
import type { Service } from '../../trelliskit/service';

const MINUTE = 60000;
const DAY = 24 * 60 * MINUTE;
const STEP_MINUTES = 5;

/**
 * A booking needs 24 hours' notice. The picker's default time allows this much extra notice, so that the time is still
 * bookable when the user confirms it.
 */
const EXTRA_LEAD_TIME = 30 * MINUTE;

/**
 * Returns the first bookable time at or after `requestedTime`. A bookable time is between 08:00 and 18:00, and needs 24
 * hours' notice. `extraLeadTime` is in milliseconds.
 */
export function findNextServiceTime(requestedTime?: string, extraLeadTime = 0): string {
  const earliestTime = platformNow(extraLeadTime + DAY + STEP_MINUTES * MINUTE - 1);
  earliestTime.setMinutes(Math.floor(earliestTime.getMinutes() / STEP_MINUTES) * STEP_MINUTES, 0, 0);
  const requestedDate = parseTime(requestedTime);
  const time = requestedDate && requestedDate > earliestTime ? requestedDate : earliestTime;
  const hour = time.getHours() + time.getMinutes() / 60;
  if (hour < 8) time.setHours(8, 0);
  if (hour > 18) time.setHours(24 + 8, 0);
  return dateTimeText(dateTimeOf(time));
}

/** Returns whether a visit's time has passed. This can happen if the form stays open for more than a day. */
export const hasPassed = (time: string) => time < dateTimeText(dateTimeOf(platformNow()));

/** Shows the time picker repeatedly until the user picks a bookable time or cancels. */
export async function pickServiceTime(service: Service, selectedTime: string): Promise<string | undefined> {
  const latestTime = dateTimeText(dateTimeOf(platformNow(365 * DAY)));
  let title = '服务时间 8:00~18:00';
  let initialTime = selectedTime;
  while (true) {
    const limits = { earliest: findNextServiceTime(), latest: latestTime, step: STEP_MINUTES };
    const time = await pickDateTime(
      service,
      findNextServiceTime(initialTime, initialTime ? 0 : EXTRA_LEAD_TIME),
      title,
      limits,
    );
    if (time === undefined || time === findNextServiceTime(time)) return time;
    // Keep the day that the user picked. `findNextServiceTime` would move an evening to the next morning.
    initialTime = time.slice(11) > '18:00' ? `${time.slice(0, 10)} 18:00` : time;
    title = '您选的时间不在服务区间内';
  }
}
