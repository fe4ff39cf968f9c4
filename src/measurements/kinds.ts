import { numberOf } from '../trelliskit/rules/json';
import type { Measurement } from './measurement';
import { MeasuringPointNames } from './times';

export type MeasurementKindName = 'pressure' | 'sugar' | 'temperature';

/** A numeric field whose value is chosen with one or two picker wheels. */
export interface ValueField {
  label: string;
  unit: string;
  columns: readonly (readonly string[])[];
  /** The initial option of each picker wheel. A single wheel opens there even if the field already has a value. */
  defaultOptions: readonly string[];
  /** The validation error shown if the field is left empty. Optional fields omit this property. */
  missingMessage?: string;
}

type NormalRange = readonly [low: number, high: number];

export interface MeasurementKind {
  name: MeasurementKindName;
  title: string;
  unit: string;
  entryPage: 'AddBloodPressurePage' | 'AddBloodSugarPage' | 'AddTemperaturePage';
  listPage: 'BloodPressureRecordPage' | 'BloodSugarRecordPage' | 'TemperatureRecordPage';
  fields: readonly ValueField[];
  /** Returns the normal range for a measurement. Blood pressure has none. */
  normalRangeOf?(measurement: Measurement): NormalRange;
}

const getNumberOptions = (from: number, to: number) =>
  Array.from({ length: to - from + 1 }, (_, index) => `${from + index}`);
const tenthOptions = getNumberOptions(0, 9).map(digit => `.${digit}`);

/** Returns the normal blood sugar range, which is higher after meals. */
function normalSugarRangeOf({ measuringPoint }: Measurement): NormalRange {
  return MeasuringPointNames[measuringPoint ?? -1]?.includes('后') ? [6.2, 11.1] : [3.9, 6.1];
}

export const measurementKinds: Record<MeasurementKindName, MeasurementKind> = {
  pressure: {
    name: 'pressure',
    title: '血压',
    unit: 'mmHg',
    entryPage: 'AddBloodPressurePage',
    listPage: 'BloodPressureRecordPage',
    fields: [
      {
        label: '收缩压 (高压)',
        unit: 'mmHg',
        columns: [getNumberOptions(70, 260)],
        defaultOptions: ['120'],
        missingMessage: '请录入收缩压',
      },
      {
        label: '舒张压 (低压)',
        unit: 'mmHg',
        columns: [getNumberOptions(20, 160)],
        defaultOptions: ['60'],
        missingMessage: '请录入舒张压',
      },
      { label: '心率', unit: '次/分', columns: [getNumberOptions(30, 160)], defaultOptions: ['75'] },
    ],
  },
  sugar: {
    name: 'sugar',
    title: '血糖',
    unit: 'mmol/L',
    entryPage: 'AddBloodSugarPage',
    listPage: 'BloodSugarRecordPage',
    fields: [
      {
        label: '血糖值',
        unit: 'mmol/L',
        columns: [getNumberOptions(1, 33), tenthOptions],
        defaultOptions: ['4', '.4'],
        missingMessage: '请录入血糖值',
      },
    ],
    normalRangeOf: normalSugarRangeOf,
  },
  temperature: {
    name: 'temperature',
    title: '体温',
    unit: '℃',
    entryPage: 'AddTemperaturePage',
    listPage: 'TemperatureRecordPage',
    fields: [
      {
        label: '体温',
        unit: '℃',
        columns: [getNumberOptions(30, 44), tenthOptions],
        defaultOptions: ['36', '.5'],
        missingMessage: '请录入体温值',
      },
    ],
    normalRangeOf: () => [36.2, 37.3],
  },
};

export const NO_VALUE_TEXT = '--';

/** Formats a measurement's value, e.g. "138/86" or "5.4". */
export const valueText = ({ name }: MeasurementKind, { values }: Measurement) =>
  values
    .slice(0, name === 'pressure' ? 2 : 1)
    .map(value => value || NO_VALUE_TEXT)
    .join('/');

/** Returns the validation error for the first missing required value, or `undefined` if none is missing. */
export const missingMessageOf = ({ fields }: MeasurementKind, measurement: Measurement) =>
  fields.find(({ missingMessage }, index) => missingMessage && !measurement.values[index])?.missingMessage;

type MeasurementRating = 'low' | 'normal' | 'high';

/**
 * Rates a measurement as low, normal or high. The bounds of the normal range count as normal. Returns `undefined` if
 * there is no range, or if the value is text such as "HI".
 */
export function measurementRatingOf(
  kind: MeasurementKind,
  measurement: Measurement,
): MeasurementRating | undefined {
  const value = numberOf(measurement.values[0]);
  const range = kind.normalRangeOf?.(measurement);
  if (value === undefined || !range) return undefined;
  const [low, high] = range;
  if (value < low) return 'low';
  return value > high ? 'high' : 'normal';
}
