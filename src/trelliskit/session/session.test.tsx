import { act, renderHook } from '@testing-library/react-native';
import { host } from '../host';
import { useHostEvent } from '../host/useHostEvent';
import {
  bringToFront,
  closeSession,
  deffines,
  here,
  type Session,
  SessionContext,
  startSession,
  variables,
} from '.';
import { AppCode } from './editions';
import { useCountdown, useStateOf, useSubmit, useWhose } from './hooks';

const below = () => startSession({ app: AppCode.RILOM, userId: 'below' });
const inside = (session: Session) => ({
  wrapper: ({ children }: { children: React.ReactNode }) => (
    <SessionContext value={session}>{children}</SessionContext>
  ),
});
const settle = () => act(async () => {});

test('what a covered service waits for goes on when it is in front again, and as itself', async () => {
  const own = below();
  const went: unknown[] = [];
  here(Promise.resolve('answer')).then(answer => went.push(answer, variables.userId, deffines.HospitalName));
  here(Promise.reject(new Error('lost'))).catch(() => went.push('failure'));
  const above = startSession({ app: AppCode.VOMAR });
  await settle();
  expect(went).toEqual([]);
  closeSession(above);
  await settle();
  expect(went).toEqual(['answer', 'below', 'RILOM', 'failure']);
  expect(variables.userId).toBe('below');
  closeSession(own);
});

test('a service that was closed while it was covered never goes on', async () => {
  const own = below();
  const goOn = jest.fn();
  here(Promise.resolve()).then(goOn);
  const above = startSession({});
  closeSession(own);
  closeSession(above);
  bringToFront(startSession({}));
  await settle();
  expect(goOn).not.toHaveBeenCalled();
});

test('events reach the service in front at once, the covered one when it is touched', async () => {
  const heard: unknown[] = [];
  const sessions = ['first', 'second'].map(userId => startSession({ userId }));
  for (const session of sessions)
    await renderHook(
      () => useHostEvent('popToChatList', () => heard.push(variables.userId)),
      inside(session),
    );
  await act(async () => host.emit('popToChatList'));
  expect(heard).toEqual(['second']);
  await act(async () => bringToFront(sessions[0] as Session));
  expect(heard).toEqual(['second', 'first']);
});

test('a covered service never hears late how a payment ended', async () => {
  const [below, above] = ['below', 'above'].map(userId => startSession({ userId }));
  const hear = jest.fn();
  await renderHook(() => useHostEvent('alipayResult_ios', hear), inside(below as Session));
  await act(async () => host.emit('alipayResult_ios', { result: '1' }));
  await act(async () => closeSession(above as Session));
  expect(hear).not.toHaveBeenCalled();
  await act(async () => host.emit('alipayResult_ios', { result: '1' }));
  expect(hear).toHaveBeenCalledTimes(1);
});

test('the countdown of a covered service is right when it is seen again', async () => {
  jest.useFakeTimers();
  const own = below();
  const { result } = await renderHook(useCountdown, inside(own));
  await act(async () => result.current[1](60));
  const above = startSession({});
  await act(async () => jest.advanceTimersByTime(20000));
  expect(result.current[0]).toBe(60);
  await act(async () => closeSession(above));
  expect(result.current[0]).toBe(40);
  jest.useRealTimers();
});

test('a second tap starts nothing until the first has ended', async () => {
  let end = () => {};
  const work = jest.fn(
    () =>
      new Promise<void>(done => {
        end = done;
      }),
  );
  const { result } = await renderHook(() => useSubmit(work));
  result.current();
  result.current();
  expect(work).toHaveBeenCalledTimes(1);
  end();
  await settle();
  result.current();
  expect(work).toHaveBeenCalledTimes(2);
});

test('what is said belongs to who was chosen when it went on, and to nobody else', async () => {
  const { result, rerender } = await renderHook(
    ({ who }: { who?: string }) => useStateOf(useWhose(who), 'nothing'),
    { initialProps: {} },
  );
  const said = async (who: string) => {
    await rerender({ who });
    return result.current[0];
  };
  await act(async () => result.current[1]('a cough'));
  expect(await said('tapped by mistake')).toBe('a cough');
  expect(await said('meant')).toBe('a cough');
  await act(async () => result.current[1]('a cough, since Monday'));
  expect(await said('tapped by mistake')).toBe('nothing');
  const sayLate = result.current[1];
  expect(await said('meant')).toBe('a cough, since Monday');
  await act(async () => sayLate('a photo that took its time'));
  expect(result.current[0]).toBe('a cough, since Monday');
});
