import { frontService } from '../../playground/host/frontService';
import { startService } from '../shell/startService';
import { AppCode, type Edition } from '../trelliskit/service/editions';
import { barOptionOf, newestIndexOf, pressureHighlightOptionOf, visibleRangeOf } from './chart/options';
import { type MeasurementKindName, measurementKinds, measurementRatingOf, valueText } from './kinds';
import { groupByDay, parsePressure, parseSugar, parseTemperature } from './measurement';
import { hasBluetoothMeter, isKindAvailable, sourceFiltersOf } from './rules';
import { dateRanges, measuringPointAt, shortDateText, startDateText, timeOfDay } from './times';

const kindNames = Object.keys(measurementKinds) as MeasurementKindName[];

test.each([
  ['00:05', 7],
  ['00:10', 0],
  ['04:54', 0],
  ['04:55', 1],
  ['07:55', 1],
  ['07:56', 2],
  ['10:25', 2],
  ['10:26', 3],
  ['12:56', 4],
  ['18:55', 5],
  ['21:10', 6],
  ['21:11', 7],
])('assigns a measurement taken at %s to measuring point %i', (time, expectedMeasuringPoint) => {
  expect(measuringPointAt(`2026-12-20 ${time}`)).toBe(expectedMeasuringPoint);
});

test('rates the bounds of a range as normal, and uses a higher blood sugar range after meals', () => {
  const rateSugars = (measuringPoint: number | undefined, ...values: string[]) =>
    values.map(bloodSugarVal =>
      measurementRatingOf(measurementKinds.sugar, parseSugar({ bloodSugarVal, measuringPoint })),
    );
  expect(rateSugars(1, '3.8', '3.9', '6.1', '6.2')).toEqual(['low', 'normal', 'normal', 'high']);
  expect(rateSugars(4, '6.1', '6.2', '11.1', '11.2')).toEqual(['low', 'normal', 'normal', 'high']);
  expect(rateSugars(1, '')).toEqual([undefined]);
  expect(rateSugars(undefined, '6.1', '6.2')).toEqual(['normal', 'high']);
  expect(rateSugars(1, 'HI', '33.3+')).toEqual([undefined, undefined]);
  const temperatures = ['36.1', '36.2', '37.3', 37.4].map(value => parseTemperature({ value }));
  expect(
    temperatures.map(measurement => measurementRatingOf(measurementKinds.temperature, measurement)),
  ).toEqual(['low', 'normal', 'normal', 'high']);
});

test('groups measurements by day in order of first appearance, and counts 12:00 as morning', () => {
  const temperatures = ['2026-12-20 12:01', '2026-12-19 12:00', '2026-12-20 08:00'].map(measureTime =>
    parseTemperature({ measureTime }),
  );
  expect(
    groupByDay(temperatures).map(({ date, measurements }) => [
      date,
      ...measurements.map(({ periodText }) => periodText),
    ]),
  ).toEqual([
    ['2026-12-20', '下午', '上午'],
    ['2026-12-19', '上午'],
  ]);
});

test('finds the newest measurement, groups by day and formats times when date formats are mixed', () => {
  const measurements = [
    '2026/9/30 9:05:00',
    '2026/10/1 9:05:00',
    '2026-10-01T13:00:00',
    '2026/10/1 8:00',
  ].map(measureTime => parseTemperature({ measureTime }));
  expect(newestIndexOf(measurements)).toBe(2);
  expect(groupByDay(measurements).map(({ date }) => date)).toEqual(['2026-09-30', '2026-10-01']);
  expect(measurements.map(({ time, periodText }) => periodText + timeOfDay(time))).toEqual([
    '上午09:05',
    '上午09:05',
    '下午13:00',
    '上午08:00',
  ]);
});

test('computes the start date of each list filter, and omits the current year from chart dates', () => {
  jest.useFakeTimers({ now: new Date(2028, 4, 31, 9) });
  expect(dateRanges.map(startDateText)).toEqual(['2027-05-31', '2028-03-02', '2028-05-01', '2028-05-24', '']);
  expect([shortDateText('2028-05-30 08:00'), shortDateText('2027-05-30 08:00')]).toEqual([
    '05-30',
    '2027-05-30',
  ]);
  jest.useRealTimers();
});

test.each([
  ['pressure', 3, 0, 100],
  ['pressure', 4, 31, 100],
  ['pressure', 8, 56, 100],
  ['pressure', 13, 75, 100],
  ['temperature', 7, 50, 100],
] as const)('opens the %s chart at the newest of %i measurements', (name, count, start, end) => {
  const measurements = Array.from({ length: count }, (_, day) => ({
    time: `2026-12-${10 + day}`,
    values: [],
    periodText: '',
  }));
  expect(visibleRangeOf(measurementKinds[name], measurements)).toEqual({ start, end });
  expect(visibleRangeOf(measurementKinds[name], measurements.toReversed())).toEqual({
    start: 0,
    end: end - start,
  });
});

test('charts systolic and diastolic pressure separately, with either name of the diastolic field', () => {
  const measurements = [{ diastolicPressureVal: 86 }, { diastolicPressure: '87' }].map(diastolicField =>
    parsePressure({ systolicPressureVal: 138, ...diastolicField }),
  );
  expect(pressureHighlightOptionOf(measurementKinds.pressure, measurements, -1).series).toMatchObject([
    { id: 'column' },
    { id: 'systolic', data: [138, 138] },
    { id: 'diastolic', data: [86, 87] },
  ]);
});

test('shows a placeholder for a missing value', () => {
  expect(valueText(measurementKinds.pressure, parsePressure({ systolicPressureVal: 130 }))).toBe('130/--');
});

test("colours a bar by its value's rating, and labels a non-numeric value's bar with the meter's text", () => {
  const measurements = ['HI', '5', '12'].map(bloodSugarVal =>
    parseSugar({ bloodSugarVal, measuringPoint: 1 }),
  );
  const data = [
    { value: 0, label: { formatter: 'HI' } },
    { value: '5', itemStyle: { color: '#74C8B5' } },
    { value: '12', itemStyle: { color: '#6E81FA' } },
  ];
  expect(barOptionOf(measurementKinds.sugar, measurements).series).toMatchObject([{ data }]);
});

test.each<[Edition, string, string, string, string]>([
  [
    'RILOM',
    'pressure sugar temperature',
    'pressure sugar',
    '自己录入2 智能测量1 全部0',
    '自己录入2 智能测量1 全部0',
  ],
  ['PELOV', 'pressure sugar', 'pressure sugar', '自己录入2 全部0', '自己录入2 一院3 全部0'],
  ['NAPEL', 'pressure sugar', '', '自己录入2 智能测量1 全部0', '自己录入2 一院3 全部0'],
  ['QUNOR', 'pressure sugar', '', '自己录入2 全部0', '自己录入2 一院3 全部0'],
])(
  '%s has its own measurement kinds, meters and source filters',
  (edition, expectedKinds, expectedMeters, expectedPressureFilters, expectedSugarFilters) => {
    const hospitalArr = JSON.stringify([{ hospitalNo: 'H1', hospitalName: '一院' }]);
    startService({ app: AppCode[edition], hospitalArr });
    expect(kindNames.filter(kind => isKindAvailable(frontService(), kind)).join(' ')).toBe(expectedKinds);
    expect(kindNames.filter(kind => hasBluetoothMeter(frontService(), kind)).join(' ')).toBe(expectedMeters);
    const filterTextsOf = (name: MeasurementKindName) =>
      sourceFiltersOf(frontService(), name).map(({ title, code }) => title + code);
    expect([filterTextsOf('pressure').join(' '), filterTextsOf('sugar').join(' ')]).toEqual([
      expectedPressureFilters,
      expectedSugarFilters,
    ]);
  },
);
