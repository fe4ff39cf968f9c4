import { act, fireEvent, screen } from '@testing-library/react-native';
import { hostCallArguments, mockResponse, openService, press } from '../../../playground/testing';

const originalFetch = globalThis.fetch;
afterEach(() => {
  globalThis.fetch = originalFetch;
  jest.useRealTimers();
});

const countRequests = () => hostCallArguments('signParams').length;
const advanceTime = (milliseconds: number) =>
  act(async () => void (await jest.advanceTimersByTimeAsync(milliseconds)));

test('polls until the surgery is finished, and keeps the last known status when the network fails', async () => {
  jest.useFakeTimers();
  await openService('OperationState', { app: 'RILOM' });
  await advanceTime(1000);
  expect(screen.getByText('术前准备')).toBeTruthy();
  await advanceTime(31000);
  await advanceTime(31000);
  expect(screen.getByText('手术中')).toBeTruthy();

  const lastUpdateText = screen.getByText(/更新时间/).props.children;
  globalThis.fetch = jest.fn().mockRejectedValue(new TypeError('Network request failed'));
  await advanceTime(31000);
  expect(screen.getByText('出错了，请稍后重试')).toBeTruthy();
  expect(screen.getByText('手术中')).toBeTruthy();
  expect(screen.getByText(/更新时间/).props.children).toBe(lastUpdateText);
  globalThis.fetch = originalFetch;
  const requestCountBefore = countRequests();
  await advanceTime(80000);
  expect(countRequests()).toBe(requestCountBefore); // the polling interval is longer after a failure
  await advanceTime(41000);
  expect(countRequests()).toBe(requestCountBefore + 1);

  await fireEvent.press(screen.getByText('查询最新状态'));
  await advanceTime(1000);
  expect(screen.getByText('已完成')).toBeTruthy();
  expect(screen.queryByText('查询最新状态')).toBeNull();
  const finalRequestCount = countRequests();
  await advanceTime(300000);
  expect(countRequests()).toBe(finalRequestCount);
});

test('says each time that the status could not be updated', async () => {
  await openService('OperationState', { app: 'RILOM' });
  await screen.findByText('术前准备');
  mockResponse('queryoperaterecord');
  for (const _ of [1, 2]) {
    await press('查询最新状态');
    await press('出错了，请稍后重试'); // also hides the toast
  }
});

test('stops polling once the session has ended', async () => {
  jest.useFakeTimers();
  await openService('OperationState', { app: 'RILOM', scenario: 'elsewhere' });
  await advanceTime(300000);
  expect(countRequests()).toBe(1);
  expect(hostCallArguments('singleAppLogin')).toHaveLength(1);
});

test("still shows the patient's name when the response contains no surgery", async () => {
  await openService('OperationState');
  await screen.findByText('术前准备');
  mockResponse('queryoperaterecord', { errCode: '0', data: '' });
  await press('查询最新状态');
  await screen.findByText(/没有查询到就诊人的手术信息/);
  screen.getByText('林知夏');
});

test('sends no request when the member has no card, and explains how to bind one', async () => {
  await openService('OperationState', { cardCount: '0' });
  await press('绑定医疗卡');
  await screen.findByText('请到“首页-绑定医疗卡”，完成绑卡后重试');
  expect(hostCallArguments('popView')).toEqual([]);
  await press('返回首页');
  expect(hostCallArguments('popView')).toEqual(['']);
  expect(countRequests()).toBe(0);
});
