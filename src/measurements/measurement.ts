import { datePart } from '../trelliskit/rules/dates';
import { fieldsOf, numberOf, textOf } from '../trelliskit/rules/json';
import { amPmText, MeasuringPointNames } from './times';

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
  measuringPoint?: number;
  /** The time of day as display text, such as "上午" (morning) or, for blood sugar, "before breakfast". May be empty. */
  periodText: string;
}

export function parsePressure(raw: unknown): Measurement {
  const fields = fieldsOf(raw);
  const { bloodPressureId: id = '', systolicPressureVal, diastolicPressureVal, pulse } = fields;
  // In paged lists, the platform sends `diastolicPressure` instead of `diastolicPressureVal`.
  const diastolic = diastolicPressureVal ?? fields.diastolicPressure;
  const pulseText = textOf(pulse);
  return {
    id,
    time: textOf(fields.measuringTime),
    values: [textOf(systolicPressureVal), textOf(diastolic), pulseText === '0' ? '' : pulseText],
    periodText: textOf(fields.measuringPoint),
  };
}

export function parseSugar(raw: unknown): Measurement {
  const { bloodSugarId: id = '', bloodSugarVal, measuringTime, measuringPoint } = fieldsOf(raw);
  const point = numberOf(measuringPoint);
  return {
    id,
    time: textOf(measuringTime),
    values: [textOf(bloodSugarVal)],
    measuringPoint: point,
    periodText: MeasuringPointNames[point ?? -1] ?? '',
  };
}

export function parseTemperature(raw: unknown): Measurement {
  const { temperatureId: id = '', value, measureTime } = fieldsOf(raw);
  const time = textOf(measureTime);
  return { id, time, values: [textOf(value)], periodText: amPmText(time) };
}

export interface MeasurementDay {
  date: string;
  measurements: Measurement[];
}

/** Groups measurements by day. Days are ordered by their first appearance in the list. */
export function groupByDay(measurements: readonly Measurement[]): MeasurementDay[] {
  const days = new Map<string, MeasurementDay>();
  for (const measurement of measurements) {
    const date = datePart(measurement.time);
    const day = days.get(date) ?? { date, measurements: [] };
    day.measurements.push(measurement);
    days.set(date, day);
  }
  return [...days.values()];
}
