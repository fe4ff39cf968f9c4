import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { StyleSheet } from 'react-native';
import { front } from '../../../playground/host/front';
import { answerWith, askedOfHost, openService, press } from '../../../playground/testing';
import { startService } from '../../shell/startService';
import { firstPerson, hasNoCard } from './records';

const online = globalThis.fetch;
afterEach(() => {
  globalThis.fetch = online;
});

/** The last request with a field of this name. */
const asked = (field: string) =>
  askedOfHost('signParams').findLast(fields => Object(fields)[field] !== undefined);

test('from the visits to the last line of a receipt, all is asked for the same patient and visit', async () => {
  await openService('QueryCost', { app: 'VOMAR' });
  await fireEvent.press(await screen.findByText('门诊费用'));
  await fireEvent.press(await screen.findByText('2026-11-10  门诊'));
  await fireEvent.press(await screen.findByText(/收据号 +P202601000/));
  await screen.findByText('门诊收据详情');
  await screen.findAllByText('冠状动脉造影术');
  screen.getByText('P202601000');
  expect(asked('rcptNo')).toMatchObject({
    patientId: '00328817',
    visitType: '0',
    visitId: 'V0-1',
    visitSettleDate: '2026-11-10 16:20:08',
  });
});

test("a receipt's lines are requested with the settlement time exactly as the platform sent it", async () => {
  const visitSettleDate = '2026/11/3 8:05:00';
  await openService('QueryCost', { app: 'VOMAR' });
  await press('门诊费用');
  answerWith('getChargeRcptList', {
    errCode: '0',
    data: { pages: 1, list: [{ rcptNo: 'P1', visitSettleDate }] },
  });
  await press('2026-11-10  门诊');
  await press('2026-11-03 08:05');
  await screen.findByText('门诊收据详情');
  expect(asked('rcptNo')).toMatchObject({ rcptNo: 'P1', visitSettleDate });
});

test('a stay has its lines and their sums; VOMAR calls its receipts a ledger', async () => {
  await openService('QueryCost', { app: 'VOMAR' });
  await fireEvent.press(await screen.findByText('住院费用'));
  await fireEvent.press(await screen.findByText('2026-12-03  入院'));
  expect((await screen.findAllByText('x0.5')).length).toBeGreaterThan(0);
  expect(screen.getAllByText('-0.5').length).toBeGreaterThan(0);
  await fireEvent.press(screen.getByText('费用汇总'));
  await screen.findByText('床位费');
  screen.getByText('¥2040.20');
  expect(screen.queryByText('冠状动脉造影术')).toBeNull();
  await fireEvent.press(screen.getByText('查看流水'));
  await screen.findByText('住院流水');
  await fireEvent.press((await screen.findAllByText(/流水号/))[0] as never);
  await screen.findByText('住院流水详情');
  expect(asked('rcptNo')).toMatchObject({ visitType: '1', visitSettleDate: '2026-12-03' });
});

test("the account's default member comes first, at the edition's first hospital", async () => {
  const defaultPatient = { bindCardFlag: '1', pid: 'p-1003', name: '周桂芳', bindCardCount: '1' };
  await openService('QueryCost', {
    app: 'RILOM',
    hospitalArr: JSON.stringify([{ hospitalNo: '4711' }, { hospitalNo: '4712' }]),
    defaultPatient: JSON.stringify(defaultPatient),
  });
  await fireEvent.press(await screen.findByText('门诊费用'));
  await screen.findByText('周桂芳');
  await fireEvent.press(await screen.findByText('2026-11-10  门诊'));
  await screen.findAllByText(/收据号/);
  const requests = askedOfHost('signParams');
  expect(requests).toEqual([
    expect.objectContaining({ hospitalNo: '4711', pid: 'p-1003' }),
    expect.objectContaining({ hospitalNo: '4711', visitId: 'V0-1' }),
  ]);
});

test('what the host leaves out is no word against the patient', async () => {
  await openService('QueryCost', { app: 'RILOM', hospitalArr: '', hospitalNo: '4711', name: '张三' });
  await press('门诊费用');
  await screen.findByText('2026-12-03  门诊');
  expect(asked('visitType')).toMatchObject({ hospitalNo: '4711' });
  const defaultPatient = JSON.stringify({ bindCardFlag: '0', pid: 'p-1002', name: '林小满' });
  startService({ pid: 'p-1001', name: '张三', ticket: 'secret', defaultPatient });
  expect(firstPerson(front())).toEqual({ pid: 'p-1001', name: '张三', patientSn: '' });
  expect(hasNoCard(firstPerson(front()))).toBe(false);
});

test('of whom nobody knows whether he has a card, costs are asked for once he is chosen', async () => {
  const defaultPatient = JSON.stringify({ bindCardFlag: '1', pid: 'p-1003', name: '周桂芳' });
  await openService('QueryCost', { app: 'RILOM', defaultPatient });
  await press('门诊费用');
  await screen.findByText(/^还没有查询/);
  expect(asked('visitType')).toBeUndefined();
  answerWith('querypatientlist', { errCode: '0', data: [{ pid: 'p-1003', name: '周桂芳' }] });
  await press('选择就诊人');
  await screen.findByText(/缺少身份证号，请绑卡$/);
  await press('周桂芳');
  await screen.findByText('2026-12-03  门诊');
});

test.each([
  [
    'an answer that has left out its list has failed, and not for the network',
    { pages: 1 },
    '暂未获取到数据，请稍候重试',
  ],
  ['who has no costs reads so', { pages: 0, list: null }, '暂无门诊费用'],
  ['a successful answer without data means that there are no costs', undefined, '暂无门诊费用'],
])('%s', async (_, data, told) => {
  await openService('QueryCost', { app: 'RILOM' });
  answerWith('getcliniccharges', { errCode: '0', data });
  await press('门诊费用');
  await screen.findByText(told);
  expect(screen.queryByText(/网络/)).toBeNull();
});

test('amounts show as far as they are known, and each refund stands out', async () => {
  const line = { itemName: '静脉留置针', classOnRcpt: '材料费', visitSettleDate: '2026-12-03' };
  const list = [
    { ...line, costs: '-0.50', amount: '-0.5' },
    { ...line, costs: '0.50', amount: '1', price: '0.50', units: '支' },
    { ...line, visitSettleDate: '2026-3-1 08:05:00', costs: '', amount: '' },
    { itemName: '床位费', totalCostst: '80.00', totalAmount: '2' },
  ];
  await openService('QueryCost', { app: 'RILOM' });
  answerWith('getchargedetail', () => {
    const { pageNum } = Object(asked('visitId'));
    return { errCode: '0', data: { pages: 2, list: pageNum === 2 ? list.slice(3) : list.slice(0, 3) } };
  });
  await press('住院费用');
  await press('2026-12-03  入院');
  const [returned, charged] = await screen.findAllByText(/^¥-?0.50$/);
  expect(returned).not.toHaveStyle(StyleSheet.flatten(charged?.props.style));
  screen.getByText('材料费  0.50元/支');
  expect(screen.getAllByText('材料费')).toHaveLength(2);
  expect(screen.queryByText('¥')).toBeNull();
  expect(screen.getAllByText('2026-12-03')).toHaveLength(3); // the visit's, and two lines'
  screen.getByText('2026-03-01 08:05');
  await press('加载更多');
  await screen.findByText('¥80.00');
  screen.getByText('x2');
});

test('a visit without costs says so, and nothing is asked about it', async () => {
  await openService('QueryCost', { app: 'RILOM' });
  await fireEvent.press(await screen.findByText('门诊费用'));
  await fireEvent.press(await screen.findByText('2026-10-18  门诊'));
  await screen.findByText('暂未查询到费用信息，请稍后再试');
  expect(asked('visitId')).toBeUndefined();
});

test("DORAV's patients learn that costs of stays aren't open yet", async () => {
  await openService('QueryCost', { app: 'DORAV' });
  await fireEvent.press(await screen.findByText('住院费用'));
  await screen.findByText('住院费用暂未开放');
  expect(asked('visitType')).toBeUndefined();
});

test('who has cards is offered first, and who is chosen again is asked for again', async () => {
  await openService('QueryCost', { app: 'RILOM' });
  await fireEvent.press(await screen.findByText('门诊费用'));
  await screen.findByText('2026-12-03  门诊');
  await fireEvent.press(screen.getByText('选择就诊人'));
  await screen.findByText('林小满');
  const names = screen.getAllByText(/^(陈立|周桂芳|林知夏|林小满)$/).map(({ props }) => props.children);
  expect(names).toEqual(['陈立', '周桂芳', '林知夏', '林小满']);
  screen.getByText('出生证 R11************206');
  await fireEvent.press(screen.getByText('林知夏'));
  const requests = () => askedOfHost('signParams').filter(fields => 'visitType' in Object(fields));
  await waitFor(() => expect(requests()).toHaveLength(2));
});

test("the costs of one person never stand under another's name", async () => {
  await openService('QueryCost', { app: 'RILOM' });
  await fireEvent.press(await screen.findByText('门诊费用'));
  await screen.findByText('2026-12-03  门诊');
  let answer = () => {};
  const held = new Promise<void>(resolve => {
    answer = resolve;
  });
  globalThis.fetch = (async (...request: Parameters<typeof fetch>) => {
    if (String(request[0]).includes('getcliniccharges')) await held;
    return online(...request);
  }) as typeof fetch;
  await fireEvent.press(screen.getByText('选择就诊人'));
  await fireEvent.press(await screen.findByText('周桂芳'));
  await waitFor(() => expect(screen.queryByText('林知夏')).toBeNull());
  expect(screen.queryByText('2026-12-03  门诊')).toBeNull();
  await act(async () => answer());
  await screen.findByText('2026-12-03  门诊');
  await fireEvent.press(screen.getByText('选择就诊人'));
  await fireEvent.press(await screen.findByText('林小满'));
  await screen.findByText('当前就诊人未绑定医疗卡');
});
