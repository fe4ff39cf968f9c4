import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { elsewhere } from '../../../playground/host/elsewhere';
import { hostEmit } from '../../../playground/host/modules';
import { notifyPlatform } from '../../../playground/host/notifyPlatform';
import {
  hostCallArguments,
  mockResponse,
  openService,
  press,
  restoreResponses,
} from '../../../playground/testing';
import { dayText } from '../../trelliskit/rules/dates';
import { JsonStorage } from '../../trelliskit/storage';
import { dayFromToday } from '../doctors/schedule';
import type { ConsultDetail } from './order';
import { chatModelOf } from './orderData';

beforeEach(async () => {
  await JsonStorage.delete('isShowTipsKey'); // start each test without stored consent
});
afterEach(() => jest.useRealTimers());

async function openVisits(tab?: string) {
  await openService('InternetHospital', { app: 'PAVEK' });
  await press('同意以上内容');
  await press('我的就诊');
  if (tab) await press(tab);
}

test('an unpaid consultation shows its price, and the payment screen shows the same deadline', async () => {
  await openVisits();
  await press('待支付');
  await screen.findByText('30元');
  screen.getByText(/^请在 (25:00|24:\d\d) 内完成支付/);
  await press('立即支付');
  await screen.findByText(/^请于2[45]分钟内完成支付/);
  screen.getByText('林知夏  女');
});

test('shows an application without an allergy text as one without allergies', async () => {
  await openVisits();
  mockResponse('/getvisitdetail', { errCode: '0', data: { patientName: '林知夏' } });
  await press('待支付');
  await press('病情描述');
  await screen.findByText('是否有过敏史');
  screen.getByText('无');
});

test("does not start a payment after the consultation's payment deadline", async () => {
  await openVisits();
  await screen.findByText('待支付');
  const expiredOrder = { status: '1', payOutTimeInt: 0, payAmount: '30', patientName: '林知夏' };
  await press('立即支付');
  mockResponse('geteasyvisitdetail', { errCode: '0', data: expiredOrder });
  await act(async () => hostEmit('nativeRefreshConsultList'));
  await screen.findByText('预约单已超时，请重新下单');
  screen.getByRole('button', { name: '预约单超时', disabled: true });
});

test.each([
  ['the payment screen', '立即支付'],
  ['the detail screen', '待支付'],
])(
  "uses the order list's price and deadline on %s if the order details have neither",
  async (_, buttonText) => {
    const order = { furthConsultOrderId: 'order-1', status: '1', patientName: '林知夏' };
    const list = [{ ...order, payAmount: '30.00', payOutTimeInt: 90 }];
    mockResponse('/getwaitvisit', { errCode: '0', data: { list } });
    mockResponse('geteasyvisitdetail', { errCode: '0', data: order });
    await openVisits();
    await screen.findByText('待支付');
    jest.useFakeTimers();
    const wait = () => act(async () => void (await jest.advanceTimersByTimeAsync(60_000)));
    await wait();
    await press(buttonText);
    await screen.findAllByText(/30\.00/);
    await screen.findByText(/^请(于|在 )(30|29)s ?内完成支付/);
    await wait();
    // When the time is over, the detail screen closes.
    if (buttonText === '待支付') return waitFor(() => expect(screen.queryByText('预约详情')).toBeNull());
    await screen.findByText('预约单已超时，请重新下单');
    await press('预约单超时');
    await wait();
    expect(hostCallArguments('weixinAppointment')).toEqual([]);
  },
);

test.each([
  ['no data', undefined],
  ['an empty record', {}],
])('keeps waiting for the confirmation of a payment when a response has %s', async (_, data) => {
  jest.useFakeTimers();
  const wait = (time: number) => act(async () => void (await jest.advanceTimersByTimeAsync(time)));
  await openVisits();
  await press('立即支付');
  await press('确定并支付');
  await press('没有回应');
  const [orderId] = hostCallArguments('weixinAppointment');
  mockResponse('geteasyvisitdetail', { errCode: '0', data });
  await wait(10_000);
  await screen.findAllByText('支付确认中');
  restoreResponses();
  await act(async () => void (await notifyPlatform('done', { event: `paid ${orderId}` })));
  await wait(60_000);
  await screen.findByText('正在进入诊室');
});

test('does not suggest a new booking if the deadline passes while a payment awaits its confirmation', async () => {
  await openVisits();
  await press('立即支付');
  await press('确定并支付');
  await press('没有回应');
  const overdueOrder = { status: '1', payOutTimeInt: 0, payAmount: '30', patientName: '超时' };
  mockResponse('geteasyvisitdetail', { errCode: '0', data: overdueOrder });
  await act(async () => hostEmit('alipayResult_ios', { result: '1' }));
  await screen.findByText(/^超时/);
  expect(screen.queryByText(/请重新下单/)).toBeNull();
  await fireEvent.press(screen.getAllByLabelText('返回').at(-1) as never);
  await press('支付确认中');
  await screen.findByText('超时');
  expect(screen.queryByText(/请重新下单/)).toBeNull();
});

test("offers to load a consultation again when the platform's response has no data", async () => {
  await openVisits();
  mockResponse('geteasyvisitdetail', { errCode: '0' });
  await press('待支付');
  await screen.findByText('服务器异常，请稍候重试');
  restoreResponses();
  await press('重新加载');
  await screen.findByText('30元');
});

test('limits the time to pay to the full payment period if neither list nor details have a deadline', async () => {
  const order = { furthConsultOrderId: 'order-1', status: '1', payAmount: '30', payOutTimeTotal: 90 };
  mockResponse('/getwaitvisit', { errCode: '0', data: { list: [order] } });
  mockResponse('geteasyvisitdetail', { errCode: '0', data: { ...order, payOutTimeTotal: undefined } });
  await openVisits();
  jest.useFakeTimers();
  await press('立即支付');
  await screen.findByText(/^请于1分钟内完成支付/);
  await act(async () => void (await jest.advanceTimersByTimeAsync(91_000)));
  await press('预约单超时');
  await act(async () => void (await jest.advanceTimersByTimeAsync(1000)));
  expect(hostCallArguments('weixinAppointment')).toEqual([]);
});

test('does not start a payment for a consultation that was cancelled elsewhere', async () => {
  await openVisits();
  await press('立即支付');
  await screen.findByText('确定并支付');
  mockResponse('geteasyvisitdetail', { errCode: '0', data: { status: '-500' } });
  await press('确定并支付');
  await screen.findByText('订单已取消，不能支付');
  await press('我知道了');
  await screen.findByText('已取消');
  expect(screen.queryByText('确定并支付')).toBeNull();
  expect(hostCallArguments('weixinAppointment')).toEqual([]);
});

test('shows refund instructions instead of opening the room when payment comes too late', async () => {
  await openVisits();
  await press('立即支付');
  await press('确定并支付');
  await press('支付成功，但订单已超时');
  await screen.findByText(/请联系医院收费处办理退款/);
  screen.getByText('预约单超时');
  expect([...hostCallArguments('rongSubsequent'), ...hostCallArguments('OpenRongCloudVC')]).toEqual([]);
});

test('shows the new time of a rescheduled consultation and passes it to the room', async () => {
  await openVisits();
  await press('已报到');
  await screen.findByText('预约详情');
  await screen.findByText('下午14:00-14:30');
  await elsewhere('moved');
  await act(async () => hostEmit('nativeRefreshConsultList'));
  await screen.findByText('下午14:30-15:00');
  await press('进入诊室');
  const [androidRoomData] = [...hostCallArguments('rongSubsequent').map(raw => JSON.parse(String(raw)))];
  const [iosRoomData] = hostCallArguments('OpenRongCloudVC').map(raw => Object(raw).chatModel);
  expect(androidRoomData ?? iosRoomData).toMatchObject({
    scheduleStr: expect.stringContaining('14:30-15:00'),
    scheduleEndTime: '',
  });
});

test('shows the new time of a rescheduled consultation on the payment screen', async () => {
  await openVisits();
  await press('立即支付');
  await screen.findByText('下午14:00-14:30');
  await elsewhere('moved');
  await act(async () => hostEmit('nativeRefreshConsultList'));
  await screen.findByText('下午14:30');
});

test("passes a rescheduled consultation's new slot to the room if the order details have no slot text", () => {
  const listedOrder = { scheduleStartTime: '2026-12-25 14:00:00', scheduleStr: '2026-12-25 下午14:00-14:30' };
  const slotTextFor = (scheduleStartTime: string, scheduleEndTime = '') =>
    chatModelOf(listedOrder, { scheduleStartTime, scheduleEndTime, received: {} } as ConsultDetail)
      .scheduleStr;
  expect(slotTextFor('2026-12-25 14:00')).toBe('2026-12-25 下午14:00-14:30');
  expect(slotTextFor('2026-12-25 16:30:00')).toBe('2026-12-25 下午16:30');
  expect(slotTextFor('2026-12-25 16:30:00', '2026-12-25 17:00:00')).toBe('2026-12-25 下午16:30-17:00');
});

test("labels only today's visits as today, and does not say that the doctor is about to call when the queue length is unknown", async () => {
  const list = [0, 1].map(dayOffset => ({
    furthConsultOrderId: `order-${dayOffset}`,
    status: '30',
    scheduleStartTime: `${dayText(dayFromToday(dayOffset))} 14:00:00`,
  }));
  mockResponse('/getfurthorderpatientlist', { errCode: '0', data: { list } });
  await openVisits();
  await press('网络诊室');
  await waitFor(() => expect(screen.getAllByText('请耐心等候，医生会主动发起视频')).toHaveLength(2));
  expect(screen.getAllByText(/\(今天\)/)).toHaveLength(1);
  expect(screen.queryByText('医生即将发起视频')).toBeNull();
});

test("updates the patient's place in the queue when the host says so, not on a timer", async () => {
  const mockQueue = (waitCount: number) => {
    const list = [{ furthConsultOrderId: 'order-1', status: '30', waitCount }];
    mockResponse('/getfurthorderpatientlist', { errCode: '0', data: { list } });
  };
  jest.useFakeTimers();
  mockQueue(3);
  await openVisits('网络诊室');
  await screen.findByText('3');
  mockQueue(2);
  await act(async () => void (await jest.advanceTimersByTimeAsync(60_000)));
  screen.getByText('3');
  await act(async () => hostEmit('nativeRefreshConsultList'));
  await screen.findByText('2');
});

test.each([
  ['网络诊室', '/getfurthorderpatientlist', '您还没有等候的就诊，赶快去预约吧'],
  ['我的就诊', '/getwaitvisit', '您当前没有待处理的就诊，赶快去预约吧'],
])('reloads the list when the %s tab is pressed again', async (tab, path, emptyText) => {
  await openVisits(tab);
  await screen.findAllByText('陈思远');
  mockResponse(path, { errCode: '0', data: { list: [] } });
  await press(tab);
  await screen.findByText(emptyText);
});

test('going back after "consult again" returns to the booking tab', async () => {
  await openVisits('历史就诊');
  await fireEvent.press((await screen.findAllByText('已完成'))[0] as never);
  await press('再次咨询');
  await screen.findByText('全部职称');
  await fireEvent.press(screen.getAllByLabelText('返回').at(-1) as never);
  await screen.findByText('互联网医院');
  screen.getByRole('tab', { selected: true, name: '预约复诊' });
});

test('removes the rating button once a consultation has been rated', async () => {
  await openVisits('历史就诊');
  const buttonCount = (await screen.findAllByText('去评价')).length;
  await fireEvent.press(screen.getAllByText('去评价')[0] as never);
  await press('提交评价');
  await waitFor(() => expect(screen.getAllByText('去评价')).toHaveLength(buttonCount - 1));
});

test('offers a rating with the time of the visit on the detail screen, even after the user has rated the doctor', async () => {
  mockResponse('geteasyvisitdetail', { errCode: '0', data: { status: '200', evaluateFlag: '1' } });
  await openVisits('历史就诊');
  await fireEvent.press((await screen.findAllByText('已完成'))[0] as never);
  await screen.findByText('再次咨询');
  await press('去评价');
  await screen.findByText('提交评价');
  const [androidData] = hostCallArguments('patient_vote').map(raw => JSON.parse(String(raw)));
  const [iosData] = hostCallArguments('OpenRongCloudVC').map(raw => Object(raw).chatModel);
  expect(androidData ?? iosData).toMatchObject({ scheduleStr: expect.stringMatching(/上午\d/) });
});
