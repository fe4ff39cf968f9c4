import { dayIn, toTheMinute } from '../trelliskit/rules/dates';
import { fieldsOf, numberOf, textOf } from '../trelliskit/rules/json';
import { halfOfDay, MeasuringPointNames } from './times';

/** One measurement of a member, whatever was measured. */
export interface Measurement {
  /** What the platform calls it, as it came; nothing for a new one. */
  id?: unknown;
  /** As "2026-12-20 08:05", or in the platform's own spelling: a correction sends the time back unchanged. */
  time: string;
  /** Systolic and diastolic pressure and the pulse, or the one value of the other kinds. */
  values: readonly string[];
  /** The measuring point's code, for blood sugar. */
  point?: number;
  /** When in the day it was, in words. */
  moment: string;
}

export function readPressure(sent: unknown): Measurement {
  const record = fieldsOf(sent);
  const { bloodPressureId: id = '', systolicPressureVal, diastolicPressureVal, pulse } = record;
  // Lists in pages call it by another name.
  const diastolic = diastolicPressureVal ?? record.diastolicPressure;
  const beats = textOf(pulse);
  return {
    id,
    time: textOf(record.measuringTime),
    values: [textOf(systolicPressureVal), textOf(diastolic), beats === '0' ? '' : beats],
    moment: textOf(record.measuringPoint),
  };
}

export function readSugar(sent: unknown): Measurement {
  const { bloodSugarId: id = '', bloodSugarVal, measuringTime, measuringPoint } = fieldsOf(sent);
  const point = numberOf(measuringPoint);
  return {
    id,
    time: textOf(measuringTime),
    values: [textOf(bloodSugarVal)],
    point,
    moment: MeasuringPointNames[point ?? -1] ?? '',
  };
}

export function readTemperature(sent: unknown): Measurement {
  const { temperatureId: id = '', value, measureTime } = fieldsOf(sent);
  const time = textOf(measureTime);
  return { id, time, values: [textOf(value)], moment: halfOfDay(time) };
}

/** The index of the pulse in a blood pressure's `values`. */
const PULSE = 2;

/**
 * Whether a list has what was measured, under whatever id: the same numbers of the same minute, however written. The
 * pulse is compared only where the list has one, because the platform's list of latest values omits it.
 */
export const isListed = (list: readonly Measurement[], { time, values }: Measurement) =>
  list.some(
    known =>
      toTheMinute(known.time) === toTheMinute(time) &&
      values.every(
        (value, at) => (at === PULSE && !known.values[at]) || numberOf(value) === numberOf(known.values[at]),
      ),
  );

export interface MeasuredDay {
  date: string;
  measurements: Measurement[];
}

/** Groups a list by day, in the list's order: a day stands where its first measurement does. */
export function byDay(list: readonly Measurement[]): MeasuredDay[] {
  const days = new Map<string, MeasuredDay>();
  for (const measurement of list) {
    const date = dayIn(measurement.time);
    const day = days.get(date) ?? { date, measurements: [] };
    day.measurements.push(measurement);
    days.set(date, day);
  }
  return [...days.values()];
}
