import { measurementEndpoints } from '../../src/measurements/endpoints';
import type { MeasurementKindName } from '../../src/measurements/kinds';
import { twoDigits } from '../../src/trelliskit/rules/dates';
import type { Account } from './account';
import { localDateInDays } from './days';
import type { OperationHandler, PlatformHandlers } from './handlers';
import { perAccount } from './perAccount';
import { refuse } from './refuse';

/**
 * Manual test cases that the playground's launch page lists. `title` describes the case. `instruction` says which
 * member to select or which input to give.
 */
export const measurementTestCases: readonly { title: string; instruction: string }[] = [
  { title: '三年每天的记录', instruction: '林知夏' },
  { title: '几条记录', instruction: '周桂芳' },
  { title: '每个上下限各一条', instruction: '陈立' },
  { title: '没有记录', instruction: '林小满' },
  { title: '保存被拒绝', instruction: '收缩压 260、血糖 33.9 或体温 44.9' },
  { title: '仪器读数', instruction: '由模拟的医院 App 询问，或发送事件 Bluetooth、BluetoothBlood' },
];

type StoredRecord = Record<string, string | number | undefined>;
type RecordsByKind = Record<MeasurementKindName, StoredRecord[]>;
type Kind = keyof RecordsByKind;

const idFields = {
  pressure: 'bloodPressureId',
  sugar: 'bloodSugarId',
  temperature: 'temperatureId',
} as const;
const measuredAt = (record: StoredRecord) => String(record.measuringTime ?? record.measureTime);

let lastId = 0;
/**
 * Returns the date and time of a sample measurement. `daysAgo` counts back from yesterday, so that a measurement
 * entered today is newer than every sample.
 */
const timeDaysAgo = (daysAgo: number, timeOfDay: string) => `${localDateInDays(-daysAgo - 1)} ${timeOfDay}`;

const createPressure = (
  daysAgo: number,
  systolic: number,
  diastolic: number,
  pulse?: number,
  isEvening = daysAgo % 3 === 1,
): StoredRecord => ({
  bloodPressureId: ++lastId,
  systolicPressureVal: systolic,
  diastolicPressureVal: diastolic,
  pulse: pulse && String(pulse),
  measuringTime: timeDaysAgo(daysAgo, isEvening ? '21:30' : '07:45'),
  measuringPoint: pulse && (isEvening ? '睡前' : '晨起'),
  dataResource: daysAgo % 4 ? '2' : '1',
});
const createSugar = (daysAgo: number, value: string, point: number): StoredRecord => ({
  bloodSugarId: ++lastId,
  bloodSugarVal: value,
  measuringTime: timeDaysAgo(daysAgo, `${twoDigits(3 + point * 2)}:10`),
  measuringPoint: point,
  dataResource: String(1 + (daysAgo % 3)),
});
const createTemperature = (daysAgo: number, value: string): StoredRecord => ({
  temperatureId: ++lastId,
  value,
  measureTime: timeDaysAgo(daysAgo, daysAgo % 2 ? '18:20' : '08:05'),
});

/**
 * Returns a value between `from` and `to`. The value varies from day to day, and also follows a slower cycle of about
 * eight weeks.
 */
const varyBetween = (day: number, from: number, to: number) =>
  from + ((to - from) * (2 + Math.sin(day / 9) + Math.sin(day * 1.7))) / 4;
const dayNumbers = (count: number) => Array.from({ length: count }, (_, index) => count - 1 - index);

const createDailyRecords = (): RecordsByKind => ({
  // One reading every morning, plus an evening reading every third day. Once a month, the evening reading is very high.
  pressure: dayNumbers(1095).flatMap(day =>
    (day % 3 === 1 ? [false, true] : [false]).map(isEvening => {
      const [phase, peak] = [day + (isEvening ? 0.5 : 0), isEvening && day % 30 === 4 ? 50 : 0];
      return createPressure(
        day,
        Math.round(varyBetween(phase, 118, 152)) + peak,
        Math.round(varyBetween(phase + 2, 72, 96)) + peak / 2,
        day % 5 === 2 ? undefined : Math.round(varyBetween(phase, 64, 88)) + peak / 2,
        isEvening,
      );
    }),
  ),
  sugar: dayNumbers(1095).map(day =>
    createSugar(day, varyBetween(day, day % 2 ? 3.4 : 5.8, day % 2 ? 7.2 : 12.4).toFixed(1), 1 + (day % 2)),
  ),
  temperature: dayNumbers(365).map(day => createTemperature(day, varyBetween(day, 35.9, 37.8).toFixed(1))),
});

const createFewRecords = (): RecordsByKind => ({
  pressure: [
    createPressure(5, 134, 84, 73),
    createPressure(4, 202, 118, 118),
    createPressure(3, 139, 87),
    createPressure(2, 146, 92, 75),
    createPressure(1, 142, 90, 78),
    createPressure(0, 138, 86, 72),
  ],
  sugar: [
    createSugar(1, '5.4', 1),
    createSugar(1, '11.8', 2),
    createSugar(0, '3.7', 1),
    createSugar(0, '8.9', 4),
  ],
  temperature: ['36.4', '36.8', '38.6', '39.2', '38.1', '37.8', '36.6'].map((value, index) =>
    createTemperature(6 - index, value),
  ),
});

/**
 * Returns readings for testing limits. Blood pressure has one very low and one very high reading. The other kinds have
 * readings on both sides of each limit of the normal range.
 */
const createLimitRecords = (): RecordsByKind => ({
  pressure: [createPressure(400, 70, 20, 30), createPressure(0, 260, 160, 160)],
  sugar: [
    ...['3.8', '3.9', '6.1', '6.2'].map(value => createSugar(1, value, 3)),
    ...['6.1', '6.2', '11.1', '11.2'].map(value => createSugar(0, value, 4)),
  ],
  temperature: ['36.1', '36.2', '37.3', '37.4'].map((value, index) => createTemperature(3 - index, value)),
});

const createNoRecords = (): RecordsByKind => ({ pressure: [], sugar: [], temperature: [] });
const sampleRecordsByMember: Record<string, () => RecordsByKind> = {
  'p-1001': createDailyRecords,
  'p-1003': createFewRecords,
  'p-1005': createLimitRecords,
};

interface Meter {
  deviceNo: unknown;
  btnNum: unknown;
}
interface AccountData {
  recordsByMember: Map<unknown, RecordsByKind>;
  meters: Map<unknown, Meter>;
}
const accountDataOf = perAccount((): AccountData => ({ recordsByMember: new Map(), meters: new Map() }));

function recordsOf(account: Account, pid: unknown): RecordsByKind {
  const { recordsByMember } = accountDataOf(account);
  const records = recordsByMember.get(pid) ?? (sampleRecordsByMember[String(pid)] ?? createNoRecords)();
  recordsByMember.set(pid, records);
  return records;
}

const latestRecords =
  (kind: Kind): OperationHandler =>
  ({ pid }, account) =>
    recordsOf(account, pid)[kind].slice(-365);

/**
 * Returns the latest 365 blood pressure readings. Each reading has only its time and its systolic and diastolic values.
 */
const latestPressures: OperationHandler = ({ pid }, account) =>
  recordsOf(account, pid)
    .pressure.slice(-365)
    .map(({ measuringTime, systolicPressureVal, diastolicPressureVal }) => ({
      measuringTime,
      systolicPressureVal,
      diastolicPressureVal,
    }));

const recordPage =
  (kind: Kind): OperationHandler =>
  ({ pid, dataResource = '0', startDate, endDate, timeFlag, ...paging }, account) => {
    const from = startDate ?? timeDaysAgo([9999, 366, 92, 31, 7][Number(timeFlag)] ?? 9999, '');
    const records: StoredRecord[] = recordsOf(account, pid)[kind];
    const matchingRecords = records
      .filter(record => measuredAt(record) >= String(from))
      .filter(record => !endDate || measuredAt(record) <= String(endDate))
      .filter(record => dataResource === '0' || record.dataResource === dataResource)
      .reverse()
      // The paged response names the diastolic value `diastolicPressure` instead of `diastolicPressureVal`.
      .map(({ diastolicPressureVal: diastolicPressure, ...record }) => ({ ...record, diastolicPressure }));
    const end = Number(paging.currentPage ?? paging.pageNo) * 20;
    return {
      pages: String(Math.ceil(matchingRecords.length / 20)),
      list: matchingRecords.slice(end - 20, end),
    };
  };

const isRejected = ({ systolicPressureVal, bloodSugarVal, value }: Record<string, unknown>) =>
  systolicPressureVal === '260' || bloodSugarVal === '33.9' || value === '44.9';
const refuseValue = () => refuse('数值异常，请核对后再保存');

const sortByTime = (records: StoredRecord[]) =>
  records.sort((a, b) => measuredAt(a).localeCompare(measuredAt(b)));

const add =
  (kind: Kind): OperationHandler =>
  ({ app, pid, userId, pUserId, hospitalNo, ...record }, account) => {
    if (isRejected(record)) return refuseValue();
    const records = recordsOf(account, pid)[kind];
    records.push({ [idFields[kind]]: ++lastId, ...record } as StoredRecord);
    sortByTime(records);
    return '';
  };

/**
 * Creates a handler that updates or deletes the record whose ID is in the request. `change` makes the change. The
 * handler refuses the request if `isRejected` rejects a value or if the record does not exist.
 */
const withRecord =
  (kind: Kind, change: (records: StoredRecord[], index: number, fields: object) => void): OperationHandler =>
  (fields, account) => {
    if (isRejected(fields)) return refuseValue();
    const id = idFields[kind];
    for (const { [kind]: records } of accountDataOf(account).recordsByMember.values()) {
      const index = records.findIndex(record => record[id] === fields[id]);
      if (index < 0) continue;
      change(records, index, fields);
      return '';
    }
    return refuse('该记录已删除');
  };
const remove = (kind: Kind) => withRecord(kind, (records, index) => records.splice(index, 1));
const update = (kind: Kind) =>
  withRecord(kind, (records, index, fields) => {
    Object.assign(records[index] ?? {}, fields);
    sortByTime(records);
  });

export const measurementHandlers: PlatformHandlers = {
  endpoints: measurementEndpoints,
  operations: {
    GetBloodPressureInfo: latestPressures,
    GetBloodPressureByPage: recordPage('pressure'),
    AddBloodRessure: add('pressure'),
    UpdateBloodPressure: update('pressure'),
    DeleteBloodPressure: remove('pressure'),
    GetBloodSugarInfo: latestRecords('sugar'),
    GetBloodSugarByPage: recordPage('sugar'),
    AddBloodSugar: add('sugar'),
    UpdateBloodSugar: update('sugar'),
    DeleteBloodSugar: remove('sugar'),
    HealthRecord: () => [{ name: '血压' }, { name: '血糖' }, { name: '体温' }],
    GetlatestTemperature: latestRecords('temperature'),
    GetTemperaturebypage: recordPage('temperature'),
    AddTemperature: add('temperature'),
    UpdateTemperature: update('temperature'),
    DeleteTemperature: remove('temperature'),

    GetBindPressureDevInfo: ({ pid }, account) => {
      const meter = accountDataOf(account).meters.get(pid);
      return meter ? { bindFlag: '1', deviceNo: meter.deviceNo } : { bindFlag: '0' };
    },
    GetUsedBtn: ({ deviceNo }, account) =>
      [...accountDataOf(account).meters.values()]
        .filter(meter => meter.deviceNo === deviceNo)
        .map(({ btnNum }) => btnNum),
    GetMeasureData: ({ pid }, account) => recordsOf(account, pid).pressure.at(-1),
    BindPressureDevice: ({ pid, btnNum, deviceNo }, account) => {
      if (String(deviceNo).length !== 8) return refuse('未找到该设备，请核对设备ID');
      accountDataOf(account).meters.set(pid, { btnNum, deviceNo });
      return '';
    },
    UnBindPressureDev: ({ pid }, account) => {
      accountDataOf(account).meters.delete(pid);
      return '';
    },
  },
};
