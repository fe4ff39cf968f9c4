import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { StyleSheet } from 'react-native';
import { frontService } from '../../../playground/host/frontService';
import {
  hostCallArguments,
  lastRequestWith,
  mockResponse,
  openService,
  press,
} from '../../../playground/testing';
import { startService } from '../../shell/startService';
import { getInitialPerson, hasNoCard } from './records';

const originalFetch = globalThis.fetch;
afterEach(() => {
  globalThis.fetch = originalFetch;
});

test("requests a receipt's line items for the patient and visit that were opened", async () => {
  await openService('QueryCost', { app: 'VOMAR' });
  await fireEvent.press(await screen.findByText('门诊费用'));
  await fireEvent.press(await screen.findByText('2026-11-10  门诊'));
  await fireEvent.press(await screen.findByText(/收据号 +P202601000/));
  await screen.findByText('门诊收据详情');
  await screen.findAllByText('冠状动脉造影术');
  screen.getByText('P202601000');
  expect(lastRequestWith('rcptNo')).toMatchObject({
    patientId: '00328817',
    visitType: '0',
    visitId: 'V0-1',
    visitSettleDate: '2026-11-10 16:20:08',
  });
});

test("requests a receipt's line items with the settlement time exactly as the platform sent it", async () => {
  const visitSettleDate = '2026/11/3 8:05:00';
  await openService('QueryCost', { app: 'VOMAR' });
  await press('门诊费用');
  mockResponse('getChargeRcptList', {
    errCode: '0',
    data: { pages: 1, list: [{ rcptNo: 'P1', visitSettleDate }] },
  });
  mockResponse('getchargedetail', {
    errCode: '0',
    data: { pages: 1, list: [{ itemName: '静脉留置针', totalCostst: '7.5', price: '7.5000', units: '支' }] },
  });
  await press('2026-11-10  门诊');
  await press(visitSettleDate);
  await screen.findByText('门诊收据详情');
  expect(lastRequestWith('rcptNo')).toMatchObject({ rcptNo: 'P1', visitSettleDate });
  await screen.findByText('¥7.5');
  screen.getByText('7.50元/支');
});

test.each([
  ['outpatient', ['门诊费用', '2026-12-03  门诊'], undefined],
  ['inpatient', ['住院费用', '2026-12-03  入院', '查看收据'], '2026-12-04'],
])(
  "requests the line items of an unsettled %s receipt with the receipt's own visit ID and date",
  async (_, labels, date) => {
    await openService('QueryCost', { app: 'RILOM' });
    const receipt = { rcptNo: 'P1', totalCosts: '31.5', visitId: 'V9', visitDate: '2026-12-04' };
    mockResponse('getChargeRcptList', { errCode: '0', data: { pages: 1, list: [receipt] } });
    for (const label of [...labels, '¥31.5']) await press(label);
    await screen.findByText(/收据详情$/);
    const { visitId, visitSettleDate } = Object(lastRequestWith('rcptNo'));
    expect([visitId, visitSettleDate]).toEqual(['V9', date]);
  },
);

test("shows an inpatient stay's line items and summary, and labels its receipts as a ledger in VOMAR", async () => {
  await openService('QueryCost', { app: 'VOMAR' });
  await fireEvent.press(await screen.findByText('住院费用'));
  await fireEvent.press(await screen.findByText('2026-12-03  入院'));
  expect((await screen.findAllByText('x0.5')).length).toBeGreaterThan(0);
  expect(screen.getAllByText('-0.5').length).toBeGreaterThan(0);
  const detailReport = { current_page: 'RN_10015_vomarCostDetailPage', features: '10015' };
  expect(hostCallArguments('buryPointWithInfo').slice(-2)).toEqual([detailReport, detailReport]);
  await fireEvent.press(screen.getByText('费用汇总'));
  await screen.findByText('床位费');
  screen.getByText('¥2040.20');
  expect(screen.queryByText('冠状动脉造影术')).toBeNull();
  await fireEvent.press(screen.getByText('查看流水'));
  await screen.findByText('住院流水');
  await fireEvent.press((await screen.findAllByText(/流水号/))[0] as never);
  await screen.findByText('住院流水详情');
  expect(lastRequestWith('rcptNo')).toMatchObject({ visitType: '1', visitSettleDate: '2026-12-03' });
});

test("starts with the account's default member and the first hospital in the host's list", async () => {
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
  const requests = hostCallArguments('signParams');
  expect(requests).toEqual([
    expect.objectContaining({ hospitalNo: '4711', pid: 'p-1003' }),
    expect.objectContaining({ hospitalNo: '4711', visitId: 'V0-1' }),
  ]);
});

test("uses the launch's hospital and patient as fallbacks, and doesn't treat a missing card count as zero", async () => {
  await openService('QueryCost', { app: 'RILOM', hospitalArr: '', hospitalNo: '4711', name: '张三' });
  await press('门诊费用');
  await screen.findByText('2026-12-03  门诊');
  expect(lastRequestWith('visitType')).toMatchObject({ hospitalNo: '4711' });
  const defaultPatient = JSON.stringify({ bindCardFlag: '0', pid: 'p-1002', name: '林小满' });
  startService({ pid: 'p-1001', name: '张三', ticket: 'secret', defaultPatient });
  expect(getInitialPerson(frontService())).toEqual({ pid: 'p-1001', name: '张三', patientSn: '' });
  expect(hasNoCard(getInitialPerson(frontService()))).toBe(false);
});

test('requests costs only after the user chooses a patient when the card count is unknown', async () => {
  const defaultPatient = JSON.stringify({ bindCardFlag: '1', pid: 'p-1003', name: '周桂芳' });
  await openService('QueryCost', { app: 'RILOM', defaultPatient });
  await press('门诊费用');
  await screen.findByText(/^还没有查询/);
  expect(lastRequestWith('visitType')).toBeUndefined();
  mockResponse('querypatientlist', { errCode: '0', data: [{ pid: 'p-1003', name: '周桂芳' }] });
  await press('选择就诊人');
  await screen.findByText(/缺少身份证号，请绑卡$/);
  await press('周桂芳');
  await screen.findByText('2026-12-03  门诊');
});

test.each([
  [
    'shows a data error, not a network error, when the response has no list',
    { pages: 1 },
    '暂未获取到数据，请稍候重试',
  ],
  ['shows the empty state when the list is null', { pages: 0, list: null }, '暂无门诊费用'],
  ['shows the empty state when a successful response has no data', undefined, '暂无门诊费用'],
])('%s', async (_, data, expectedText) => {
  await openService('QueryCost', { app: 'RILOM' });
  mockResponse('getcliniccharges', { errCode: '0', data });
  await press('门诊费用');
  await screen.findByText(expectedText);
  expect(screen.queryByText(/网络/)).toBeNull();
});

test('shows only the amounts that are known, and highlights refunds', async () => {
  const commonFields = { itemName: '静脉留置针', classOnRcpt: '材料费', visitSettleDate: '2026-12-03' };
  const charges = [
    { ...commonFields, costs: '-0.50', amount: '-0.5' },
    { ...commonFields, costs: '0.50', amount: '1', price: '0.5000', units: '支' },
    { ...commonFields, visitSettleDate: '2026-3-1 08:05:00', costs: '', amount: '' },
    { itemName: '床位费', totalCostst: '80', totalAmount: '2.00', price: '40', units: '天' },
  ];
  await openService('QueryCost', { app: 'RILOM' });
  mockResponse('getchargedetail', () => {
    const { pageNum } = Object(lastRequestWith('visitId'));
    return { errCode: '0', data: { pages: 2, list: pageNum === 2 ? charges.slice(3) : charges.slice(0, 3) } };
  });
  await press('住院费用');
  await press('2026-12-03  入院');
  const [refundElement, positiveAmountElement] = await screen.findAllByText(/^¥-?0.50$/);
  expect(refundElement).not.toHaveStyle(StyleSheet.flatten(positiveAmountElement?.props.style));
  screen.getByText('材料费  0.5000元/支');
  expect(screen.getAllByText('材料费')).toHaveLength(2);
  expect(screen.queryByText('¥')).toBeNull();
  expect(screen.getAllByText('2026-12-03')).toHaveLength(3); // the visit's date and the dates of two line items
  screen.getByText('2026-03-01 08:05');
  await press('加载更多');
  await screen.findByText('¥80');
  screen.getByText('40元/天');
  screen.getByText('x2');
});

test('shows an empty state and requests no details for a visit without costs', async () => {
  await openService('QueryCost', { app: 'RILOM' });
  await fireEvent.press(await screen.findByText('门诊费用'));
  await fireEvent.press(await screen.findByText('2026-10-18  门诊'));
  await screen.findByText('暂未查询到费用信息，请稍后再试');
  expect(lastRequestWith('visitId')).toBeUndefined();
});

test("says that inpatient costs aren't available yet in DORAV", async () => {
  await openService('QueryCost', { app: 'DORAV' });
  await fireEvent.press(await screen.findByText('住院费用'));
  await screen.findByText('住院费用暂未开放');
  expect(lastRequestWith('visitType')).toBeUndefined();
});

test('lists patients with a card first, and reloads when the same patient is chosen again', async () => {
  await openService('QueryCost', { app: 'RILOM' });
  await fireEvent.press(await screen.findByText('门诊费用'));
  await screen.findByText('2026-12-03  门诊');
  await fireEvent.press(screen.getByText('选择就诊人'));
  await screen.findByText('林小满');
  const names = screen.getAllByText(/^(陈立|周桂芳|林知夏|林小满)$/).map(({ props }) => props.children);
  expect(names).toEqual(['陈立', '周桂芳', '林知夏', '林小满']);
  screen.getByText('身份证 110101********0029');
  await fireEvent.press(screen.getByText('林知夏'));
  const getCostListRequests = () =>
    hostCallArguments('signParams').filter(fields => 'visitType' in Object(fields));
  await waitFor(() => expect(getCostListRequests()).toHaveLength(2));
});

test('shows no error for an account without members', async () => {
  await openService('QueryCost', { app: 'RILOM' });
  await press('门诊费用');
  mockResponse('querypatientlist', { errCode: '62', errMsg: '未查询到成员信息' });
  await press('选择就诊人');
  await screen.findByText('请先在就诊人列表中添加就诊人');
});

test("hides the previous patient's costs while the next patient's costs are loading", async () => {
  await openService('QueryCost', { app: 'RILOM' });
  await fireEvent.press(await screen.findByText('门诊费用'));
  await screen.findByText('2026-12-03  门诊');
  let releaseResponse = () => {};
  const releasePromise = new Promise<void>(resolve => {
    releaseResponse = resolve;
  });
  globalThis.fetch = (async (...fetchArgs: Parameters<typeof fetch>) => {
    if (String(fetchArgs[0]).includes('getcliniccharges')) await releasePromise;
    return originalFetch(...fetchArgs);
  }) as typeof fetch;
  await fireEvent.press(screen.getByText('选择就诊人'));
  await fireEvent.press(await screen.findByText('周桂芳'));
  await waitFor(() => expect(screen.queryByText('林知夏')).toBeNull());
  expect(screen.queryByText('2026-12-03  门诊')).toBeNull();
  await act(async () => releaseResponse());
  await screen.findByText('2026-12-03  门诊');
  await fireEvent.press(screen.getByText('选择就诊人'));
  await fireEvent.press(await screen.findByText('林小满'));
  await screen.findByText('当前就诊人未绑定医疗卡');
});
