import { platformNow } from '../../trelliskit/device/clock';
import { type Day, datePart, dayOf, dayText, normalizeTime } from '../../trelliskit/rules/dates';
import { listParser, numberOf, recordParser, textOf } from '../../trelliskit/rules/json';
import { amountOf } from '../../trelliskit/rules/money';
import type { Service } from '../../trelliskit/service';
import { consultOperations } from '../operations';
import type { BookingKind, DoctorProfile } from './doctor';

/** How many days the calendar shows at a time. */
export const CALENDAR_DAYS = 14;

/** Statuses of a day: slots available, fully booked, doctor away, or no slots scheduled. */
export const ScheduleDayStatus = { Available: '1', Full: '2', Away: '3', None: '4' } as const;

/** The green that marks available days and reserved slots. It is dark enough for readable text on white. */
export const AVAILABLE_COLOR = '#068177';

/**
 * Statuses of an appointment slot. `Reserved` means that the user holds the slot but has not yet submitted the
 * consultation request.
 */
export const ScheduleSlotStatus = {
  Closed: '1',
  Full: '2',
  Available: '3',
  Reserved: '4',
  Away: '5',
} as const;

const parseScheduleDay = recordParser({ schedleDate: textOf, status: textOf, doctorUserId: textOf });
export type ScheduleDay = ReturnType<typeof parseScheduleDay>;

const parseSlot = recordParser({
  scheduleStatus: textOf,
  sourceCount: numberOf,
  reserveCount: numberOf,
  startTime: textOf,
  endTime: textOf,
  scheduleTime: textOf,
  scheduleConfigId: textOf,
  dUserId: textOf,
  doctorUserId: textOf,
  source: textOf,
  serviceCode: textOf,
  sourceTypeStr: textOf,
  /** The ID of the user's reservation of this slot. The ID is sent with the consultation request. */
  reserveId: textOf,
});
export type ScheduleSlot = ReturnType<typeof parseSlot>;

export const dayFromToday = (days: number): Day => {
  const today = platformNow();
  return dayOf(new Date(today.getFullYear(), today.getMonth(), today.getDate() + days));
};

/**
 * Loads `CALENDAR_DAYS` days of a doctor's calendar, sorted by date. The range starts `startOffset` days after today.
 * The platform may omit some days.
 */
export function loadDays(
  { launch, call }: Service,
  { dUserId, doctorId }: DoctorProfile,
  startOffset: number,
  kind: BookingKind,
) {
  const { app, userId, hospitalNo } = launch;
  const startTime = dayText(dayFromToday(startOffset));
  const endTime = dayText(dayFromToday(startOffset + CALENDAR_DAYS - 1));
  const fields = {
    appCode: app,
    dUserId,
    doctorUserId: doctorId,
    pUserId: userId,
    hospitalNo,
    startTime,
    endTime,
    sourceType: kind,
  };
  return call(consultOperations.Getschedlecalendar, fields, {
    parse: raw =>
      listParser(parseScheduleDay)(raw)
        .filter(({ schedleDate }) => {
          const date = datePart(schedleDate);
          return startTime <= date && date <= endTime;
        })
        .sort((a, b) => datePart(a.schedleDate).localeCompare(datePart(b.schedleDate))),
  });
}

export function loadSlots(
  { launch, call }: Service,
  { doctorUserId, schedleDate }: ScheduleDay,
  kind: BookingKind,
) {
  const { app, userId, hospitalNo } = launch;
  const fields = {
    appCode: app,
    doctorUserId,
    pUserId: userId,
    hospitalNo,
    scheduleTime: schedleDate,
    sourceType: kind,
  };
  return call(consultOperations.Getdoctordetail, fields, {
    parse: raw => recordParser({ scheduleList: listParser(parseSlot) })(raw).scheduleList,
  });
}

export const remainingPlacesOf = ({ sourceCount = 0, reserveCount = 0 }: ScheduleSlot) =>
  sourceCount - reserveCount;

/** Derives a day's status from its slots. The slots are more accurate than the status in the calendar response. */
export function dayStatusOf(slots: readonly ScheduleSlot[]): string {
  if (!slots.length) return ScheduleDayStatus.None;
  if (slots.every(({ scheduleStatus }) => scheduleStatus === ScheduleSlotStatus.Away))
    return ScheduleDayStatus.Away;
  const availableStatuses: string[] = [ScheduleSlotStatus.Available, ScheduleSlotStatus.Reserved];
  const isAvailable = slots.some(
    slot => availableStatuses.includes(slot.scheduleStatus) && remainingPlacesOf(slot) > 0,
  );
  return isAvailable ? ScheduleDayStatus.Available : ScheduleDayStatus.Full;
}

/** Returns the time of day, such as "09:00" for "2026-12-24 09:00:00". */
export const timeOfDay = (time: string) => normalizeTime(time).slice(11, 16);

/**
 * Formats a time range, such as "上午09:00-09:30". A range that starts after 12:00 is marked 下午 (afternoon) instead of 上午
 * (morning).
 */
export function hoursText(startTime: string, endTime: string, prefix = ''): string {
  const [start, end] = [timeOfDay(startTime), timeOfDay(endTime)];
  if (!start) return '';
  return `${prefix}${start > '12:00' ? '下午' : '上午'}${[start, end].filter(Boolean).join('-')}`;
}

/** Formats the date and hours of an appointment slot, such as "2026-12-24   上午09:00-09:30". */
export const visitTimeOf = ({ scheduleTime, startTime, endTime }: ScheduleSlot) =>
  `${datePart(scheduleTime)}   ${hoursText(startTime, endTime)}`;

/** Returns true only if the price is explicitly zero. An appointment with an unknown price is not free. */
export const isFreeOfCharge = (price: string) => amountOf(price) === 0;

export const slotKeyOf = ({ scheduleConfigId, startTime }: ScheduleSlot) => scheduleConfigId + startTime;
