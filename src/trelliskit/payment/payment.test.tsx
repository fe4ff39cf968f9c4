import { act, renderHook, screen } from '@testing-library/react-native';
import { AppState } from 'react-native';
import { hostEmit, hostLog } from '../../../playground/host/modules';
import { askedOfHost, press } from '../../../playground/testing';
import { ServiceProvider } from '../../shell/Root';
import { startService } from '../../shell/startService';
import { useOverlayStore } from '../overlay';
import { type Failure, success } from '../request';
import { changes } from '../request/changes';
import type { Service } from '../service';
import { bringToFront } from '../service/serviceStack';
import type { Bill } from './bill';
import { type Payable, usePayment } from './usePayment';
import { usePaymentStatus } from './usePaymentStatus';

/** The fake platform's orders, by order ID. `cancelQuestion` is the text of the prompt for cancelling the order. */
let orders: Record<string, Bill & { cancelQuestion?: string }> = {};
const failure: Failure = { ok: false, code: '500', message: '系统维护中' };
const load = jest.fn(async (_: Service, orderId: string) => {
  const order = orders[orderId];
  return order ? success(order) : failure;
});
const payable: Payable<Bill & { cancelQuestion?: string }> = {
  load,
  billOf: bill => bill,
  cancelPrompt: ({ cancelQuestion }) =>
    cancelQuestion ? { title: cancelQuestion, buttons: ['取消', '确定'] } : undefined,
};
const setOrder = (orderId: string, bill: Partial<Bill & { cancelQuestion: string }> = {}) => {
  const order: Bill = { kind: 'inspection', orderId, state: 'due', amount: 30, ...bill };
  orders = { ...orders, [orderId]: order };
  return order;
};

let accounts = 0;
const newService = (userId = `payer-${++accounts}`) => startService({ userId });

/**
 * Renders `usePayment` for one order, as an order screen does. The returned `reload` function simulates a screen reload
 * by passing the latest version of the order to the hook.
 */
async function openOrder(service: Service, orderId: string) {
  const onEnd = jest.fn();
  const hook = await renderHook(
    () => {
      const data = orders[orderId];
      const order = { data, loadedAt: new Date(), reload: async () => {} };
      return usePayment(payable, { order, onEnd });
    },
    {
      wrapper: ({ children }: { children: React.ReactNode }) => (
        <ServiceProvider service={service}>{children}</ServiceProvider>
      ),
    },
  );
  const reload = () => hook.rerender({});
  const initialBill = orders[orderId] as Bill;
  const touch = () => act(async () => bringToFront(service));
  return {
    onEnd,
    reload,
    touch,
    async pay(bill = initialBill, method: 'wechat' | 'alipay' = 'wechat') {
      await touch();
      await act(async () => hook.result.current.pay(bill, method));
    },
    cancel: () => hook.result.current.confirmCancellation(initialBill),
    paymentStatus: () => hook.result.current.paymentStatusOf(orders[orderId] as Bill),
    isPaying: () => hook.result.current.isPaying,
  };
}
const sendPaymentResult = (resultCode: unknown) =>
  act(async () => hostEmit('alipayResult_ios', { result: resultCode }));
const wait = (time: number) => act(async () => void (await jest.advanceTimersByTimeAsync(time)));
/** How long the app waits for the host to open its payment screen, in milliseconds. */
const OPENING_TIMEOUT = 5000;
/** How long the app waits for the platform to confirm a payment, in milliseconds. */
const CONFIRMATION_TIMEOUT = 5 * 60_000;

beforeEach(() => {
  hostLog.length = 0;
  orders = {};
  jest.useFakeTimers({ advanceTimers: true });
});
afterEach(async () => {
  await wait(OPENING_TIMEOUT);
  jest.useRealTimers();
});

test.each<[string, Partial<Bill> | undefined, string]>([
  ['was paid elsewhere', { state: 'paid' }, '订单已支付，无需重复支付'],
  ['was cancelled elsewhere', { state: 'cancelled' }, '订单已取消，不能支付'],
  ['was cancelled for non-payment', { state: 'expired' }, '订单已取消，不能支付'],
  ['is past its payment deadline', { state: 'overdue' }, '订单已超过支付时间，不支持此操作'],
  ['has a different amount now', { amount: 45 }, '应付金额为¥45.00，请确认后再支付'],
  ['is now a surcharge of the same amount', { isSurcharge: true }, '应付金额为¥30.00，请确认后再支付'],
  ['was rescheduled', { time: '2026-12-26 14:00' }, '预约时间已变更，请确认后再支付'],
  ['has no amount', { amount: undefined }, '费用暂时无法确认，不能在线支付'],
  ['fails to load', undefined, '系统维护中'],
])('does not start a payment in the host for an order that %s', async (_, changed, expected) => {
  setOrder('i1', { time: '2026-12-25 14:00' });
  const { pay } = await openOrder(newService(), 'i1');
  const countBefore = changes.count();
  if (changed) setOrder('i1', changed);
  else orders = {};
  await pay();
  await screen.findByText(expected);
  // A changed order must make the screens reload, but a failed load must not. `changed` is undefined in the test case
  // where the load fails.
  expect(changes.count() > countBefore).toBe(!!changed);
  expect(askedOfHost('weixinInspection')).toEqual([]);
});

test('does not treat the same appointment time in another format as rescheduled', async () => {
  setOrder('i1', { time: '2026/3/1 8:05' });
  const { pay } = await openOrder(newService(), 'i1');
  setOrder('i1', { time: '2026-03-01 08:05' });
  await pay();
  expect(askedOfHost('weixinInspection')).toHaveLength(1);
});

test('pays a changed amount when the user taps again after the warning', async () => {
  setOrder('i1');
  const { pay } = await openOrder(newService(), 'i1');
  const changed = setOrder('i1', { amount: 45 });
  await pay();
  await press('我知道了');
  await wait(10);
  await pay(changed, 'alipay');
  expect(askedOfHost('alipayInspection')).toEqual(['i1']);
});

test('passes an order to the host only once across services, and again only after the host refuses the payment', async () => {
  setOrder('i1');
  const [first, second] = [
    await openOrder(newService('one'), 'i1'),
    await openOrder(newService('one'), 'i1'),
  ];
  await first.pay();
  await first.pay();
  await second.pay();
  await wait(OPENING_TIMEOUT);
  await second.pay();
  expect(askedOfHost('weixinInspection')).toEqual(['i1']);
  expect([first.paymentStatus(), second.paymentStatus()]).toEqual(['confirming', 'confirming']);
  expect((await openOrder(newService('another'), 'i1')).paymentStatus()).toBeUndefined();
  await first.touch();
  await sendPaymentResult('0');
  expect(first.onEnd.mock.calls).toEqual([['refused', expect.objectContaining({ orderId: 'i1' })]]);
  await second.pay(undefined, 'alipay');
  expect(askedOfHost('alipayInspection')).toEqual(['i1']);
});

test('ignores a payment result from the host when no payment is in progress', async () => {
  setOrder('refused');
  const { pay, paymentStatus, onEnd } = await openOrder(newService(), 'refused');
  await pay();
  await sendPaymentResult('0');
  await sendPaymentResult('1'); // the result of an unrelated payment in the host app
  expect(paymentStatus()).toBeUndefined();
  expect(onEnd).toHaveBeenCalledTimes(1);
});

test('allows paying again when the platform still reports the order as unpaid after five minutes', async () => {
  setOrder('i1');
  const { pay, paymentStatus } = await openOrder(newService(), 'i1');
  await pay();
  await sendPaymentResult('1');
  await wait(CONFIRMATION_TIMEOUT - 1000);
  expect(paymentStatus()).toBe('confirming');
  await wait(60_000);
  expect(paymentStatus()).toBeUndefined();
  await pay();
  expect(askedOfHost('weixinInspection')).toEqual(['i1', 'i1']);
  await sendPaymentResult('1');
  expect(paymentStatus()).toBe('confirming'); // the second payment awaits confirmation, so the user can't pay again
});

test('does not pay again if the late result of the first payment arrives while the order reloads', async () => {
  setOrder('i1');
  const { pay, paymentStatus } = await openOrder(newService(), 'i1');
  await pay();
  await wait(CONFIRMATION_TIMEOUT + 60_000);
  expect(paymentStatus()).toBeUndefined();
  load.mockImplementationOnce(async (_, orderId) => {
    hostEmit('alipayResult_ios', { result: '1' });
    return success(orders[orderId] as Bill);
  });
  await pay();
  expect(askedOfHost('weixinInspection')).toEqual(['i1']);
  expect(paymentStatus()).toBe('confirming');
});

test.each<[string, Partial<Bill>]>([
  ['is due again after it was paid', {}],
  ['is higher than the amount paid', { amount: 45 }],
  ['is a surcharge', { isSurcharge: true }],
])('treats an amount that %s as a new bill', async (_, billChanges) => {
  setOrder('i1');
  const { pay, reload, paymentStatus, onEnd } = await openOrder(newService(), 'i1');
  await pay();
  await sendPaymentResult('1');
  expect(onEnd).not.toHaveBeenCalled(); // the platform hasn't confirmed the payment yet
  if (!Object.keys(billChanges).length) {
    await wait(1000);
    setOrder('i1', { state: 'paid' });
    await reload();
    expect(onEnd).toHaveBeenCalledWith('paid', expect.objectContaining({ amount: 30 }));
  }
  const bill = setOrder('i1', billChanges);
  expect(paymentStatus()).toBeUndefined();
  await pay(bill);
  expect(askedOfHost('weixinInspection')).toHaveLength(2);
});

test.each(['consultation', 'prescription', 'nursing'] as const)(
  'does not offer payment again if the amount of a paid %s order changes before the payment is confirmed',
  async kind => {
    setOrder('o1', { kind });
    const { pay, reload, paymentStatus } = await openOrder(newService(), 'o1');
    await pay();
    await sendPaymentResult('1');
    setOrder('o1', { kind, amount: 42 });
    await reload();
    expect(paymentStatus()).toBe('confirming');
  },
);

test('keeps the status "tooLate" and does not call onEnd when an order is paid after it was cancelled', async () => {
  setOrder('i1');
  const { pay, reload, paymentStatus, onEnd } = await openOrder(newService(), 'i1');
  await pay();
  setOrder('i1', { state: 'cancelled' });
  await sendPaymentResult('1');
  await reload();
  await wait(2 * CONFIRMATION_TIMEOUT);
  expect(paymentStatus()).toBe('tooLate');
  expect(onEnd).not.toHaveBeenCalled();
});

test('prompts again for a cancellation when the order changed on the platform during the first prompt', async () => {
  setOrder('i1', { cancelQuestion: '取消预约？' });
  const { cancel } = await openOrder(newService(), 'i1');
  const confirmed = cancel();
  await screen.findByText('取消预约？');
  const changed = setOrder('i1', { state: 'paid', cancelQuestion: '护士已出发，取消预约？' });
  await press('确定');
  await screen.findByText('护士已出发，取消预约？');
  await screen.findByText('已支付的费用按医院的退费规定处理。');
  await press('确定');
  expect(await confirmed).toBe(changed);
});

test('does not cancel an order that stopped being cancellable during the prompt', async () => {
  setOrder('i1', { cancelQuestion: '取消预约？' });
  const { cancel } = await openOrder(newService(), 'i1');
  const confirmed = cancel();
  await screen.findByText('取消预约？');
  setOrder('i1', { state: 'paid' });
  await press('确定');
  await press('我知道了');
  expect(await confirmed).toBeUndefined();
});

test('shows a progress indicator and blocks other payments while the host is opening a payment', async () => {
  setOrder('i1');
  setOrder('i2');
  const service = newService();
  const [first, second] = [await openOrder(service, 'i1'), await openOrder(service, 'i2')];
  const busyCount = () => useOverlayStore.getState().busyStates.length;
  await first.pay();
  await second.pay();
  expect([first.isPaying(), busyCount()]).toEqual([true, 1]);
  expect(askedOfHost('weixinInspection')).toEqual(['i1']);
  await wait(OPENING_TIMEOUT); // the host sends no result
  expect([first.isPaying(), busyCount()]).toEqual([false, 0]);
  await second.pay();
  await sendPaymentResult('0');
  expect(first.onEnd).not.toHaveBeenCalled();
  expect([first.paymentStatus(), second.paymentStatus()]).toEqual(['confirming', undefined]);
});

test('ignores a refusal that arrives while another service is in front', async () => {
  setOrder('i1');
  const { pay, paymentStatus, onEnd } = await openOrder(newService(), 'i1');
  await pay();
  newService('above');
  await sendPaymentResult('0');
  expect(paymentStatus()).toBe('confirming');
  expect(onEnd).not.toHaveBeenCalled();
});

test.each([
  ['accepts', 'its service', 'confirming'],
  ['ignores', 'another service', undefined],
])('%s a "paid" result that arrives after six minutes while %s is in front', async (_, front, status) => {
  setOrder('i1');
  const { pay, paymentStatus } = await openOrder(newService(), 'i1');
  await pay();
  await wait(CONFIRMATION_TIMEOUT + 60_000);
  if (front === 'another service') newService('above');
  await sendPaymentResult('1');
  expect(paymentStatus()).toBe(status);
});

test('passes the amount and the cost type to the host for a nursing payment', async () => {
  const bill = setOrder('n1', { kind: 'nursing', amount: 238.5, isSurcharge: true });
  const { pay } = await openOrder(newService(), 'n1');
  await pay(bill, 'alipay');
  expect(askedOfHost('alipayNurService').map(raw => JSON.parse(String(raw)))).toEqual([
    { orderId: 'n1', costType: '2', payAmount: '238.5', serviceCode: '10185' },
  ]);
});

test('polls the platform for a payment at growing intervals, and reloads when the app returns to the foreground', async () => {
  const bill = setOrder('i1');
  const service = newService();
  const { pay } = await openOrder(service, 'i1');
  const listenToAppState = jest.spyOn(AppState, 'addEventListener');
  const reload = jest.fn(async () => {});
  await renderHook(() => usePaymentStatus({ loadedAt: new Date(), reload }, [bill]), {
    wrapper: ({ children }: { children: React.ReactNode }) => (
      <ServiceProvider service={service}>{children}</ServiceProvider>
    ),
  });
  await pay();
  const reloadsWithin = async (time: number) => {
    reload.mockClear();
    for (let elapsed = 0; elapsed < time; elapsed += 500) await wait(500);
    return reload.mock.calls.length;
  };
  expect(await reloadsWithin(20_000)).toBeGreaterThan(2);
  await reloadsWithin(200_000);
  expect(await reloadsWithin(20_000)).toBeLessThan(2);
  const countBefore = changes.count();
  reload.mockClear();
  listenToAppState.mock.lastCall?.[1]('active');
  expect(reload).toHaveBeenCalledTimes(1);
  // The other screens must not reload. They reload when `changes.count()` increases, so the count must stay the same.
  expect(changes.count()).toBe(countBefore);
});
