import { act, renderHook } from '@testing-library/react-native';
import { hostEmit, hostLog } from '../../../playground/host/modules';
import { askedOfHost } from '../../../playground/testing';
import { startService } from '../../shell/startService';
import { useLayer } from '../overlay';
import type { Service } from '../service';
import { ServiceContext } from '../service';
import { usePaid, usePayment } from './payment';

let accounts = 0;

const inService =
  (own: Service) =>
  ({ children }: { children: React.ReactNode }) => <ServiceContext value={own}>{children}</ServiceContext>;

const openScreen = async (own: Service) => {
  const ended = jest.fn();
  const { result, unmount } = await renderHook(() => usePayment(ended), { wrapper: inService(own) });
  return { ended, now: () => result.current, close: unmount };
};
const result = (paid: unknown) => act(async () => hostEmit('alipayResult_ios', { result: paid }));

beforeEach(() => {
  hostLog.length = 0;
  jest.useFakeTimers();
});
afterEach(() => jest.useRealTimers());

test('an order is handed over once, and the screen hears how it ended', async () => {
  const { ended, now } = await openScreen(startService({ userId: `payer-${++accounts}` }));
  await act(async () => {
    now().pay('weixinAppointment', 'c1');
    now().pay('weixinAppointment', 'c1');
  });
  expect(askedOfHost('weixinAppointment')).toEqual(['c1']);
  expect(now().paying).toBe(true);
  await result(1);
  expect(now().paying).toBe(false);
  await result('0');
  expect(ended.mock.calls).toEqual([[true]]);
  await act(async () => now().pay('weixinAppointment', 'c1'));
  expect(askedOfHost('weixinAppointment')).toEqual(['c1']);
});

test('while the host is about to show a payment the screen can not be left', async () => {
  const { now } = await openScreen(startService({}));
  const boxes = () => useLayer.getState().works.length;
  await act(async () => now().pay('weixinInspection', 'i1'));
  expect(boxes()).toBe(1);
  await result('0');
  expect(boxes()).toBe(0);
  await act(async () => now().pay('weixinInspection', 'i1'));
  await act(async () => jest.advanceTimersByTime(5000)); // the host says nothing
  expect(boxes()).toBe(0);
});

test('only an order that the host says was not paid can be paid again, by any way', async () => {
  const { now } = await openScreen(startService({ userId: `payer-${++accounts}` }));
  await act(async () => now().pay('weixinPrescription', 'r1'));
  await act(async () => jest.advanceTimersByTime(60000));
  await act(async () => now().pay('alipayPrescription', 'r1'));
  expect(askedOfHost('alipayPrescription')).toEqual([]);
  await result('0');
  await act(async () => now().pay('alipayPrescription', 'r1'));
  expect(askedOfHost('alipayPrescription')).toEqual(['r1']);
});

test('the host shows one payment at a time, so a refusal is of the last', async () => {
  const own = startService({ userId: `payer-${++accounts}` });
  const [list, detail] = [await openScreen(own), await openScreen(own)];
  await act(async () => list.now().pay('weixinInspection', 'i1'));
  await act(async () => jest.advanceTimersByTime(5000));
  await act(async () => detail.now().pay('weixinInspection', 'i2'));
  await result('0');
  expect(list.ended).not.toHaveBeenCalled();
  expect(detail.ended.mock.calls).toEqual([[false]]);
  expect(['i1', 'i2'].map(order => list.now().isHanded('weixinInspection', order))).toEqual([true, false]);
});

test('a second order waits until the payment of the first has opened', async () => {
  const { now } = await openScreen(startService({ userId: `payer-${++accounts}` }));
  await act(async () => {
    now().pay('weixinInspection', 'i1');
    now().pay('weixinInspection', 'i2');
  });
  expect(askedOfHost('weixinInspection')).toEqual(['i1']);
  expect(now().isHanded('weixinInspection', 'i2')).toBe(false);
});

test("what comes on top of a nurse's visit is paid although the visit was", async () => {
  const { now } = await openScreen(startService({ userId: `payer-${++accounts}` }));
  for (const costType of ['1', '2']) {
    await act(async () =>
      now().pay('weixinNurService', { orderId: 'n1', costType, payAmount: 238.5, serviceCode: '10185' }),
    );
    await result('1');
  }
  expect(askedOfHost('weixinNurService')).toHaveLength(2);
});

test('a payment that ends after its screen has gone leads nowhere, and its order is not paid again', async () => {
  const own = startService({ userId: `payer-${++accounts}` });
  const [left, list] = [await openScreen(own), await openScreen(own)];
  await act(async () => left.now().pay('weixinAppointment', 'c1'));
  await left.close();
  await result('1');
  expect(left.ended).not.toHaveBeenCalled();
  expect(list.now().isHanded('weixinAppointment', 'c1')).toBe(true);
});

test('what was paid stays so after the service was opened again, and for its account alone', async () => {
  const { now } = await openScreen(startService({ userId: 'one' }));
  await act(async () => now().pay('weixinInspection', 'paid'));
  await result('1');
  await act(async () => now().pay('weixinInspection', 'silent'));
  const held = async (userId: string) => {
    const again = await openScreen(startService({ userId }));
    return ['paid', 'silent'].map(order => again.now().isHanded('weixinInspection', order));
  };
  expect(await held('one')).toEqual([true, false]);
  expect(await held('two')).toEqual([false, false]);
});

test.each(['1', '0'])(
  'what came while another service was in front is for the platform to say (%s)',
  async how => {
    const own = startService({ userId: `below-${++accounts}` });
    const { ended, now } = await openScreen(own);
    await act(async () => now().pay('weixinAppointment', 'c1'));
    startService({ userId: 'above' });
    await result(how);
    expect(ended).toHaveBeenCalledWith(undefined);
    expect(now().isHanded('weixinAppointment', 'c1')).toBe(true);
  },
);

test('the platform is asked whether it has heard of a payment, less and less often', async () => {
  const own = startService({ userId: `payer-${++accounts}` });
  const { now } = await openScreen(own);
  const reload = jest.fn(async () => {});
  const { result: paid } = await renderHook(() => usePaid('Inspection', { reload }, ['i1', 'i2']), {
    wrapper: inService(own),
  });
  await act(async () => now().pay('weixinInspection', 'i1'));
  expect(['i1', 'i2'].map(paid.current)).toEqual([true, false]);
  const askedWithin = async (time: number) => {
    reload.mockClear();
    for (let passed = 0; passed < time; passed += 500) await act(async () => jest.advanceTimersByTime(500));
    return reload.mock.calls.length;
  };
  const early = await askedWithin(20000);
  expect(early).toBeGreaterThan(2);
  await askedWithin(200000);
  expect(await askedWithin(20000)).toBeLessThan(2);
});
