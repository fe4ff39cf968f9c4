import { fireEvent, screen, waitFor } from '@testing-library/react-native';
import { asked, askedOfHost, givePhotos, openService, press } from '../../playground/testing';
import { isServiceTime } from './apply/time';

// Which hours a picker offers depends on the hour.
jest.mock('./apply/time', () => ({
  ...jest.requireActual('./apply/time'),
  pickServiceTime: async () => '2026-12-28 10:30',
}));

// A questionnaire's page, shown as its address: a tap finishes it.
jest.mock('../trelliskit/web/htmlView', () => {
  const { createElement } = jest.requireActual('react');
  const { Text } = jest.requireActual('react-native');
  return {
    ...jest.requireActual('../trelliskit/web/htmlView'),
    HtmlView: ({ url, hear }: { url?: string; hear?(message: unknown): void }) =>
      createElement(
        Text,
        { onPress: () => hear?.({ type: 'nursFormData', data: { surveyResultId: 'S7' } }) },
        url,
      ),
  };
});

beforeEach(() => {
  jest.spyOn(console, 'warn').mockReturnValue(); // about the functions among the screens' parameters
});

async function openNursing(fields: Record<string, string> = {}) {
  await openService('NurseService', { app: 'PAVEK', ...fields });
  await press('同意以上内容');
}

test('an application goes out as it stands on the form, and is paid', async () => {
  await openNursing();
  await press('PICC导管维护');
  await screen.findByText('¥238.50元/次');
  await press('立即预约');
  await press(/^林知夏/);
  await press('周桂芳');
  await press('提交申请');
  await screen.findByText('请选择服务地址');
  await fireEvent.press(screen.getByLabelText('服务地址 请选择'));
  await press(/^东岭省云溪市城东区石桥街道/);
  await screen.findByText('非常抱歉，该地址已超出服务范围');
  await press('确定');
  await press(/^东岭省云溪市城东区春和街道/);
  await fireEvent.press(await screen.findByLabelText('服务时间 时间范围8:00~18:00'));
  for (const answer of screen.getAllByText('是')) await fireEvent.press(answer);
  await fireEvent.changeText(screen.getByLabelText('症状描述'), '敷料边缘卷起，穿刺点周围有点发红');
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
  await fireEvent.press(screen.getAllByLabelText('返回').at(-1) as never);
  await press('提交申请');
  await screen.findByText('请勾选护理服务知情同意书'); // the arrow back doesn't agree
  await press('《护理服务知情同意书》');
  await press('我已阅读并同意');
  await press('提交申请');
  await screen.findByText('请于30分钟内完成支付，超时自动失效');
  expect(asked('serviceTime', 'signParams_aes')).toMatchObject({
    serviceId: 'service-0',
    patientName: '周桂芳',
    serviceTime: '2026-12-28 10:30:00',
    clearMind: '1',
    accompanied: '1',
    attachIds: [],
    optionCunsums: [{ consumId: 'consumable-弹力绷带', num: 2 }],
    questionAttachDtos: [{ questionTitle: '上门护理安全评估问卷' }],
  });
  // The nurse's way isn't paid for in the app.
  await screen.findByText('¥245.10');
  await press('立即支付');
  await press('已支付');
  await press('查看预约详情');
  await screen.findByText('服务详情');
});

test("an application carries the photos and the patient's own questionnaire, and nothing of another member", async () => {
  await openNursing();
  await press('PICC导管维护');
  await press('立即预约');
  await screen.findByText(/^林知夏/);
  await press(/上门护理安全评估问卷/);
  await press(/questionnaire.p-1001/);
  await screen.findByText('（已填写）');
  await fireEvent.press(screen.getByLabelText('关联护理服务评估单 请选择'));
  await press('选择');
  await screen.findByText(/^住院号:/);
  await press(/^林知夏/);
  await press('周桂芳');
  await waitFor(() => expect(screen.queryByText('（已填写）')).toBeNull());
  await press(/上门护理安全评估问卷/);
  await press(/questionnaire.p-1003/);
  await fireEvent.press(await screen.findByLabelText('服务地址 请选择'));
  await press(/^东岭省云溪市城东区春和街道/);
  await fireEvent.press(await screen.findByLabelText('服务时间 时间范围8:00~18:00'));
  for (const answer of screen.getAllByText('否')) await fireEvent.press(answer);
  await fireEvent.changeText(screen.getByLabelText('症状描述'), '敷料边缘卷起，穿刺点周围有点发红');
  givePhotos('one', 'two');
  await fireEvent.press(screen.getByLabelText('添加图片'));
  await press('相册图片');
  await screen.findByLabelText('图片2');
  await press('我已阅读并同意');
  await press('提交申请');
  await screen.findByText('请于30分钟内完成支付，超时自动失效');
  const order = asked('serviceTime', 'signParams_aes');
  expect(order).toMatchObject({
    pid: 'p-1003',
    patientName: '周桂芳',
    clearMind: '0',
    attachIds: [expect.stringMatching(/attach/), expect.stringMatching(/attach/)],
    questionAttachDtos: [
      { attachUrl: expect.stringMatching(/\/p-1003\/.*&surveyResultId=S7&type=show$/), attachType: '1' },
    ],
  });
  expect(Object(order).assessId).toBeUndefined();
});

test.each([
  ['2026-12-26 08:00', true],
  ['2026-12-26 18:00', true],
  ['2026-12-26 07:55', false],
  ['2026-12-26 18:05', false],
  ['2026-12-25 17:00', false],
])('whether nurses come at %s', (time, comes) => {
  expect(isServiceTime(time, new Date('2026-12-25T08:00').getTime())).toBe(comes);
});

test('an order is cancelled by its state, and says who has done it', async () => {
  await openNursing();
  await press('服务记录');
  await press('已出发');
  await press('取消预约');
  await press('确定');
  await screen.findByText('用户手动取消');
  expect(asked('cancelType')).toMatchObject({ cancelType: 4 });
});

test('an order opened from a push message asks for no second payment', async () => {
  const userId = 'pushed';
  await openNursing({ userId });
  await press('服务记录');
  await press('待支付');
  await screen.findByText('服务详情');
  const { orderId } = Object(asked('orderId'));
  await openService('NurseService', { app: 'PAVEK', userId, isPush: '1', orderId });
  await press('立即支付');
  await press('立即支付');
  await press('已支付');
  await press('返回首页');
  await screen.findAllByText('待评估');
  expect(screen.queryByText('立即支付')).toBeNull();
});

test('an order whose time is up is no longer paid', async () => {
  await openNursing();
  await press('服务记录');
  await press('管路护理-伤口换药');
  await press('立即支付');
  await screen.findByText('预约单已超时，请重新下单');
  await press('预约单超时');
  expect(askedOfHost('weixinNurService')).toEqual([]);
});

test('what came on top of a visit is paid from the list', async () => {
  await openNursing();
  await press('服务记录');
  await screen.findByText('¥86');
  await fireEvent.press(screen.getAllByText('去支付')[2] as never);
  await press('立即支付');
  const [request] = askedOfHost('weixinNurService');
  expect(JSON.parse(String(request))).toMatchObject({ costType: '2', payAmount: '86', serviceCode: '10185' });
  await press('已支付');
  await waitFor(() => expect(screen.queryByText('¥86')).toBeNull());
});

test('a rating keeps what was entered until it has gone out', async () => {
  await openNursing();
  await press('服务记录');
  await press('去评价');
  await press('提交');
  await screen.findByText('评价不能为空');
  await fireEvent.press(screen.getByLabelText('3星'));
  await press('水平高');
  await press('态度好');
  await fireEvent.changeText(screen.getByLabelText('评价内容'), '很好');
  await press('提交');
  await screen.findByText('评价成功');
  expect(asked('contentAttach')).toMatchObject({
    content: '态度好，水平高，很好',
    contentAttach: '态度好，水平高',
    score: 3,
  });
});

test("each member's tab shows the assessments of that member", async () => {
  await openService('Mine_NurseEvaluate', { app: 'PAVEK' });
  await screen.findAllByText('住院号:');
  expect(asked('idNo')).toMatchObject({ patientName: '林知夏' });
  await press('周桂芳');
  await waitFor(() => expect(asked('idNo')).toMatchObject({ patientName: '周桂芳' }));
});

test('who refuses the consent leaves, and nothing is confirmed', async () => {
  await openService('NurseService', { app: 'PAVEK' });
  await press('我要离开');
  await waitFor(() => expect(askedOfHost('popView')).toHaveLength(1));
  expect(asked('templateId')).toBeUndefined();
});

test('a host can open the choice of records at once', async () => {
  await openNursing({
    app: 'RILOM',
    serviceCode: '10070',
    pid: 'p-1001',
    sourceModule: '1',
    targetPageParams: JSON.stringify({ targetPage: 'RootRecord' }),
  });
  await screen.findByText('全部院区');
  await press('确定');
  await screen.findByText('请选择一个或多个就诊记录');
});
