import { act, renderHook, screen } from '@testing-library/react-native';
import { AppState } from 'react-native';
import { hostEmit, hostLog } from '../../../playground/host/modules';
import { hostCallArguments, press } from '../../../playground/testing';
import { ServiceProvider } from '../../shell/Root';
import { startService } from '../../shell/startService';
import { useOverlayStore } from '../overlay';
import { type Failure, success } from '../request';
import { changes } from '../request/changes';
import type { Service } from '../service';
import { bringToFront } from '../service/serviceStack';
import { JsonStorage } from '../storage';
import { PENDING_PAYMENTS_KEY } from '../storage/account';
import type { Bill } from './bill';
import { usePaymentStore } from './paymentStore';
import { type PaymentAdapter, usePayment } from './usePayment';
import { usePaymentStatus } from './usePaymentStatus';

/** The fake platform's orders, by order ID. `cancelQuestion` is the text of the prompt for cancelling the order. */
let orders: Record<string, Bill & { cancelQuestion?: string }> = {};
const failure: Failure = { ok: false, code: '500', message: '系统维护中' };
const load = jest.fn(async (_: Service, orderId: string) => {
  const order = orders[orderId];
  return order ? success(order) : failure;
});
const paymentAdapter: PaymentAdapter<Bill & { cancelQuestion?: string }> = {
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

let accountCount = 0;
const createService = (userId = `payer-${++accountCount}`) => startService({ userId });

/**
 * Renders `usePayment` for one order, as an order screen does. The returned `reload` function simulates a screen reload
 * by passing the latest version of the order to the hook.
 */
async function openOrder(service: Service, orderId: string) {
  const onEnd = jest.fn();
  const hook = await renderHook(
    () => {
      const data = orders[orderId];
      const order = { data, requestedAt: new Date(), reload: async () => {} };
      return usePayment(paymentAdapter, { order, onEnd });
    },
    {
      wrapper: ({ children }: { children: React.ReactNode }) => (
        <ServiceProvider service={service}>{children}</ServiceProvider>
      ),
    },
  );
  const reload = () => hook.rerender({});
  const initialBill = orders[orderId] as Bill;
  const bringServiceToFront = () => act(async () => bringToFront(service));
  return {
    onEnd,
    reload,
    bringServiceToFront,
    async pay(bill = initialBill, method: 'wechat' | 'alipay' = 'wechat') {
      await bringServiceToFront();
      await act(async () => hook.result.current.pay(bill, method));
    },
    cancel: () => hook.result.current.confirmCancellation(initialBill),
    paymentStatus: () => hook.result.current.paymentStatusOf(orders[orderId] as Bill),
    isOpeningPayment: () => hook.result.current.isOpeningPayment,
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
  ['was rescheduled', { appointmentTime: '2026-12-26 14:00' }, '预约时间已变更，请确认后再支付'],
  ['has no amount', { amount: undefined }, '费用暂时无法确认，不能在线支付'],
  ['fails to load', undefined, '系统维护中'],
])('does not start a payment in the host for an order that %s', async (_, billChanges, expected) => {
  setOrder('i1', { appointmentTime: '2026-12-25 14:00' });
  const { pay } = await openOrder(createService(), 'i1');
  const changeCountBefore = changes.count();
  if (billChanges) setOrder('i1', billChanges);
  else orders = {};
  await pay();
  await screen.findByText(expected);
  // A changed order must make the screens reload, but a failed load must not. `billChanges` is undefined in the test
  // case where the load fails.
  expect(changes.count() > changeCountBefore).toBe(!!billChanges);
  expect(hostCallArguments('weixinInspection')).toEqual([]);
});

test('does not treat the same appointment time in another format as rescheduled', async () => {
  setOrder('i1', { appointmentTime: '2026/3/1 8:05' });
  const { pay } = await openOrder(createService(), 'i1');
  setOrder('i1', { appointmentTime: '2026-03-01 08:05' });
  await pay();
  expect(hostCallArguments('weixinInspection')).toHaveLength(1);
});

test('pays a changed amount when the user taps again after the warning', async () => {
  setOrder('i1');
  const { pay } = await openOrder(createService(), 'i1');
  const changedOrder = setOrder('i1', { amount: 45 });
  await pay();
  await press('我知道了');
  await wait(10);
  await pay(changedOrder, 'alipay');
  expect(hostCallArguments('alipayInspection')).toEqual(['i1']);
});

test('passes an order to the host only once across services, and again only after the host refuses the payment', async () => {
  setOrder('i1');
  const [firstScreen, secondScreen] = [
    await openOrder(createService('one'), 'i1'),
    await openOrder(createService('one'), 'i1'),
  ];
  await firstScreen.pay();
  await firstScreen.pay();
  await secondScreen.pay();
  await wait(OPENING_TIMEOUT);
  await secondScreen.pay();
  expect(hostCallArguments('weixinInspection')).toEqual(['i1']);
  expect([firstScreen.paymentStatus(), secondScreen.paymentStatus()]).toEqual(['confirming', 'confirming']);
  expect((await openOrder(createService('another'), 'i1')).paymentStatus()).toBeUndefined();
  await firstScreen.bringServiceToFront();
  await sendPaymentResult('0');
  expect(firstScreen.onEnd.mock.calls).toEqual([['refused', expect.objectContaining({ orderId: 'i1' })]]);
  await secondScreen.pay(undefined, 'alipay');
  expect(hostCallArguments('alipayInspection')).toEqual(['i1']);
});

test('ignores a payment result from the host when no payment is in progress', async () => {
  setOrder('refused');
  const { pay, paymentStatus, onEnd } = await openOrder(createService(), 'refused');
  await pay();
  await sendPaymentResult('0');
  await sendPaymentResult('1'); // the result of an unrelated payment in the host app
  expect(paymentStatus()).toBeUndefined();
  expect(onEnd).toHaveBeenCalledTimes(1);
});

test('allows paying again when the platform still reports the order as unpaid after five minutes', async () => {
  setOrder('i1');
  const { pay, paymentStatus } = await openOrder(createService(), 'i1');
  await pay();
  await sendPaymentResult('1');
  await wait(CONFIRMATION_TIMEOUT - 1000);
  expect(paymentStatus()).toBe('confirming');
  await wait(60_000);
  expect(paymentStatus()).toBeUndefined();
  await pay();
  expect(hostCallArguments('weixinInspection')).toEqual(['i1', 'i1']);
  await sendPaymentResult('1');
  expect(paymentStatus()).toBe('confirming'); // the second payment awaits confirmation, so the user can't pay again
});

test('does not pay again if the late result of the first payment arrives while the order reloads', async () => {
  setOrder('i1');
  const { pay, paymentStatus } = await openOrder(createService(), 'i1');
  await pay();
  await wait(CONFIRMATION_TIMEOUT + 60_000);
  expect(paymentStatus()).toBeUndefined();
  load.mockImplementationOnce(async (_, orderId) => {
    hostEmit('alipayResult_ios', { result: '1' });
    return success(orders[orderId] as Bill);
  });
  await pay();
  expect(hostCallArguments('weixinInspection')).toEqual(['i1']);
  expect(paymentStatus()).toBe('confirming');
});

test.each<[string, Partial<Bill>]>([
  ['is due again after it was paid', {}],
  ['is higher than the amount paid', { amount: 45 }],
  ['is a surcharge', { isSurcharge: true }],
])('treats an amount that %s as a new bill', async (_, billChanges) => {
  setOrder('i1');
  const { pay, reload, paymentStatus, onEnd } = await openOrder(createService(), 'i1');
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
  expect(hostCallArguments('weixinInspection')).toHaveLength(2);
});

test.each(['consultation', 'prescription', 'nursing'] as const)(
  'does not offer payment again if the amount of a paid %s order changes before the payment is confirmed',
  async kind => {
    setOrder('o1', { kind });
    const { pay, reload, paymentStatus } = await openOrder(createService(), 'o1');
    await pay();
    await sendPaymentResult('1');
    setOrder('o1', { kind, amount: 42 });
    await reload();
    expect(paymentStatus()).toBe('confirming');
  },
);

test('does not offer payment again after a response that lacks the status of a paid order', async () => {
  setOrder('i1');
  const { pay, reload, paymentStatus } = await openOrder(createService(), 'i1');
  await pay();
  await sendPaymentResult('1');
  await wait(1000);
  setOrder('i1', { state: 'unknown' });
  await reload();
  setOrder('i1');
  expect(paymentStatus()).toBe('confirming');
});

test('does not offer payment again after the system has ended the app during a payment', async () => {
  setOrder('i1');
  const { pay, paymentStatus } = await openOrder(createService(), 'i1');
  await pay();
  await wait(OPENING_TIMEOUT);
  const storedPayments = await JsonStorage.get(PENDING_PAYMENTS_KEY);
  const restartApp = async () => {
    usePaymentStore.setState(usePaymentStore.getInitialState(), true);
    await JsonStorage.save(PENDING_PAYMENTS_KEY, storedPayments);
    await act(async () => usePaymentStore.persist.rehydrate());
  };
  await restartApp();
  expect(paymentStatus()).toBe('confirming');
  await wait(CONFIRMATION_TIMEOUT);
  await restartApp();
  expect(paymentStatus()).toBeUndefined();
  expect(await JsonStorage.get(PENDING_PAYMENTS_KEY)).toEqual([]);
});

test("allows paying again if the phone's clock was a day ahead during the payment", async () => {
  setOrder('i1');
  const { pay, paymentStatus } = await openOrder(createService(), 'i1');
  await pay();
  await wait(OPENING_TIMEOUT);
  jest.setSystemTime(Date.now() - 24 * 60 * 60_000);
  expect(paymentStatus()).toBeUndefined();
});

test('keeps the status "tooLate" and does not call onEnd when an order is paid after it was cancelled', async () => {
  setOrder('i1');
  const { pay, reload, paymentStatus, onEnd } = await openOrder(createService(), 'i1');
  await pay();
  setOrder('i1', { state: 'cancelled' });
  await sendPaymentResult('1');
  await reload();
  await wait(2 * CONFIRMATION_TIMEOUT);
  expect(paymentStatus()).toBe('tooLate');
  expect(onEnd).not.toHaveBeenCalled();
});

test('prompts again for a cancellation when the order was paid during the first prompt', async () => {
  setOrder('i1', { cancelQuestion: '取消预约？' });
  const { cancel } = await openOrder(createService(), 'i1');
  const cancellation = cancel();
  await screen.findByText('取消预约？');
  const paidOrder = setOrder('i1', { state: 'paid', cancelQuestion: '取消预约？' });
  await press('确定');
  await wait(1000);
  await press('确定');
  expect(await cancellation).toBe(paidOrder);
});

test('does not cancel an order that stopped being cancellable during the prompt', async () => {
  setOrder('i1', { cancelQuestion: '取消预约？' });
  const { cancel } = await openOrder(createService(), 'i1');
  const cancellation = cancel();
  await screen.findByText('取消预约？');
  setOrder('i1', { state: 'paid' });
  await press('确定');
  await press('我知道了');
  expect(await cancellation).toBeUndefined();
});

test('shows a loading indicator and blocks other payments while the host is opening a payment', async () => {
  setOrder('i1');
  setOrder('i2');
  const service = createService();
  const [firstScreen, secondScreen] = [await openOrder(service, 'i1'), await openOrder(service, 'i2')];
  const getBusyCount = () => useOverlayStore.getState().busyStates.length;
  await firstScreen.pay();
  await secondScreen.pay();
  expect([firstScreen.isOpeningPayment(), getBusyCount()]).toEqual([true, 1]);
  expect(hostCallArguments('weixinInspection')).toEqual(['i1']);
  await wait(OPENING_TIMEOUT); // the host sends no result
  expect([firstScreen.isOpeningPayment(), getBusyCount()]).toEqual([false, 0]);
  await secondScreen.pay();
  await sendPaymentResult('0');
  expect(firstScreen.onEnd).not.toHaveBeenCalled();
  expect([firstScreen.paymentStatus(), secondScreen.paymentStatus()]).toEqual(['confirming', undefined]);
});

test('does not offer payment again when the late refusal of an earlier payment precedes the result', async () => {
  setOrder('i1');
  setOrder('i2');
  const service = createService();
  const [firstScreen, secondScreen] = [await openOrder(service, 'i1'), await openOrder(service, 'i2')];
  await firstScreen.pay();
  await wait(OPENING_TIMEOUT); // the user leaves the host's payment screen, which sends no result yet
  await secondScreen.pay();
  await sendPaymentResult('0');
  await sendPaymentResult('1');
  expect(secondScreen.paymentStatus()).toBe('confirming');
});

test("does not offer payment again when the refusal of the order's first payment arrives during the second", async () => {
  setOrder('i1');
  const { pay, paymentStatus } = await openOrder(createService(), 'i1');
  await pay();
  await wait(CONFIRMATION_TIMEOUT + 1000); // the host sends no result, so the user can pay again
  await pay();
  await sendPaymentResult('0');
  await sendPaymentResult('1');
  expect(hostCallArguments('weixinInspection')).toEqual(['i1', 'i1']);
  expect(paymentStatus()).toBe('confirming');
});

test('ignores a refusal that arrives while another service is in front', async () => {
  setOrder('i1');
  const { pay, paymentStatus, onEnd } = await openOrder(createService(), 'i1');
  await pay();
  createService('above');
  await sendPaymentResult('0');
  expect(paymentStatus()).toBe('confirming');
  expect(onEnd).not.toHaveBeenCalled();
});

test.each([
  ['accepts', 'its service', 'confirming'],
  ['ignores', 'another service', undefined],
])(
  '%s a "paid" result that arrives after six minutes while %s is in front',
  async (_, serviceInFront, expectedStatus) => {
    setOrder('i1');
    const { pay, paymentStatus } = await openOrder(createService(), 'i1');
    await pay();
    await wait(CONFIRMATION_TIMEOUT + 60_000);
    if (serviceInFront === 'another service') createService('above');
    await sendPaymentResult('1');
    expect(paymentStatus()).toBe(expectedStatus);
  },
);

test("passes the platform's amount and the cost type to the host for a nursing payment", async () => {
  const amountFields = { amount: 238.5, amountForHost: '238.50' };
  const bill = setOrder('n1', { kind: 'nursing', isSurcharge: true, ...amountFields });
  const { pay } = await openOrder(createService(), 'n1');
  await pay(bill, 'alipay');
  expect(hostCallArguments('alipayNurService').map(raw => JSON.parse(String(raw)))).toEqual([
    { orderId: 'n1', costType: '2', payAmount: '238.50', serviceCode: '10185' },
  ]);
});

test('polls the platform for a payment at growing intervals, and reloads when the app returns to the foreground', async () => {
  const bill = setOrder('i1');
  const service = createService();
  const { pay } = await openOrder(service, 'i1');
  const addAppStateListener = jest.spyOn(AppState, 'addEventListener');
  const reload = jest.fn(async () => {});
  await renderHook(() => usePaymentStatus({ requestedAt: new Date(), reload }, [bill]), {
    wrapper: ({ children }: { children: React.ReactNode }) => (
      <ServiceProvider service={service}>{children}</ServiceProvider>
    ),
  });
  await pay();
  const countReloadsWithin = async (time: number) => {
    reload.mockClear();
    for (let elapsed = 0; elapsed < time; elapsed += 500) await wait(500);
    return reload.mock.calls.length;
  };
  expect(await countReloadsWithin(20_000)).toBeGreaterThan(2);
  await countReloadsWithin(200_000);
  expect(await countReloadsWithin(20_000)).toBeLessThan(2);
  const changeCountBefore = changes.count();
  reload.mockClear();
  addAppStateListener.mock.lastCall?.[1]('active');
  expect(reload).toHaveBeenCalledTimes(1);
  // The other screens must not reload. They reload when `changes.count()` increases, so the count must stay the same.
  expect(changes.count()).toBe(changeCountBefore);
});
