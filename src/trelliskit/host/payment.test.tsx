import { act, renderHook } from '@testing-library/react-native';
import { hostEmit, hostLog } from '../../../playground/host/modules';
import { askedOfHost } from '../../../playground/testing';
import { bringToFront, type Session, SessionContext, startSession } from '../session';
import { usePayment } from './payment';

const openScreen = async (own: Session) => {
  const ended = jest.fn();
  const { result } = await renderHook(() => usePayment(ended), {
    wrapper: ({ children }: { children: React.ReactNode }) => (
      <SessionContext value={own}>{children}</SessionContext>
    ),
  });
  return { ended, now: () => result.current };
};
const result = (paid: unknown) => act(async () => hostEmit('alipayResult_ios', { result: paid }));

beforeEach(() => {
  hostLog.length = 0;
  jest.useFakeTimers();
});
afterEach(() => jest.useRealTimers());

test('an order is handed over once, and the screen hears how it ended', async () => {
  const { ended, now } = await openScreen(startSession({}));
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
});

test('without an answer the order can be paid again', async () => {
  const { now } = await openScreen(startSession({}));
  for (const paying of [true, false]) {
    await act(async () => (paying ? now().pay('weixinInspection', 'i1') : jest.advanceTimersByTime(3000)));
    expect(now().paying).toBe(paying);
  }
});

test('a screen below hears nothing of another one’s payment', async () => {
  const own = startSession({});
  const [list, detail] = [await openScreen(own), await openScreen(own)];
  await act(async () => list.now().pay('weixinPrescription', 'r1'));
  await act(async () => detail.now().pay('alipayPrescription', 'r2'));
  await result('1');
  expect(list.ended).not.toHaveBeenCalled();
  expect(detail.ended).toHaveBeenCalledWith(true);
  expect(askedOfHost('alipayPrescription')).toEqual(['r2']);
});

test('what came while another service was in front is for the platform to say', async () => {
  const own = startSession({ userId: 'below' });
  const { ended, now } = await openScreen(own);
  await act(async () => now().pay('weixinAppointment', 'c1'));
  startSession({ userId: 'above' });
  await result('1');
  expect(ended).not.toHaveBeenCalled();
  await act(async () => bringToFront(own));
  expect(ended).toHaveBeenCalledWith(undefined);
});
