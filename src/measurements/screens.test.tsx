import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { hostEmit } from '../../playground/host/modules';
import { localDateInDays } from '../../playground/platform/days';
import {
  holdBack,
  hostCallArguments,
  mockResponse,
  openScreens,
  openService,
  pullToRefresh,
  restoreResponses,
  waitBriefly,
} from '../../playground/testing';
import { useNavigate } from '../trelliskit/screens/navigation';
import { Button } from '../trelliskit/views';
import { healthViewRoutes, measurementEndpoints, measurementRoutes } from '.';
import { CloudMeterPanel, pressureRatingText } from './meter/CloudMeterPanel';
import { useCloudMeter } from './meter/cloudMeter';

/** Returns the fields of each platform request that the app has asked the host to sign. */
const getRequestFields = () => hostCallArguments('signParams') as Record<string, unknown>[];
const press = async (text: string | RegExp) => fireEvent.press(await screen.findByText(text));
const pressLabel = async (text: string | RegExp) => fireEvent.press(await screen.findByLabelText(text));
const pressBack = () => fireEvent.press(screen.getAllByLabelText('返回').at(-1) as never);

const originalFetch = globalThis.fetch;
afterEach(() => {
  jest.useRealTimers();
  globalThis.fetch = originalFetch;
});

test('shows a chart with an accessible summary for each measured kind, or an empty state without measurements', async () => {
  await openService('HealthRecord', { app: 'RILOM' });
  await press('周桂芳');
  await screen.findByLabelText(/^近期血压，最新.* 07:45：138\/86 mmHg$/);
  await screen.findByLabelText(/^近期血糖，最新.* 午餐后：8.9 mmol\/L，正常$/);
  await screen.findByLabelText(/^近期体温，最新.* 08:05：36.6 ℃，正常$/);
  // "偏高" (high) appears in the legends of the blood sugar and temperature charts. The blood pressure chart has no
  // legend.
  expect(screen.getAllByText('偏高')).toHaveLength(2);
  await press('林小满');
  await screen.findByText('暂无数据');
  expect(hostCallArguments('buryPointWithInfo')).toEqual([
    { current_page: 'RN_HealthRecord_HealthRecordPage', features: '000003' },
  ]);
});

test('ignores a response that arrives after another member was chosen', async () => {
  const releaseCallbacks: (() => void)[] = [];
  globalThis.fetch = (async (url: string, request: RequestInit) => {
    const response = await originalFetch(url, request);
    if (url.includes('getbloodpressureinfo'))
      await new Promise<void>(resolve => releaseCallbacks.push(resolve));
    return response;
  }) as typeof fetch;
  await openService('HealthRecord', { app: 'VOMAR' });
  await waitFor(() => expect(releaseCallbacks).toHaveLength(1));
  await press('周桂芳');
  await waitFor(() => expect(releaseCallbacks).toHaveLength(2));
  await act(async () => releaseCallbacks[1]?.());
  await screen.findByLabelText(/138\/86/);
  await act(async () => releaseCallbacks[0]?.());
  expect(screen.getAllByLabelText(/^近期血压，/)).toHaveLength(1);
  expect(screen.getByLabelText(/138\/86/)).toBeTruthy();
});

test("uses the host's member list without requesting one, and hides the record buttons when there are no members", async () => {
  await openService('HealthRecord', { memberList: '[{"pid":"p-1003","name":"周桂芳"}]' });
  await screen.findByLabelText(/138\/86/);
  expect(getRequestFields().map(({ pid }) => pid)).toEqual(['p-1003', 'p-1003']);
  await screen.unmount();
  await openService('HealthRecord', { memberList: '[{', scenario: 'empty' });
  await screen.findByText('暂无数据');
  expect(screen.queryByText('记血压')).toBeNull();
});

test('saves a picked blood sugar once and shows it immediately, keeping the value if the platform rejects it', async () => {
  await openService('HealthRecord', { app: 'RILOM', hospitalNo: 'H1' });
  await press('周桂芳');
  await press('记血糖');
  await screen.findByText('记录血糖');
  // The header names the member that the measurement will be saved for.
  screen.getByText('周桂芳');
  await press('智能测量');
  await press('手动录入');
  await press('保存');
  await screen.findByText('请录入血糖值');
  await press('血糖值');
  await press('33');
  await press('.9');
  await press('取消');
  await press('血糖值'); // the picker reopens at its last position
  await press('确定');
  await press('保存');
  await screen.findByText('数值异常，请核对后再保存');
  await press('33.9');
  await press('5');
  await press('确定');
  await press('睡前');
  const requestCountBefore = getRequestFields().length;
  const saveButton = await screen.findByText('保存');
  await fireEvent.press(saveButton);
  await fireEvent.press(saveButton);
  await screen.findByLabelText(/^近期血糖，最新.* 睡前：5.9 mmol\/L，正常$/);
  const bloodSugarRequests = getRequestFields()
    .slice(requestCountBefore)
    .filter(({ bloodSugarVal }) => bloodSugarVal);
  expect(bloodSugarRequests).toHaveLength(1);
  expect(bloodSugarRequests[0]).toMatchObject({
    pid: 'p-1003',
    hospitalNo: 'H1',
    bloodSugarVal: '5.9',
    measuringPoint: 7,
    dataResource: '2',
  });
  expect(
    hostCallArguments('buryPointWithInfo').map(
      usageEvent => (usageEvent as { current_page: string }).current_page,
    ),
  ).toEqual([
    'RN_HealthRecord_HealthRecordPage',
    ...Array(4).fill('RN_HealthRecord_AddBloodSugarPage_0'), // opened, mounted, and two tabs selected
    'RN_HealthRecord_HealthRecordPage',
  ]);
});

const reading = { low: 91, height: 151, heat: 77, date: `${localDateInDays(-7)} 08:00:25` };
const emitReading = (changes: Partial<typeof reading> = {}) =>
  act(async () => void hostEmit('Bluetooth', { ...reading, ...changes }));
const entryScreenToClose = () => waitFor(() => expect(screen.queryByText(/^记录血[压糖]$/)).toBeNull());

/**
 * Returns each submitted blood pressure as "systolic diastolic source". The source is 1 if the reading arrived while
 * the meter's tab was open, and otherwise 2.
 */
const getSubmittedPressures = () =>
  getRequestFields()
    .filter(({ systolicPressureVal }) => systolicPressureVal)
    .map(fields => [fields.systolicPressureVal, fields.diastolicPressureVal, fields.dataResource].join(' '));

const grandmother = { pid: 'p-1003', name: '周桂芳' };
const child = { pid: 'p-1002', name: '林小满' };

test.each([
  ["the host's list", { memberList: JSON.stringify([grandmother, child]) }, [child]],
  ["the platform's list", {}, [child, grandmother]],
])(
  "keeps the first member of %s selected after a save, even if the platform's list changes",
  async (_, launch, laterMembers) => {
    mockResponse('querypatientlist', { errCode: '0', data: [grandmother, child] });
    await openService('HealthRecord', { app: 'VOMAR', ...launch });
    await screen.findByLabelText(/138\/86/);
    mockResponse('querypatientlist', { errCode: '0', data: laterMembers });
    for (const systolic of [151, 147]) {
      await press('记血压');
      await screen.findByText('记录血压');
      await emitReading({ height: systolic });
      await entryScreenToClose();
      await waitBriefly();
    }
    const bloodPressureRequests = getRequestFields().filter(({ systolicPressureVal }) => systolicPressureVal);
    expect(bloodPressureRequests.map(({ pid }) => pid)).toEqual([grandmother.pid, grandmother.pid]);
  },
);

test('saves a meter reading at once, and keeps a rejected reading in the form for the user to save', async () => {
  await openService('HealthRecord', { app: 'VOMAR' });
  await press('周桂芳');
  await press('记血压');
  await press('智能测量');
  expect(screen.queryByText('保存')).toBeNull();
  await emitReading({ low: 0, height: 0, heat: 0 });
  await screen.findByText('请录入收缩压');
  mockResponse('addbloodpressure', { errCode: '1', errMsg: '系统繁忙' });
  await emitReading();
  await screen.findByText('系统繁忙');
  expect(getRequestFields().at(-1)).toMatchObject({ pid: 'p-1003', measuringTime: reading.date });
  await press('91');
  await press('确定'); // the wheel opens at 60, not at the current value
  restoreResponses();
  await press('保存');
  await entryScreenToClose();
  await press('记血压');
  await emitReading({ height: 147 });
  await entryScreenToClose();
  expect(getSubmittedPressures()).toEqual(['151 91 1', '151 60 2', '147 91 2']);
});

test('saves each reading of a series once, and keeps the rejected one in the form', async () => {
  await openService('HealthRecord', { app: 'VOMAR' });
  await press('周桂芳');
  await press('记血压');
  await press('智能测量');
  mockResponse('addbloodpressure', { errCode: '1', errMsg: '系统繁忙' });
  const releaseFirstReading = holdBack('addbloodpressure');
  await emitReading();
  restoreResponses();
  await act(async () => {
    for (const height of [147, 147]) hostEmit('Bluetooth', { ...reading, height });
  });
  for (const height of [149, 149, 145]) await emitReading({ height });
  const submittedPressures = ['151 91 1', '147 91 1', '149 91 1', '145 91 1'];
  await waitFor(() => expect(getSubmittedPressures()).toEqual(submittedPressures));
  await releaseFirstReading();
  await screen.findByText('系统繁忙');
  await waitBriefly();
  await press('保存');
  await entryScreenToClose();

  await press('记血压');
  await emitReading();
  await screen.findByText('这次测量已经保存过');
  expect(getSubmittedPressures()).toEqual([...submittedPressures, '151 91 2']);
});

test('asks before saving a reading that is already saved for another member', async () => {
  await openService('HealthRecord', { app: 'VOMAR' });
  for (const [name, answer] of [
    ['周桂芳', undefined],
    ['林小满', '不保存'],
    ['林小满', '保存'],
  ] as const) {
    await press(name);
    await press('记血压');
    await emitReading();
    if (answer) {
      await screen.findByText('这次测量可能是周桂芳的，确定保存给林小满吗？');
      await press(answer);
    }
    if (answer === '不保存') await pressBack();
    await entryScreenToClose();
  }
  const requests = getRequestFields().filter(({ systolicPressureVal }) => systolicPressureVal);
  expect(requests.map(({ pid }) => pid)).toEqual(['p-1003', 'p-1002']);
});

test('offers to check the list when a save gets no response, and never submits the reading again by itself', async () => {
  await openService('HealthRecord', { app: 'VOMAR', scenario: 'lost' });
  await press('周桂芳');
  await press('记血压');
  await emitReading();
  await press('去查看');
  await screen.findByText(/^151/); // the reading appears in the list
  await pressBack();
  await emitReading();
  await screen.findByText('151');
  await pressBack();
  await press('记血压');
  await emitReading();
  await screen.findByText('151');
  await pressBack();
  await press('林小满');
  await press('记血压');
  await emitReading();
  await screen.findByText('这次测量可能是周桂芳的，确定保存给林小满吗？');
  expect(getSubmittedPressures()).toEqual(['151 91 2']);
});

test('saves a measurement for the chosen member with the time at which it was taken', async () => {
  await openService('HealthRecord', { app: 'RILOM' });
  await press('周桂芳');
  await press('记血糖');
  const sugarReading = { bloodSugarVal: '12.6', measuringTime: reading.date, measuringPoint: '0' };
  await act(async () => void hostEmit('BluetoothBlood', sugarReading));
  await entryScreenToClose();
  expect(getRequestFields()).toContainEqual(
    expect.objectContaining({ ...sugarReading, measuringPoint: 0, pid: 'p-1003', dataResource: '1' }),
  );
  await press('记体温');
  await press('体温');
  await press('38');
  await press('确定');
  await press('测量时间');
  await press('2021年');
  await press('确定');
  await press('保存');
  await waitFor(() =>
    expect(getRequestFields()).toContainEqual(
      expect.objectContaining({
        pid: 'p-1003',
        value: '38.5',
        measureTime: expect.stringMatching(/^2021-/),
      }),
    ),
  );
});

test('edits and deletes a record from the list, and leaves it to the user to save a reading over it', async () => {
  await openService('HealthRecord', { app: 'VOMAR' });
  await press('周桂芳');
  await pressLabel('血压记录详情');
  await press(/^139/); // the record without a pulse
  await screen.findByText('选填');
  const requestCountBefore = getRequestFields().length;
  await emitReading({ heat: 0 });
  expect(getRequestFields()).toHaveLength(requestCountBefore);
  await press('91');
  await press('61');
  await press('确定');
  await press('保存');
  await screen.findByText(/\/.61 /);
  const [updateRequest] = getRequestFields().slice(requestCountBefore);
  expect(updateRequest).toMatchObject({
    pid: 'p-1003',
    systolicPressureVal: '151',
    diastolicPressureVal: '61',
    pulse: '',
    measuringTime: reading.date,
    dataResource: '2',
  });
  expect(updateRequest?.bloodPressureId).toEqual(expect.any(Number));
  await press(/\/.61 /);
  await press('删除');
  await waitFor(() => expect(screen.queryByText('血压管理')).toBeNull());
  await waitFor(() => expect(screen.queryByText(/\/.61 /)).toBeNull());
  await pressBack();
  await press('记血压');
  await emitReading({ low: 61, heat: 0 }); // the deleted measurement, sent again by the meter
  await entryScreenToClose();
  expect(getSubmittedPressures()).toEqual(['151 61 2', '151 61 2']);
});

test('replaces a temperature with its corrected value', async () => {
  await openService('HealthRecord', { app: 'RILOM' });
  await press('周桂芳');
  await pressLabel('体温记录详情');
  await press('38.1 ℃');
  await press('38.1');
  await press('.3');
  await press('确定');
  await press('保存');
  await screen.findByText('38.3 ℃');
  expect(screen.queryByText('38.1 ℃')).toBeNull();
});

test("doesn't open a record with its old value until the list has reloaded after a correction", async () => {
  await openService('HealthRecord', { app: 'RILOM' });
  await press('周桂芳');
  await pressLabel('体温记录详情');
  for (const text of ['38.1 ℃', '38.1', '.3', '确定']) await press(text);
  mockResponse('temperaturerecord/getbypage');
  const releaseList = holdBack('temperaturerecord/getbypage');
  await press('保存');
  await waitFor(() => expect(screen.queryByText('体温管理')).toBeNull());
  await press('38.1 ℃');
  await screen.findByText('记录正在更新，请稍候');
  expect(screen.queryByText('删除')).toBeNull();
  await releaseList();
  await screen.findByText('重新加载');
  await press('38.1 ℃');
  await waitBriefly();
  expect(screen.queryByText('删除')).toBeNull();
  restoreResponses();
  await press('重新加载');
  await press('38.3 ℃');
  await screen.findByText('删除');
});

test.each([
  ['with slashes', '2026/3/1 8:05', '2026-03-01 08:05'],
  ['in the future', `${localDateInDays(2)} 08:05`, `${localDateInDays(2)} 08:05`],
])(
  "sends a measurement's time back exactly as received when the user edits the measurement (a time %s)",
  async (_, measuringTime, expectedTime) => {
    const list = [{ bloodPressureId: 7, systolicPressureVal: 139, diastolicPressure: 80, measuringTime }];
    mockResponse('getbloodpressurebypage', { errCode: '0', data: { list, pages: 1 } });
    await openService('HealthRecord', { app: 'VOMAR' });
    await press('周桂芳');
    await pressLabel('血压记录详情');
    await press('08:05');
    await screen.findByText(expectedTime);
    mockResponse('bloodpressure/updatabloodpressure', { errCode: '0' });
    await press('保存');
    await waitFor(() =>
      expect(getRequestFields().find(({ bloodPressureId }) => bloodPressureId)).toMatchObject({
        measuringTime,
      }),
    );
  },
);

test('updates the measuring point to match the chosen time', async () => {
  jest.useFakeTimers({ now: new Date(2026, 11, 20, 13, 30) });
  await openService('HealthRecord', { app: 'RILOM' });
  await press('记血糖');
  await press('测量时间');
  await press('7时');
  await press('确定');
  await waitFor(() => expect(screen.getByRole('radio', { name: '早餐前' })).toBeChecked());
  await press('测量时间');
  jest.setSystemTime(new Date(2026, 11, 20, 7, 27)); // the phone's clock is corrected
  await press('确定');
  await screen.findByText('测量时间不得超过当前时间');
});

test('filters a list by period and by source', async () => {
  await openService('HealthRecord', { app: 'QUNOR', hospitalNo: 'H1' });
  await pressLabel('血糖记录详情');
  await screen.findAllByText('mmol/L');
  await press('全部');
  await press('示范医院');
  await press('最近一年');
  await press('全部');
  await waitFor(() =>
    expect(getRequestFields().at(-1)).toMatchObject({
      startDate: '',
      endDate: expect.stringMatching(new RegExp(`^${localDateInDays(0)} \\d\\d:\\d\\d$`)),
      dataResource: '3',
      hospitalNo: 'H1',
    }),
  );
});

test("sends the temperature list's timeFlag as a string initially, and as a number once a period is chosen", async () => {
  await openService('HealthRecord', { app: 'RILOM' });
  await press('周桂芳');
  await pressLabel('体温记录详情');
  await screen.findByText('38.1 ℃');
  expect(getRequestFields().at(-1)).toMatchObject({ pid: 'p-1003', timeFlag: '1' });
  await press('最近一年');
  await press('最近一个月');
  await waitFor(() => expect(getRequestFields().at(-1)).toMatchObject({ timeFlag: 3 }));
});

test.each([
  ['HealthBloodPressureRecord', { dataResource: '0', currentPage: 1 }],
  ['HealthBloodSugarRecord', { dataResource: '0', hospitalNo: 'H1', currentPage: 1 }],
  ['HealthTemperatureRecord', { timeFlag: '', pageNo: 1, pageSize: 20 }],
] as const)('%s shows all measurements of the patient passed by the host', async (name, fields) => {
  const launch = { app: 'RILOM', pid: 'p-1003', hospitalNo: 'H1', hospitalArr: '[{"hospitalNo":"H2"}]' };
  await openScreens({ [name]: healthViewRoutes[name] }, [measurementEndpoints], launch);
  await press('记录详情');
  await screen.findAllByText(/^(mmHg|mmol\/L|℃)$/);
  const { userId: _, pUserId: __, ...lastRequest } = getRequestFields().at(-1) ?? {};
  expect(lastRequest).toEqual({ pid: 'p-1003', ...fields });
});

const callBack = jest.fn();
function HealthRecordsOpener() {
  const navigate = useNavigate();
  return (
    <Button text="选择记录" onPress={() => navigate('HealthRecordsList', { pid: 'p-1003', callBack })} />
  );
}

test('passes the health records chosen since the last pull-to-refresh to the callback, in list order', async () => {
  await openScreens({ Tester: HealthRecordsOpener, ...healthViewRoutes }, [measurementEndpoints], {
    app: 'VOMAR',
  });
  await press('选择记录');
  await press('血压');
  await pullToRefresh();
  await press('确定');
  await screen.findByText('请选择健康记录');
  await press('体温');
  await press('确定');
  await press('选择记录');
  await press('体温');
  await press('血压');
  await press('确定');
  expect(callBack.mock.calls.map(([records]) => records.map(({ name }: { name: string }) => name))).toEqual([
    ['体温'],
    ['血压', '体温'],
  ]);
  expect(callBack).toHaveBeenCalledWith([expect.objectContaining({ name: '体温', selected: true })]);
});

test('lists health records for a doctor without letting the doctor select or send them', async () => {
  const { HealthRecordsList } = healthViewRoutes;
  const launch = { app: 'RILOM_DOCTOR', pid: 'p-1003' };
  await openScreens({ HealthRecordsList }, [measurementEndpoints], launch);
  await screen.findByText('血糖');
  await screen.findByText(/^发送后，医护可查看/);
  expect(screen.queryByText('确定')).toBeNull();
  expect(screen.queryByRole('checkbox')).toBeNull();
});

test('returns to the host after confirming when the host opened the health record list directly', async () => {
  const { HealthRecordsList } = healthViewRoutes;
  await openScreens({ HealthRecordsList }, [measurementEndpoints], { app: 'VOMAR', pid: 'p-1003' });
  await press('血压');
  await press('确定');
  expect(getRequestFields().at(-1)).toMatchObject({ pid: 'p-1003' });
  expect(hostCallArguments('popView')).toHaveLength(1);
});

const patient = { pid: 'p-1003', name: '周桂芳' };
function CloudMeterTestScreen() {
  const meter = useCloudMeter(patient.pid);
  return <CloudMeterPanel patient={patient} meter={meter} />;
}

test('links a cloud meter, shows its reading and unlinks it', async () => {
  await openScreens({ Tester: CloudMeterTestScreen, ...measurementRoutes }, [measurementEndpoints], {
    app: 'VOMAR',
  });
  await press('绑定设备');
  await press('下一步');
  await screen.findByText('请录入设备ID');
  const submitDeviceNo = async (deviceNo: string) => {
    await fireEvent.changeText(await screen.findByLabelText('设备ID'), deviceNo);
    await press('下一步');
    await press('完成');
  };
  await submitDeviceNo('123');
  await screen.findByText('请选择按键号');
  await press('客');
  await press('完成');
  await screen.findByText('未找到该设备，请核对设备ID');
  await press('上一步');
  await submitDeviceNo('12345678');
  await screen.findByText('周桂芳 | 云血压计-客');
  await screen.findByText('您本次血压正常');
  expect(getRequestFields()).toContainEqual(
    expect.objectContaining({ btnNum: '3', deviceNo: '12345678', pid: 'p-1003' }),
  );

  globalThis.fetch = jest.fn().mockRejectedValue(new TypeError('Network request failed'));
  await press('解绑');
  await press('确定');
  await screen.findByText('网络异常，请稍候重试');
  expect(screen.getByText('解绑')).toBeTruthy();
  globalThis.fetch = originalFetch;
  await press('解绑');
  await press('确定');
  await screen.findByText('尚未绑定');
});

test.each([
  ['141', '50', '偏高'],
  ['140', '59', '偏低'],
  ['140', '60', '正常'],
])('rates a reading of %s/%s as %s', (systolic, diastolic, rating) => {
  expect(pressureRatingText([systolic, diastolic])).toBe(rating);
});
