import { numberOf } from '../trelliskit/rules/json';
import type { Measurement } from './measurement';
import { MeasuringPointNames } from './times';

export type KindName = 'pressure' | 'sugar' | 'temperature';

/** A number that is chosen by turning one or two columns. */
export interface Value {
  label: string;
  unit: string;
  columns: readonly (readonly string[])[];
  /** Where the columns stand when nothing is chosen. */
  start: readonly string[];
  /** What is said when it is missing; without it the value is optional. */
  missing?: string;
}

/** What is told apart between the kinds of measurements. */
export interface Kind {
  name: KindName;
  title: string;
  unit: string;
  entryPage: 'AddBloodPressurePage' | 'AddBloodSugarPage' | 'AddTemperaturePage';
  listPage: 'BloodPressureRecordPage' | 'BloodSugarRecordPage' | 'TemperatureRecordPage';
  /** For those who only look. */
  healthPage: 'HealthBloodPressureRecord' | 'HealthBloodSugarRecord' | 'HealthTemperatureRecord';
  values: readonly Value[];
  /** The lowest and the highest normal value, where there are any. */
  normal?(measurement: Measurement): readonly [low: number, high: number] | undefined;
}

const numbers = (from: number, to: number) => Array.from({ length: to - from + 1 }, (_, i) => `${from + i}`);
const tenths = numbers(0, 9).map(digit => `.${digit}`);

/** Meals raise blood sugar: without its measuring point nobody can judge it. */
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

/** Stands where a value is missing. */
export const NO_VALUE = '--';

/** As "138/86" or "5.4". */
export const valueText = ({ name }: Kind, { values }: Measurement) =>
  values
    .slice(0, name === 'pressure' ? 2 : 1)
    .map(value => value || NO_VALUE)
    .join('/');

/** What is said of a measurement that lacks a value; nothing for a complete one. */
export const missingIn = ({ values }: Kind, measurement: Measurement) =>
  values.find(({ missing }, index) => missing && !measurement.values[index])?.missing;

type Judgement = 'low' | 'normal' | 'high';

/** Whether a value is in its normal range; the bounds are. Nothing is said of what has no range or is no number, as "HI". */
export function judge(kind: Kind, measurement: Measurement): Judgement | undefined {
  const range = kind.normal?.(measurement);
  const value = numberOf(measurement.values[0]);
  if (!range || value === undefined) return undefined;
  const [low, high] = range;
  return value < low ? 'low' : value > high ? 'high' : 'normal';
}
