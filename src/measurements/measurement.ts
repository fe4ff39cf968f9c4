import { datePart, withoutSeconds } from '../trelliskit/rules/dates';
import { fieldsOf, numberOf, textOf } from '../trelliskit/rules/json';
import { halfOfDay, MeasuringPointNames } from './times';

/** One measurement of any kind. */
export interface Measurement {
  /** The measurement's ID on the platform, or `undefined` for a new measurement. */
  id?: unknown;
  /**
   * The time of the measurement, e.g. "2026-12-20 08:05". A time received from the platform is not reformatted, so that
   * saving an edited measurement does not change its time by accident.
   */
  time: string;
  /** The measured values. Blood pressure has three: systolic, diastolic and pulse. The other kinds have one. */
  values: readonly string[];
  /** For blood sugar, the period of the day (such as "before breakfast"), as an index into `MeasuringPointNames`. */
  point?: number;
  /** The time of day as display text, such as "上午" (morning) or, for blood sugar, "before breakfast". May be empty. */
  moment: string;
}

export function readPressure(raw: unknown): Measurement {
  const record = fieldsOf(raw);
  const { bloodPressureId: id = '', systolicPressureVal, diastolicPressureVal, pulse } = record;
  // In paged lists, the platform sends `diastolicPressure` instead of `diastolicPressureVal`.
  const diastolic = diastolicPressureVal ?? record.diastolicPressure;
  const beats = textOf(pulse);
  return {
    id,
    time: textOf(record.measuringTime),
    values: [textOf(systolicPressureVal), textOf(diastolic), beats === '0' ? '' : beats],
    moment: textOf(record.measuringPoint),
  };
}

export function readSugar(raw: unknown): Measurement {
  const { bloodSugarId: id = '', bloodSugarVal, measuringTime, measuringPoint } = fieldsOf(raw);
  const point = numberOf(measuringPoint);
  return {
    id,
    time: textOf(measuringTime),
    values: [textOf(bloodSugarVal)],
    point,
    moment: MeasuringPointNames[point ?? -1] ?? '',
  };
}

export function readTemperature(raw: unknown): Measurement {
  const { temperatureId: id = '', value, measureTime } = fieldsOf(raw);
  const time = textOf(measureTime);
  return { id, time, values: [textOf(value)], moment: halfOfDay(time) };
}

/** The index of the pulse in a blood pressure's `values`. */
const PULSE = 2;

/** Returns whether `list` contains a measurement with the same values, taken in the same minute. */
export const isListed = (list: readonly Measurement[], { time, values }: Measurement) =>
  list.some(
    known =>
      withoutSeconds(known.time) === withoutSeconds(time) &&
      values.every(
        // Skip the pulse if `known` has none, because the platform omits the pulse from its list of latest values.
        (value, index) =>
          (index === PULSE && !known.values[index]) || numberOf(value) === numberOf(known.values[index]),
      ),
  );

export interface MeasuredDay {
  date: string;
  measurements: Measurement[];
}

/** Groups measurements by day. Days are ordered by their first appearance in the list. */
export function byDay(list: readonly Measurement[]): MeasuredDay[] {
  const days = new Map<string, MeasuredDay>();
  for (const measurement of list) {
    const date = datePart(measurement.time);
    const day = days.get(date) ?? { date, measurements: [] };
    day.measurements.push(measurement);
    days.set(date, day);
  }
  return [...days.values()];
}
