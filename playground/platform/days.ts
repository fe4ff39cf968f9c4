import { platformNow } from '../../src/trelliskit/device/clock';
import { dateTimeOf, dateTimeText, dayOf, dayText } from '../../src/trelliskit/rules/dates';

export const DAY_IN_MS = 86400000;

/** Returns the date `days` days from today in China, where the platform runs. The format is "2026-12-25". */
export const dateInDays = (days: number): string => dayText(dayOf(platformNow(days * DAY_IN_MS)));

/** Works like `dateInDays`, but uses the local time zone. Use it for screens that work with the phone's date. */
export const localDateInDays = (days: number): string =>
  dayText(dayOf(new Date(Date.now() + days * DAY_IN_MS)));

/** Returns the current time in China as "2026-12-25 09:30". */
export const currentTimeText = () => dateTimeText(dateTimeOf(platformNow()));

let areSlotsKeptOpen = false;
/** Keeps today's appointment slots open all day. Screen tests need this, because they may run at any time of day. */
export const keepSlotsOpen = () => {
  areSlotsKeptOpen = true;
};
/** Returns whether an appointment slot has started. `startTime` has the format "2026-12-25 09:00:00". */
export const hasStarted = (startTime: string) => !areSlotsKeptOpen && startTime <= `${currentTimeText()}:00`;
