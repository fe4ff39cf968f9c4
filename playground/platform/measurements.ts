import { measurementEndpoints } from '../../src/measurements/endpoints';
import { twoDigits } from '../../src/trelliskit/rules/dates';
import type { Account } from './account';
import type { Answers, Operation } from './answers';
import { localDayIn } from './days';
import { perAccount } from './perAccount';
import { refuse } from './refuse';

/**
 * Manual test cases that the playground's launch page lists. `title` describes the case. `how` says which member to
 * select or which input to give.
 */
export const measurementCases: readonly { title: string; how: string }[] = [
  { title: '三年每天的记录', how: '林知夏' },
  { title: '几条记录', how: '周桂芳' },
  { title: '每个上下限各一条', how: '陈立' },
  { title: '没有记录', how: '林小满' },
  { title: '保存被拒绝', how: '收缩压 260、血糖 33.9 或体温 44.9' },
  { title: '仪器读数', how: '由模拟的医院 App 询问，或发送事件 Bluetooth、BluetoothBlood' },
];

type Stored = Record<string, string | number | undefined>;
interface Kept {
  pressure: Stored[];
  sugar: Stored[];
  temperature: Stored[];
}
type Kind = keyof Kept;

const idOf = { pressure: 'bloodPressureId', sugar: 'bloodSugarId', temperature: 'temperatureId' } as const;
const timeOf = (record: Stored) => String(record.measuringTime ?? record.measureTime);

let made = 0;
/**
 * Returns the date and time of a sample measurement. `daysAgo` counts back from yesterday, so that a measurement
 * entered today is newer than every sample.
 */
const timeAt = (daysAgo: number, clock: string) => `${localDayIn(-daysAgo - 1)} ${clock}`;

const pressureAt = (
  daysAgo: number,
  systolic: number,
  diastolic: number,
  pulse?: number,
  late = daysAgo % 3 === 1,
): Stored => ({
  bloodPressureId: ++made,
  systolicPressureVal: systolic,
  diastolicPressureVal: diastolic,
  pulse: pulse && String(pulse),
  measuringTime: timeAt(daysAgo, late ? '21:30' : '07:45'),
  measuringPoint: pulse && (late ? '睡前' : '晨起'),
  dataResource: daysAgo % 4 ? '2' : '1',
});
const sugarAt = (daysAgo: number, value: string, point: number): Stored => ({
  bloodSugarId: ++made,
  bloodSugarVal: value,
  measuringTime: timeAt(daysAgo, `${twoDigits(3 + point * 2)}:10`),
  measuringPoint: point,
  dataResource: String(1 + (daysAgo % 3)),
});
const temperatureAt = (daysAgo: number, value: string): Stored => ({
  temperatureId: ++made,
  value,
  measureTime: timeAt(daysAgo, daysAgo % 2 ? '18:20' : '08:05'),
});

/**
 * Returns a value between `from` and `to`. The value varies from day to day, and also follows a slower cycle of about
 * eight weeks.
 */
const wave = (day: number, from: number, to: number) =>
  from + ((to - from) * (2 + Math.sin(day / 9) + Math.sin(day * 1.7))) / 4;
const daysAgo = (count: number) => Array.from({ length: count }, (_, index) => count - 1 - index);

const daily = (): Kept => ({
  // One reading every morning, plus an evening reading every third day. Once a month, the evening reading is very high.
  pressure: daysAgo(1095).flatMap(day =>
    (day % 3 === 1 ? [false, true] : [false]).map(late => {
      const [at, peak] = [day + (late ? 0.5 : 0), late && day % 30 === 4 ? 50 : 0];
      return pressureAt(
        day,
        Math.round(wave(at, 118, 152)) + peak,
        Math.round(wave(at + 2, 72, 96)) + peak / 2,
        day % 5 === 2 ? undefined : Math.round(wave(at, 64, 88)) + peak / 2,
        late,
      );
    }),
  ),
  sugar: daysAgo(1095).map(day =>
    sugarAt(day, wave(day, day % 2 ? 3.4 : 5.8, day % 2 ? 7.2 : 12.4).toFixed(1), 1 + (day % 2)),
  ),
  temperature: daysAgo(365).map(day => temperatureAt(day, wave(day, 35.9, 37.8).toFixed(1))),
});

const few = (): Kept => ({
  pressure: [
    pressureAt(5, 134, 84, 73),
    pressureAt(4, 202, 118, 118),
    pressureAt(3, 139, 87),
    pressureAt(2, 146, 92, 75),
    pressureAt(1, 142, 90, 78),
    pressureAt(0, 138, 86, 72),
  ],
  sugar: [sugarAt(1, '5.4', 1), sugarAt(1, '11.8', 2), sugarAt(0, '3.7', 1), sugarAt(0, '8.9', 4)],
  temperature: ['36.4', '36.8', '38.6', '39.2', '38.1', '37.8', '36.6'].map((value, index) =>
    temperatureAt(6 - index, value),
  ),
});

/**
 * Returns readings for testing limits. Blood pressure has one very low and one very high reading. Blood sugar and
 * temperature have readings on both sides of each limit of the normal range.
 */
const limits = (): Kept => ({
  pressure: [pressureAt(400, 70, 20, 30), pressureAt(0, 260, 160, 160)],
  sugar: [
    ...['3.8', '3.9', '6.1', '6.2'].map(value => sugarAt(1, value, 3)),
    ...['6.1', '6.2', '11.1', '11.2'].map(value => sugarAt(0, value, 4)),
  ],
  temperature: ['36.1', '36.2', '37.3', '37.4'].map((value, index) => temperatureAt(3 - index, value)),
});

const none = (): Kept => ({ pressure: [], sugar: [], temperature: [] });
const startOf: Record<string, () => Kept> = { 'p-1001': daily, 'p-1003': few, 'p-1005': limits };

interface Meter {
  deviceNo: unknown;
  btnNum: unknown;
}
interface Health {
  kept: Map<unknown, Kept>;
  meters: Map<unknown, Meter>;
}
const healthOf = perAccount((): Health => ({ kept: new Map(), meters: new Map() }));

function keptOf(account: Account, pid: unknown): Kept {
  const { kept } = healthOf(account);
  const records = kept.get(pid) ?? (startOf[String(pid)] ?? none)();
  kept.set(pid, records);
  return records;
}

const latest =
  (kind: Kind): Operation =>
  ({ pid }, account) =>
    keptOf(account, pid)[kind].slice(-365);

/**
 * Returns the latest 365 blood pressure readings. Each reading has only its time and its systolic and diastolic values.
 */
const latestPressures: Operation = ({ pid }, account) =>
  keptOf(account, pid)
    .pressure.slice(-365)
    .map(({ measuringTime, systolicPressureVal, diastolicPressureVal }) => ({
      measuringTime,
      systolicPressureVal,
      diastolicPressureVal,
    }));

const page =
  (kind: Kind): Operation =>
  ({ pid, dataResource = '0', startDate, endDate, timeFlag, ...paging }, account) => {
    const from = startDate ?? timeAt([9999, 366, 92, 31, 7][Number(timeFlag)] ?? 9999, '');
    const asked = keptOf(account, pid)
      [kind].filter(
        record => timeOf(record) >= String(from) && (!endDate || timeOf(record) <= String(endDate)),
      )
      .filter(record => dataResource === '0' || record.dataResource === dataResource)
      .reverse()
      // The paged response names the diastolic value `diastolicPressure` instead of `diastolicPressureVal`.
      .map(({ diastolicPressureVal: diastolicPressure, ...record }) => ({ ...record, diastolicPressure }));
    const end = Number(paging.currentPage ?? paging.pageNo) * 20;
    return { pages: String(Math.ceil(asked.length / 20)), list: asked.slice(end - 20, end) };
  };

const isWrong = ({ systolicPressureVal, bloodSugarVal, value }: Record<string, unknown>) =>
  systolicPressureVal === '260' || bloodSugarVal === '33.9' || value === '44.9';
const wrong = () => refuse('数值异常，请核对后再保存');

const inOrder = (records: Stored[]) => records.sort((a, b) => timeOf(a).localeCompare(timeOf(b))) && '';

const add =
  (kind: Kind): Operation =>
  ({ app, pid, userId, pUserId, hospitalNo, ...record }, account) => {
    if (isWrong(record)) return wrong();
    const records = keptOf(account, pid)[kind];
    records.push({ [idOf[kind]]: ++made, ...record } as Stored);
    return inOrder(records);
  };

/**
 * Creates an operation that updates or deletes the record whose ID is in the request. `work` makes the change. The
 * operation refuses the request if `isWrong` rejects a value or if the record does not exist.
 */
const withRecord =
  (kind: Kind, work: (records: Stored[], at: number, fields: object) => unknown): Operation =>
  (fields, account) => {
    if (isWrong(fields)) return wrong();
    const id = idOf[kind];
    for (const { [kind]: records } of healthOf(account).kept.values()) {
      const at = records.findIndex(record => record[id] === fields[id]);
      if (at >= 0) return work(records, at, fields);
    }
    return refuse('该记录已删除');
  };
const remove = (kind: Kind) => withRecord(kind, (records, at) => records.splice(at, 1) && '');
const update = (kind: Kind) =>
  withRecord(kind, (records, at, fields) => Object.assign(records[at] ?? {}, fields) && inOrder(records));

export const measurementAnswers: Answers = {
  endpoints: measurementEndpoints,
  operations: {
    GetBloodPressureInfo: latestPressures,
    GetBloodPressureByPage: page('pressure'),
    AddBloodRessure: add('pressure'),
    UpdateBloodPressure: update('pressure'),
    DeleteBloodPressure: remove('pressure'),
    GetBloodSugarInfo: latest('sugar'),
    GetBloodSugarByPage: page('sugar'),
    AddBloodSugar: add('sugar'),
    UpdateBloodSugar: update('sugar'),
    DeleteBloodSugar: remove('sugar'),
    HealthRecord: () => [{ name: '血压' }, { name: '血糖' }, { name: '体温' }],
    GetlatestTemperature: latest('temperature'),
    GetTemperaturebypage: page('temperature'),
    AddTemperature: add('temperature'),
    UpdateTemperature: update('temperature'),
    DeleteTemperature: remove('temperature'),

    GetBindPressureDevInfo: ({ pid }, account) => {
      const meter = healthOf(account).meters.get(pid);
      return meter ? { bindFlag: '1', deviceNo: meter.deviceNo } : { bindFlag: '0' };
    },
    GetUsedBtn: ({ deviceNo }, account) =>
      [...healthOf(account).meters.values()]
        .filter(meter => meter.deviceNo === deviceNo)
        .map(({ btnNum }) => btnNum),
    GetMeasureData: ({ pid }, account) => keptOf(account, pid).pressure.at(-1),
    BindPressureDevice: ({ pid, btnNum, deviceNo }, account) => {
      if (String(deviceNo).length !== 8) return refuse('未找到该设备，请核对设备ID');
      healthOf(account).meters.set(pid, { btnNum, deviceNo });
      return '';
    },
    UnBindPressureDev: ({ pid }, account) => {
      healthOf(account).meters.delete(pid);
      return '';
    },
  },
};
