import { numberOf } from '../trelliskit/rules/json';
import type { Measurement } from './measurement';
import { MeasuringPointNames } from './times';

export type KindName = 'pressure' | 'sugar' | 'temperature';

/** A numeric field that is chosen with one or two picker wheels. */
export interface Value {
  label: string;
  unit: string;
  columns: readonly (readonly string[])[];
  /** The initial position of each picker wheel, used until the user chooses a value. */
  start: readonly string[];
  /** The validation error shown if the field is left empty. Optional fields omit this property. */
  missing?: string;
}

/** The definition of one kind of measurement: blood pressure, blood sugar or temperature. */
export interface Kind {
  name: KindName;
  title: string;
  unit: string;
  entryPage: 'AddBloodPressurePage' | 'AddBloodSugarPage' | 'AddTemperaturePage';
  listPage: 'BloodPressureRecordPage' | 'BloodSugarRecordPage' | 'TemperatureRecordPage';
  /** The route of the screen that shows this kind's measurements read-only. */
  healthPage: 'HealthBloodPressureRecord' | 'HealthBloodSugarRecord' | 'HealthTemperatureRecord';
  values: readonly Value[];
  /** Returns the normal range for a measurement, if there is one. */
  normal?(measurement: Measurement): readonly [low: number, high: number] | undefined;
}

const numbers = (from: number, to: number) => Array.from({ length: to - from + 1 }, (_, i) => `${from + i}`);
const tenths = numbers(0, 9).map(digit => `.${digit}`);

/**
 * Returns the normal blood sugar range, which is higher after meals. `point` is an index into `MeasuringPointNames`
 * ("before breakfast" and so on). Returns `undefined` if `point` is missing or unknown.
 */
function normalSugar({ point }: Measurement) {
  const name = MeasuringPointNames[point ?? -1];
  return name && (name.includes('后') ? ([6.2, 11.1] as const) : ([3.9, 6.1] as const));
}

export const kinds: Record<KindName, Kind> = {
  pressure: {
    name: 'pressure',
    title: '血压',
    unit: 'mmHg',
    entryPage: 'AddBloodPressurePage',
    listPage: 'BloodPressureRecordPage',
    healthPage: 'HealthBloodPressureRecord',
    values: [
      {
        label: '收缩压 (高压)',
        unit: 'mmHg',
        columns: [numbers(70, 260)],
        start: ['120'],
        missing: '请录入收缩压',
      },
      {
        label: '舒张压 (低压)',
        unit: 'mmHg',
        columns: [numbers(20, 160)],
        start: ['60'],
        missing: '请录入舒张压',
      },
      { label: '心率', unit: '次/分', columns: [numbers(30, 160)], start: ['75'] },
    ],
  },
  sugar: {
    name: 'sugar',
    title: '血糖',
    unit: 'mmol/L',
    entryPage: 'AddBloodSugarPage',
    listPage: 'BloodSugarRecordPage',
    healthPage: 'HealthBloodSugarRecord',
    values: [
      {
        label: '血糖值',
        unit: 'mmol/L',
        columns: [numbers(1, 33), tenths],
        start: ['4', '.4'],
        missing: '请录入血糖值',
      },
    ],
    normal: normalSugar,
  },
  temperature: {
    name: 'temperature',
    title: '体温',
    unit: '℃',
    entryPage: 'AddTemperaturePage',
    listPage: 'TemperatureRecordPage',
    healthPage: 'HealthTemperatureRecord',
    values: [
      {
        label: '体温',
        unit: '℃',
        columns: [numbers(30, 44), tenths],
        start: ['36', '.5'],
        missing: '请录入体温值',
      },
    ],
    normal: () => [36.2, 37.3],
  },
};

/** The placeholder for a missing value. */
export const NO_VALUE = '--';

/** Formats a measurement's value, e.g. "138/86" or "5.4". */
export const valueText = ({ name }: Kind, { values }: Measurement) =>
  values
    .slice(0, name === 'pressure' ? 2 : 1)
    .map(value => value || NO_VALUE)
    .join('/');

/** Returns the validation error for the first missing required value, or `undefined` if none is missing. */
export const missingIn = ({ values }: Kind, measurement: Measurement) =>
  values.find(({ missing }, index) => missing && !measurement.values[index])?.missing;

type Judgement = 'low' | 'normal' | 'high';

/**
 * Rates a measurement as low, normal or high. The bounds of the normal range count as normal. Returns `undefined` if
 * there is no range, or if the value is text such as "HI".
 */
export function judge(kind: Kind, measurement: Measurement): Judgement | undefined {
  const range = kind.normal?.(measurement);
  const value = numberOf(measurement.values[0]);
  if (!range || value === undefined) return undefined;
  const [low, high] = range;
  return value < low ? 'low' : value > high ? 'high' : 'normal';
}
