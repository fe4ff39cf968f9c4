import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { AppState } from 'react-native';
import { elsewhere } from '../../playground/host/elsewhere';
import { hostEmit } from '../../playground/host/modules';
import { notifyPlatform } from '../../playground/host/notifyPlatform';
import {
  allowOneRequest,
  holdBack,
  hostCallArguments,
  lastRequestWith,
  mockPhotos,
  mockResponse,
  openService,
  press,
  restoreResponses,
  waitBriefly,
} from '../../playground/testing';
import { deviceOS } from '../trelliskit/device/platform';
import { host } from '../trelliskit/host';
import { calculateTotal, type HomeVisitForm } from './apply/order';
import { findNextServiceTime } from './apply/time';
import { parseNursingServiceInfo } from './service';

// Replaces a questionnaire's web page with a text element that shows the page's URL. Tapping the element completes the
// questionnaire.
jest.mock('../trelliskit/web/htmlView', () => {
  const { createElement } = jest.requireActual('react');
  const { Text } = jest.requireActual('react-native');
  const actualModule = jest.requireActual('../trelliskit/web/htmlView');
  return {
    ...actualModule,
    HtmlView: (props: { url?: string; onMessage?(message: unknown): void }) =>
      props.url
        ? createElement(
            Text,
            { onPress: () => props.onMessage?.({ type: 'nursFormData', data: { surveyResultId: 'S7' } }) },
            props.url,
          )
        : createElement(actualModule.HtmlView, props),
  };
});

afterEach(() => jest.useRealTimers());

async function openNursing(launchParams: Record<string, string> = {}) {
  await openService('NurseService', { app: 'PAVEK', ...launchParams });
  await press('同意以上内容');
}

async function openForm(launchParams?: Record<string, string>) {
  await openNursing(launchParams);
  await press('PICC导管维护');
  await press('立即预约');
}

const getIllnessInput = () => screen.getByLabelText('症状描述');

/** Fills in the address, time and symptoms, and gives `answer` to every yes-or-no question. */
async function fillInForm(answer: '是' | '否') {
  await fireEvent.press(await screen.findByLabelText(/^服务地址 请选择/));
  await press(/^东岭省云溪市城东区春和街道/);
  await fireEvent.press(await screen.findByLabelText(/^服务时间 时间范围8:00~18:00/));
  await screen.findByText('服务时间 8:00~18:00');
  await press('确定');
  for (const answerButton of screen.getAllByText(answer)) await fireEvent.press(answerButton);
  await fireEvent.changeText(getIllnessInput(), '敷料边缘卷起，穿刺点周围有点发红');
}

async function addPhotos(...contents: string[]) {
  mockPhotos(...contents);
  await fireEvent.press(screen.getByLabelText('添加图片'));
  await press('相册图片');
  await screen.findByLabelText(`图片${contents.length}`);
}

const goBack = async () => fireEvent.press(screen.getAllByLabelText('返回').at(-1) as never);

/** A hospital visit that was selected in the record picker. */
const hospitalVisit = { type: 'visiteRecord', appName: 'PAVEK', visitDic: { visitId: 'V1' } } as const;

test('submits an application with the values shown in the form, then pays for it', async () => {
  await openNursing();
  await press('PICC导管维护');
  await screen.findByText('¥238.50元/次');
  await press('立即预约');
  await press(/^林知夏/);
  await press('周桂芳');
  await press('提交申请');
  await screen.findByText('请选择服务地址');
  await fireEvent.press(screen.getByLabelText(/^服务地址 请选择/));
  await press(/^东岭省云溪市城东区石桥街道/);
  await screen.findByText('非常抱歉，该地址已超出服务范围');
  await press('确定');
  await goBack();
  await fillInForm('是');
  screen.getByLabelText(/^服务地址 .*云栖花园16号楼2单元501室$/);
  await fireEvent.press(screen.getAllByText('否').at(-1) as never);
  await act(async () => host.emit('接收病历', [hospitalVisit]));
  await fireEvent.press(screen.getByLabelText('拓展护理耗材包 请选择'));
  await press('弹力绷带');
  await fireEvent.press(screen.getByLabelText('增加弹力绷带'));
  await press('确定（合计：¥6.60）');
  await press('提交申请');
  await screen.findByText('请填写调查问卷');
  await press(/上门护理安全评估问卷/);
  await press(/questionnaire.p-1003/);
  await press('《护理服务知情同意书》');
  await screen.findByRole('header', { name: '护理服务知情同意书' });
  await goBack();
  await press('提交申请');
  await screen.findByText('请勾选护理服务知情同意书'); // going back doesn't count as consent
  await press('《护理服务知情同意书》');
  await press('我已阅读并同意《护理服务知情同意书》');
  await press('提交申请');
  await screen.findByText(/^请于(29|30)分钟内完成支付/);
  expect(lastRequestWith('serviceTime', 'signParams_aes')).toMatchObject({
    serviceId: 'service-0',
    patientName: '周桂芳',
    serviceTime: expect.stringMatching(/^\d{4}-\d\d-\d\d \d\d:\d[05]:00$/),
    addressId: expect.stringMatching(/^address-/),
    clearMind: '1',
    accompanied: '0',
    illnessDesc: '敷料边缘卷起，穿刺点周围有点发红',
    visits: [{ visitId: 'V1' }],
    attachIds: [],
    optionCunsums: [{ consumId: 'consumable-弹力绷带', num: 2 }],
    questionAttachDtos: [{ questionTitle: '上门护理安全评估问卷' }],
  });
  await screen.findByText('周桂芳 女 68岁');
  // The total excludes the nurse's travel fee, which isn't paid in the app.
  await screen.findByText('¥245.10');
  await press('立即支付');
  await press('已支付');
  expect(getRequestedAmounts()).toEqual(['245.10']);
  await press('查看预约详情');
  await screen.findByText('服务详情');
});

test("keeps what was entered when the member changes, except the previous member's records and questionnaires", async () => {
  await openForm();
  await screen.findByText(/^林知夏/);
  await press(/上门护理安全评估问卷/);
  await press(/questionnaire.p-1001/);
  await screen.findByText('（已填写）');
  await fireEvent.press(screen.getByLabelText('关联护理服务评估单 请选择'));
  await press('选择');
  await screen.findByText(/^住院号:/);
  await act(async () => host.emit('接收病历', [hospitalVisit]));
  await fillInForm('否');
  await addPhotos('one', 'two');
  await press('我已阅读并同意');
  await press(/^林知夏/);
  await press('周桂芳');
  await waitFor(() => expect(screen.queryByText('（已填写）')).toBeNull());
  await press(/上门护理安全评估问卷/);
  await press(/questionnaire.p-1003/);
  await press('提交申请');
  await screen.findByText(/^请于(29|30)分钟内完成支付/);
  const order = lastRequestWith('serviceTime', 'signParams_aes');
  expect(order).toMatchObject({
    pid: 'p-1003',
    patientName: '周桂芳',
    clearMind: '0',
    illnessDesc: '敷料边缘卷起，穿刺点周围有点发红',
    visits: [],
    attachIds: [expect.stringMatching(/picture/), expect.stringMatching(/picture/)],
    questionAttachDtos: [
      { attachUrl: expect.stringMatching(/\/p-1003\/.*&surveyResultId=S7&type=show$/), attachType: '1' },
    ],
  });
  expect(Object(order).assessId).toBeUndefined();
});

test("restores a member's questionnaires when that member is chosen again", async () => {
  await openForm();
  await screen.findByText(/^林知夏/);
  await press(/上门护理安全评估问卷/);
  await press(/questionnaire.p-1001/);
  await screen.findByText('（已填写）');
  await press(/^林知夏/);
  await press('周桂芳');
  await waitFor(() => expect(screen.queryByText('（已填写）')).toBeNull());
  await press(/^周桂芳/);
  await press('林知夏');
  await screen.findByText('（已填写）');
});

test('lets a submission wait while the questionnaires are loading', async () => {
  const releaseQuestionnaires = holdBack('platform-token');
  await openForm();
  await press('提交申请');
  await screen.findByText('调查问卷正在加载，请稍候再提交');
  await releaseQuestionnaires();
  await screen.findByText('居家环境问卷');
  await press('提交申请');
  await screen.findByText('请填写调查问卷');
});

test.each([
  ['refuses them', { errCode: '500', errMsg: '系统繁忙' }],
  ['does not respond', undefined],
])(
  'accepts an application without questionnaires if the platform %s, but offers to load them again',
  async (_, response) => {
    mockResponse('platform-token', response);
    await openForm();
    await screen.findByText('加载失败，点击重试');
    await fillInForm('是');
    await press('我已阅读并同意');
    mockResponse('savenursingorder', { errCode: '500', errMsg: '已收到申请' });
    await press('提交申请');
    await screen.findByText('已收到申请');
    restoreResponses();
    await press('加载失败，点击重试');
    await screen.findByText('居家环境问卷');
  },
);

test('shows the questionnaires if the platform returns them although the token request got no response', async () => {
  const originalFetch = globalThis.fetch;
  globalThis.fetch = async (url, request) => {
    if (String(url).includes('/token?')) throw new TypeError('Network request failed');
    return originalFetch(url, request);
  };
  await openForm();
  await screen.findByText('居家环境问卷');
  expect(screen.queryByText('加载失败，点击重试')).toBeNull();
});

test("applies the chosen consumables on the header's back arrow, but not on Android's back button", async () => {
  await openForm();
  const openConsumables = async () => fireEvent.press(await screen.findByLabelText(/^拓展护理耗材包/));
  await openConsumables();
  await press('弹力绷带');
  if (deviceOS === 'android') {
    await act(async () => hostEmit('hardwareBackPress'));
    await screen.findByLabelText('拓展护理耗材包 请选择');
    await openConsumables();
    await press('弹力绷带');
  }
  await goBack();
  await screen.findByLabelText('拓展护理耗材包 ¥3.30');
});

test.each([
  [
    'without a network',
    '网络异常，请稍候重试',
    () => Promise.reject(new TypeError('Network request failed')),
  ],
  [
    'while the platform is under maintenance',
    '系统维护中',
    async () => Response.json({ errCode: '500', errMsg: '系统维护中' }),
  ],
])('shows one error message and one retry button %s', async (_, message, mockFetch) => {
  globalThis.fetch = mockFetch;
  await openService('NurseService', { app: 'PAVEK' });
  await screen.findByText(message);
  expect(screen.getAllByText('重新加载')).toHaveLength(1);
  restoreResponses();
  await press('重新加载');
  await press('同意以上内容');
  await screen.findByText('热门服务');
});

test('offers to check the order list when a submission gets no response, and keeps the form until the user discards it', async () => {
  await openForm({ scenario: 'lost' });
  await screen.findByText(/^林知夏/);
  await press(/上门护理安全评估问卷/);
  await press(/questionnaire.p-1001/);
  await fillInForm('是');
  await press('我已阅读并同意');
  await press('提交申请');
  await press('去查看');
  await screen.findByRole('header', { name: '服务记录' });
  await screen.findByText('林知夏 女 34岁');
  await goBack();
  expect(getIllnessInput().props.value).toBe('敷料边缘卷起，穿刺点周围有点发红');
  await goBack();
  await screen.findByText('已填写的内容可能已经提交成功。如果没有成功，离开后需要重新填写，确定离开吗？');
  await press('确定');
  await waitFor(() => expect(screen.queryByLabelText('症状描述')).toBeNull());
});

test('does not accept an empty consent letter that loads after the user has left the page', async () => {
  await openForm();
  mockResponse('selecttemplate', { errCode: '0', data: { informedTemplateId: 'empty', content: '' } });
  const releaseConsentLetter = holdBack('selecttemplate');
  await press('《护理服务知情同意书》');
  await screen.findByRole('header', { name: '护理服务知情同意书' });
  await goBack();
  await releaseConsentLetter();
  expect(hostCallArguments('popView')).toEqual([]);
  expect(screen.getByRole('checkbox').props.accessibilityState).toMatchObject({ checked: false });
});

test.each([
  ['2026-12-25T10:58:30', '', '2026-12-26 11:00'],
  ['2026-12-25T17:57', '', '2026-12-26 18:00'],
  ['2026-12-25T18:01', '', '2026-12-27 08:00'],
  ['2026-12-25T05:00', '', '2026-12-26 08:00'],
  ['2026-12-25T08:00', '2026-12-28 18:00', '2026-12-28 18:00'],
  ['2026-12-25T08:00', '2026-12-28 18:05', '2026-12-29 08:00'],
  ['2026-12-25T08:00', '2026-12-28 07:55', '2026-12-28 08:00'],
  ['2026-12-25T08:00', '2026-12-25 17:00', '2026-12-26 08:00'],
])('at %s, adjusts the requested time "%s" to %s', (currentTime, requestedTime, expectedTime) => {
  jest.useFakeTimers({ now: new Date(`${currentTime}+08:00`) });
  expect(findNextServiceTime(requestedTime)).toBe(expectedTime);
});

test('submits a visit time that is less than 24 hours away by then, but not one that has passed', async () => {
  await openForm();
  await fillInForm('是');
  const currentTime = Date.now;
  const clock = jest.spyOn(Date, 'now');
  const submitAfter = async (hours: number) => {
    clock.mockImplementation(() => currentTime() + hours * 60 * 60_000);
    await press('提交申请');
    await screen.findByText('请填写调查问卷');
  };
  await submitAfter(12);
  expect(screen.queryByText('您选的时间不在服务区间内')).toBeNull();
  await submitAfter(60);
  await screen.findByText('您选的时间不在服务区间内');
  clock.mockRestore();
});

test('cancels an order with the cancelType for its status, then shows that the user cancelled it', async () => {
  await openNursing();
  await press('服务记录');
  await press('已出发');
  await press('取消预约');
  await press('确定');
  await screen.findByText('用户手动取消');
  expect(lastRequestWith('cancelType')).toMatchObject({ cancelType: 4 });
});

test("opens an order's attachments, and shows an error for a questionnaire without a URL", async () => {
  await openNursing();
  await press('服务记录');
  await press('已出发');
  await press('居家环境问卷');
  await screen.findByText('暂未获取到问卷，请稍候重试');
  await goBack();
  await press(/^消化内科/);
  await screen.findByText('西药处方');
  expect(lastRequestWith('furthConsultOrderId')).toMatchObject({ furthConsultOrderId: 'order-old-0' });
});

test('blocks payment after a cancellation gets no response, until the order has been reloaded', async () => {
  await openNursing({ scenario: 'lost' });
  await press('服务记录');
  await press('待支付');
  await screen.findByText('服务详情');
  await press('取消预约');
  await screen.findByText('是否取消预约？');
  allowOneRequest('querynusringorderdetail');
  await press('确定');
  await screen.findByText('没有收到结果，可能已经生效，请先核对');
  await screen.findByText('重新加载');
  await press('立即支付');
  expect(screen.queryByText('在线支付')).toBeNull();
  restoreResponses();
  await press('重新加载');
  await screen.findByText('用户手动取消');
  expect(screen.queryByText('立即支付')).toBeNull();
});

const advanceTime = (milliseconds: number) =>
  act(async () => void (await jest.advanceTimersByTimeAsync(milliseconds)));

/** Opens the payment page of the first unpaid order. */
async function openPayment() {
  await press('待支付');
  await press('立即支付');
  await screen.findByText('请选择支付方式');
}

/**
 * Starts a payment for which the host never reports a result. Returns a function that marks the order as paid on the
 * platform.
 */
async function payWithoutResult() {
  jest.useFakeTimers();
  await openNursing();
  await press('服务记录');
  await openPayment();
  await press('立即支付');
  await press('没有回应');
  const { orderId } = JSON.parse(String(hostCallArguments('weixinNurService')[0]));
  return () => act(async () => void (await notifyPlatform('done', { event: `paid ${orderId}` })));
}

test('leaves the payment page when the platform confirms a payment that the host never reported', async () => {
  const markOrderPaid = await payWithoutResult();
  await markOrderPaid();
  await advanceTime(10000);
  await screen.findByText('您已成功申请上门服务！');
});

test.each([
  ['no data', undefined],
  ['an empty record', {}],
])('keeps waiting for the confirmation of a payment when a response has %s', async (_, data) => {
  const markOrderPaid = await payWithoutResult();
  mockResponse('querynusringorderdetail', { errCode: '0', data });
  await advanceTime(10000);
  await screen.findByText('支付确认中');
  restoreResponses();
  await markOrderPaid();
  await advanceTime(60000);
  await screen.findByText('您已成功申请上门服务！');
});

test("offers no second payment while a payment without a result awaits the platform's confirmation", async () => {
  const markOrderPaid = await payWithoutResult();
  await advanceTime(5000);
  await goBack();
  await screen.findByRole('header', { name: '服务详情' });
  await screen.findByText('支付确认中');
  expect(screen.queryByText('立即支付')).toBeNull();
  await goBack();
  await screen.findByText(/^款项正在确认/);
  expect(screen.getAllByText('去支付')).toHaveLength(2);
  await markOrderPaid();
  await advanceTime(60000);
  await screen.findByText('待评估');
  expect(screen.queryByText('支付确认中')).toBeNull();
});

test('leaves the payment page without a prompt when the payment may have succeeded', async () => {
  await payWithoutResult();
  await goBack();
  await screen.findByRole('header', { name: '服务详情' });
});

test('offers no second payment after paying for an order opened from a push notification', async () => {
  const userId = 'pushed';
  await openNursing({ userId });
  await press('服务记录');
  await press('待支付');
  await screen.findByText('服务详情');
  const { orderId } = Object(lastRequestWith('orderId'));
  await openService('NurseService', { app: 'PAVEK', userId, isPush: '1', orderId });
  await press('立即支付');
  await screen.findByText('请选择支付方式');
  await press('立即支付');
  await press('已支付');
  await press('查看预约详情');
  await screen.findAllByText('待评估');
  expect(screen.queryByText('立即支付')).toBeNull();
});

test('does not pay for an order after its deadline', async () => {
  await openNursing();
  await press('服务记录');
  await press('伤口护理-伤口换药');
  await press('立即支付');
  await screen.findByText('预约单已超时，请重新下单');
  await press('预约单超时');
  await waitBriefly();
  expect(hostCallArguments('weixinNurService')).toEqual([]);
});

test("shows the patient and attachments in an order's details, and marks unanswered questions as not filled in", async () => {
  const visit = {
    visitType: '3',
    deptName: '急诊科',
    diagnosis: '["急性胃肠炎"]',
    visitTime: '2026-12-24 22:10:00',
  };
  const data = { status: '40', patientName: '林小月', sex: '女', age: 0, clearMind: '1', records: [visit] };
  await openNursing();
  await press('服务记录');
  mockResponse('querynusringorderdetail', { errCode: '0', data });
  await press('待支付');
  await screen.findByText('林小月 女 不满1岁');
  await screen.findByText('门诊-急诊科 急性胃肠炎 2026-12-24 22:10');
  expect(['是', '未填写', '否'].map(answer => screen.queryAllByText(answer).length)).toEqual([1, 1, 0]);
});

test('does not pay for an order that was cancelled elsewhere', async () => {
  await openNursing();
  await press('服务记录');
  await openPayment();
  mockResponse('querynusringorderdetail', { errCode: '0', data: { status: '-500' } });
  await press('立即支付');
  await press('我知道了');
  await screen.findByText('已取消');
  await goBack();
  await screen.findByRole('header', { name: '服务详情' });
  expect(hostCallArguments('weixinNurService')).toEqual([]);
});

test.each([
  [undefined, /^费用暂时无法确认/, []],
  ['1,280.00', '¥1280.00', [{ payAmount: '1,280.00' }]],
])(
  'pays a surcharge only if its cost is known (cost: %s)',
  async (totleFree, expectedText, expectedPayments) => {
    const order = { orderId: 'order-1', status: '70', cost: { paymentPayWay: '1', totleFree } };
    mockResponse('getnurseorderlist', { errCode: '0', data: { list: [order] } });
    mockResponse('querynusringorderdetail', { errCode: '0', data: order });
    await openNursing();
    await press('服务记录');
    await press('去支付');
    await screen.findByText(expectedText);
    await press('立即支付');
    expect(hostCallArguments('weixinNurService').map(request => JSON.parse(String(request)))).toMatchObject(
      expectedPayments,
    );
  },
);

const getRequestedAmounts = () =>
  hostCallArguments('weixinNurService').map(request => JSON.parse(String(request)).payAmount);
const mockOrderList = (...list: object[]) =>
  mockResponse('getnurseorderlist', { errCode: '0', data: { list } });
const createCostFields = (totleFree: string) => ({ cost: { totleFree, paymentPayWay: '1' } });

/** Makes the platform return the details of "order-1" without a cost. */
function mockDetailWithoutCost(status: string) {
  const order = { orderId: 'order-1', status };
  mockResponse('querynusringorderdetail', { errCode: '0', data: order });
  return order;
}
const openPushedOrder = () => openService('NurseService', { app: 'PAVEK', isPush: '1', orderId: 'order-1' });

test("reloads the cost from the order list before paying when the order's details have no cost", async () => {
  await openNursing();
  await press('服务记录');
  await openPayment();
  await elsewhere('costs', 45);
  await press('立即支付');
  await screen.findByText('应付金额为¥45.00，请确认后再支付');
  expect(getRequestedAmounts()).toEqual([]);
  await press('我知道了');
  await screen.findByText('¥45.00');
  await press('立即支付');
  await screen.findByText('已支付');
  expect(getRequestedAmounts()).toEqual(['45']);
});

test.each([
  ['cost', {}],
  ['payment method', { cost: { totleFree: '86' } }],
])(
  "finds a surcharge's %s on the list's second page, and does not pay it twice after the list fails to load",
  async (_, detailFields) => {
    jest.useFakeTimers();
    const order = mockDetailWithoutCost('70');
    mockResponse('querynusringorderdetail', { errCode: '0', data: { ...order, ...detailFields } });
    const respondWithOrderPage = () => ({
      errCode: '0',
      data:
        Object(lastRequestWith('pageNo')).pageNo === 1
          ? {
              list: [{ ...order, orderId: 'order-2', ...createCostFields('12') }],
              hasNextPage: true,
              nextPage: 2,
            }
          : { list: [{ ...order, ...createCostFields('86') }], hasNextPage: false },
    });
    mockResponse('getnurseorderlist', respondWithOrderPage);
    await openPushedOrder();
    await press('立即支付');
    await screen.findByText('请选择支付方式');
    await press('立即支付');
    await press('没有回应');
    mockResponse('getnurseorderlist');
    await advanceTime(10000);
    await advanceTime(10000);
    mockResponse('getnurseorderlist', respondWithOrderPage);
    await advanceTime(30000);
    screen.getByText('¥86.00');
    screen.getByText('支付确认中');
    expect(screen.queryByText('立即支付')).toBeNull();
    expect(getRequestedAmounts()).toEqual(['86']);
  },
);

test('pays a surcharge only once if the order list with its payment method fails to load', async () => {
  jest.useFakeTimers();
  const order = mockDetailWithoutCost('70');
  mockResponse('querynusringorderdetail', { errCode: '0', data: { ...order, cost: { totleFree: '86' } } });
  mockOrderList({ ...order, ...createCostFields('86') });
  await openNursing();
  await press('服务记录');
  await screen.findByText('去支付');
  mockResponse('getnurseorderlist');
  await press('去支付');
  await screen.findByText('请选择支付方式');
  await press('立即支付');
  await press('没有回应');
  await advanceTime(30000);
  await screen.findByText('支付确认中');
  expect(screen.queryByText('立即支付')).toBeNull();
  expect(getRequestedAmounts()).toEqual(['86']);
});

test('does not offer to pay a surcharge again when a slow order list from before the surcharge arrives', async () => {
  await openNursing();
  const listenerSpy = jest.spyOn(AppState, 'addEventListener');
  listenerSpy.mockClear();
  await press('服务记录');
  await press('已出发');
  await screen.findByText('服务详情');
  await goBack();
  const originalFetch = globalThis.fetch;
  let deliverList = () => {};
  globalThis.fetch = async (url, request) => {
    const response = await originalFetch(url, request);
    if (String(url).endsWith('getnurseorderlist'))
      await new Promise<void>(deliver => {
        deliverList = deliver;
      });
    return response;
  };
  await act(async () => {
    for (const [, listener] of listenerSpy.mock.calls) listener('active'); // reloads the list
  });
  await elsewhere('owes', 80);
  await press('已出发');
  await press('立即支付');
  await screen.findByText('请选择支付方式');
  jest.useFakeTimers();
  await press('立即支付');
  await press('没有回应');
  await advanceTime(6000);
  deliverList();
  await advanceTime(1000);
  screen.getByText('支付确认中');
  expect(screen.queryByText('立即支付')).toBeNull();
});

test("does not offer the visit's price from an outdated list row as the surcharge", async () => {
  mockOrderList({ ...mockDetailWithoutCost('70'), status: '1', ...createCostFields('238.5') });
  await openPushedOrder();
  await screen.findByText('补交项目总费用');
  expect(screen.queryByText(/238\.5|立即支付/)).toBeNull();
});

/**
 * Fills in and submits the booking form. If `responseFields` is given, the mocked response contains the order ID
 * "order-1" and these fields.
 */
async function submitForm(responseFields?: object) {
  await screen.findByText(/^林知夏/);
  await press(/上门护理安全评估问卷/);
  await press(/questionnaire.p-1001/);
  await fillInForm('是');
  await press('我已阅读并同意');
  if (responseFields)
    mockResponse('savenursingorder', { errCode: '0', data: { orderId: 'order-1', ...responseFields } });
  await press('提交申请');
}

test.each([{ totalFree: '0' }, { paymentPayWay: '2' }])(
  "skips payment when the submission's response has %j",
  async responseFields => {
    await openForm();
    await submitForm(responseFields);
    await screen.findByText('您已成功申请上门服务！');
  },
);

test("submits the chosen service's ID if the service's details lack it", async () => {
  mockResponse('queryservicedetail', { errCode: '0', data: { price: '120', visitPrice: '50' } });
  await openForm();
  await submitForm({ paymentPayWay: '2' });
  await screen.findByText('您已成功申请上门服务！');
  expect(lastRequestWith('serviceTime', 'signParams_aes')).toMatchObject({ serviceId: 'service-0' });
});

async function openZeroPriceForm() {
  const data = { serviceId: 'service-0', serviceName: 'PICC导管维护', price: '0', visitPrice: '0' };
  mockResponse('queryservicedetail', { errCode: '0', data });
  await openForm();
}

test("skips payment when the form's total is zero and the platform returns no total", async () => {
  await openZeroPriceForm();
  await submitForm({});
  await screen.findByText('您已成功申请上门服务！');
});

test("pays the total returned on submission when the form's total is zero and neither details nor list have a cost", async () => {
  mockOrderList(mockDetailWithoutCost('1'));
  await openZeroPriceForm();
  await submitForm({ totalFree: '30' });
  await screen.findByText('¥30.00');
  await press('立即支付');
  await screen.findByText('已支付');
  expect(getRequestedAmounts()).toEqual(['30.00']);
});

test("pays the form's total when submission, details and list have no cost", async () => {
  mockOrderList(mockDetailWithoutCost('1'));
  await openForm();
  await submitForm({ payTimeOutSecond: 1800 });
  await screen.findByText('¥238.50');
  await press('立即支付');
  await screen.findByText('已支付');
  expect(getRequestedAmounts()).toEqual(['238.50']);
});

test('opens the order list for payment when the new order has no ID', async () => {
  await openForm();
  await submitForm({ orderId: null });
  await screen.findByRole('header', { name: '服务记录' });
  await screen.findAllByText('去支付');
});

test.each([
  ['该时间段护士已约满', '该时间段护士已约满'],
  ['OK', '没有收到订单信息，请核对是否已经提交'],
])('keeps the form if the response to a submission has only the message "%s"', async (errMsg, text) => {
  await openForm();
  mockResponse('savenursingorder', { errCode: '0', errMsg });
  await submitForm();
  await screen.findByText(text);
  await screen.findByRole('header', { name: '服务记录' });
  await goBack();
  expect(getIllnessInput().props.value).toBe('敷料边缘卷起，穿刺点周围有点发红');
});

test("pays an order whose details lack the order's ID", async () => {
  mockResponse('querynusringorderdetail', {
    errCode: '0',
    data: { status: '70', ...createCostFields('86') },
  });
  await openPushedOrder();
  await press('立即支付');
  await screen.findByText('请选择支付方式');
  await press('立即支付');
  await screen.findByText('已支付');
  expect(hostCallArguments('weixinNurService').map(request => JSON.parse(String(request)))).toMatchObject([
    { orderId: 'order-1', payAmount: '86' },
  ]);
});

test("stops using the submission's total once the order list has returned a cost, even if the list later fails to load", async () => {
  mockOrderList({ ...mockDetailWithoutCost('1'), ...createCostFields('45') });
  await openForm();
  await submitForm({ totalFree: '30' });
  await screen.findByText('¥45.00');
  mockResponse('getnurseorderlist');
  await press('立即支付');
  await screen.findByText('费用暂时无法确认，不能在线支付');
  expect(getRequestedAmounts()).toEqual([]);
});

test("uses the submission's deadline if neither details nor list have one", async () => {
  mockOrderList({ ...mockDetailWithoutCost('1'), ...createCostFields('30') });
  await openForm();
  await submitForm({ payTimeOutSecond: 1200 });
  await screen.findByText(/^请于(19|20)分钟内完成支付/);
});

test("does not pay after the order list's deadline if the order's details have none", async () => {
  mockOrderList({
    ...mockDetailWithoutCost('1'),
    ...createCostFields('30'),
    payTimeOut: '2026-01-01 08:00:00',
  });
  await openPushedOrder();
  await press('立即支付');
  await screen.findByText('预约单已超时，请重新下单');
  await press('预约单超时');
  await waitBriefly();
  expect(getRequestedAmounts()).toEqual([]);
});

test('searches the order list for a missing deadline only once while the payment page is open', async () => {
  const order = { orderId: 'order-1', status: '1', ...createCostFields('30') };
  mockResponse('querynusringorderdetail', { errCode: '0', data: order });
  const respondWithOrderPage = jest.fn(() => ({
    errCode: '0',
    data: { list: [{ ...order, orderId: 'order-2' }], hasNextPage: true, nextPage: 2 },
  }));
  await openPushedOrder();
  await screen.findByText('服务详情');
  mockResponse('getnurseorderlist', respondWithOrderPage);
  await press('立即支付');
  await screen.findByText('¥30.00');
  const requestCount = respondWithOrderPage.mock.calls.length;
  expect(requestCount).toBeGreaterThan(0);
  await press('立即支付');
  await press('没有回应');
  expect(getRequestedAmounts()).toEqual(['30']);
  expect(respondWithOrderPage).toHaveBeenCalledTimes(requestCount);
});

test('asks the user to choose only the optional consumables, not the fees that are fixed', async () => {
  await openNursing();
  await press('健康指导');
  await press('立即预约');
  await screen.findByLabelText('基础护理耗材包 ¥0.00');
  mockResponse('queryconsumbyservice', { errCode: '0', data: [{ consumId: '1', counsumName: '弹力绷带' }] });
  await fireEvent.press(screen.getByLabelText('拓展护理耗材包 请选择'));
  await press('弹力绷带');
  await press('确定');
  await screen.findByLabelText('拓展护理耗材包 --'); // chosen, but without a known price
});

test('neither preselects nor accepts a member without a card', async () => {
  const accountHolder = {
    pid: 'p-1001',
    name: '林知夏',
    sex: '2',
    age: '34',
    relationship: '本人',
    bindCardFlag: '0',
  };
  mockResponse('/querypatientlist', { errCode: '0', data: [accountHolder] });
  await openForm();
  await screen.findByText('居家环境问卷');
  await waitBriefly();
  await fireEvent.press(screen.getByLabelText('服务用户 请选择'));
  await press('林知夏');
  await screen.findByText(/补充就诊卡信息/);
  await press('确定');
  await goBack();
  await screen.findByLabelText('服务用户 请选择');
});

test("treats the total as unknown, not free, when the basic package's price isn't a number", () => {
  const calculateTotalWith = (baseConsumPrice: string) =>
    calculateTotal(
      parseNursingServiceInfo({ price: 0, visitPrice: 0, baseConsumPrice }),
      {} as HomeVisitForm,
    );
  expect([calculateTotalWith('36'), calculateTotalWith(''), calculateTotalWith('面议')]).toEqual([
    36,
    0,
    NaN,
  ]);
});

test('offers no in-app payment for a surcharge that is payable at the hospital', async () => {
  const order = { orderId: 'order-1', status: '70', cost: { totleFree: '86', paymentPayWay: '2' } };
  mockResponse('getnurseorderlist', { errCode: '0', data: { list: [order] } });
  await openNursing();
  await press('服务记录');
  await screen.findByText('¥86');
  expect(screen.queryByText('去支付')).toBeNull();
});

test('pays a surcharge from the order list', async () => {
  await openNursing();
  await press('服务记录');
  await screen.findByText('¥86');
  await fireEvent.press(screen.getAllByText('去支付')[2] as never);
  await press('立即支付');
  await press('已支付');
  const [request] = hostCallArguments('weixinNurService');
  expect(JSON.parse(String(request))).toMatchObject({ costType: '2', payAmount: '86', serviceCode: '10185' });
  await waitFor(() => {
    expect(screen.getAllByText('去支付')).toHaveLength(2);
    expect(screen.queryByText('¥86')).toBeNull();
  });
});

test.each([
  ['with a response', ''],
  ['without a response', 'lost'],
])('rejects an empty rating and submits a complete one (%s)', async (_, scenario) => {
  await openNursing({ scenario });
  await press('服务记录');
  await press('去评价');
  await press('提交');
  expect(await screen.findAllByText('评价不能为空')).toHaveLength(2);
  await fireEvent.press(screen.getByLabelText('3星'));
  await press('水平高');
  await press('态度好');
  await fireEvent.changeText(screen.getByLabelText('评价内容'), '很好');
  await press('提交');
  await screen.findByText('评价成功');
  await waitFor(() => expect(screen.queryByText('去评价')).toBeNull());
  expect(lastRequestWith('contentAttach')).toMatchObject({
    content: '态度好，水平高，很好',
    contentAttach: '态度好，水平高',
    score: 3,
  });
});

test("shows each member's assessments on that member's tab", async () => {
  await openService('Mine_NurseEvaluate', { app: 'PAVEK' });
  await screen.findAllByText('住院号:');
  expect(lastRequestWith('idNo')).toMatchObject({ patientName: '林知夏' });
  await press('周桂芳');
  await waitFor(() => expect(lastRequestWith('idNo')).toMatchObject({ patientName: '周桂芳' }));
});

test("opens an assessment's pictures in the app's own viewer", async () => {
  await openService('Mine_NurseEvaluate', { app: 'PAVEK' });
  await fireEvent.press((await screen.findAllByLabelText('图片1'))[0] as never);
  await screen.findByRole('header', { name: '图片预览' });
});

test('shows an empty assessment list to an account without members', async () => {
  mockResponse('/querypatientlist', { errCode: '62', errMsg: '未查询到成员' });
  await openService('Mine_NurseEvaluate', { app: 'PAVEK' });
  await screen.findByText('暂无护理服务记录');
  expect(screen.queryByText('重新加载')).toBeNull();
});

test('requests no assessments for a member without an identity number', async () => {
  mockResponse('/querypatientlist', {
    errCode: '0',
    data: [{ pid: 'p-new', name: '林小月', patientSn: '' }],
  });
  await openService('Mine_NurseEvaluate', { app: 'PAVEK' });
  await screen.findByText('暂无护理服务记录');
  expect(lastRequestWith('idNo')).toBeUndefined();
});

test.each(['PAVEK', 'TEPOM'])(
  'closes the service and records no consent when the user declines the notice (%s)',
  async app => {
    await openService('NurseService', { app });
    await press('我要离开');
    await waitFor(() => expect(hostCallArguments('popView')).toHaveLength(1));
    expect(lastRequestWith('templateId')).toBeUndefined();
  },
);

test('lets the host open the record picker directly', async () => {
  await openService('NurseService', {
    app: 'RILOM',
    serviceCode: '10070',
    pid: 'p-1001',
    sourceModule: '1',
    targetPageParams: JSON.stringify({ targetPage: 'RootRecord' }),
  });
  await screen.findByText('全部院区');
  await press('确定');
  await screen.findByText('请选择一个或多个就诊记录');
  // Check that no consent notice was requested. The main nursing screen needs that notice, but the record picker
  // doesn't.
  expect(lastRequestWith('templateCode')).toBeUndefined();
  expect(hostCallArguments('buryPointWithInfo')).toMatchObject([
    { current_page: 'RN_10049_NurseMainRoot' },
    { current_page: 'RN_10049_RootRecord' },
  ]);
});

test.each(['NurseMainRoot', 'NoSuchPage'])(
  'starts on the first screen and prompts for consent once when the target page is %s',
  async targetPage => {
    await openNursing({ targetPageParams: JSON.stringify({ targetPage }) });
    await screen.findByText('热门服务');
    expect(screen.queryByText('同意以上内容')).toBeNull();
  },
);

test.each<Record<string, string>>([
  { orderId: 'N7' },
  { targetPageParams: JSON.stringify({ targetPage: 'ServiceDetailPage', orderId: 'N7' }) },
  { lookReportAndVisitParmas: JSON.stringify({ orderId: 'N7' }) },
])(
  "opens a push notification's order from any launch parameter that can carry its ID: %j",
  async launchParams => {
    await openService('NurseService', { app: 'PAVEK', isPush: '1', ...launchParams });
    await waitFor(() => expect(lastRequestWith('orderId')).toMatchObject({ orderId: 'N7' }));
    await fireEvent.press(await screen.findByLabelText('返回'));
    expect(hostCallArguments('popView')).toEqual(['popView_push']);
  },
);

test.each(['TEPOM', 'RILOM_DOCTOR', 'MEKAL_DOCTOR', 'NOPIM_Doctor'])(
  "lists a patient's visits for staff without a consent prompt, and ignores taps on them (%s)",
  async app => {
    const targetPageParams = JSON.stringify({ targetPage: 'RootRecord' });
    await openService('NurseService', { app, pid: 'p-1001', targetPageParams });
    await fireEvent.press((await screen.findAllByText('上消化道出血'))[0] as never);
    await waitBriefly();
    expect(screen.queryByText('就诊详情')).toBeNull();
    expect(lastRequestWith('templateCode')).toBeUndefined();
  },
);
