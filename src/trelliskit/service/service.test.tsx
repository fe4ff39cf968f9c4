import { act, renderHook } from '@testing-library/react-native';
import { askedOfHost } from '../../../playground/testing';
import { startService } from '../../shell/startService';
import { host } from '../host';
import { useHostEvent } from '../host/useHostEvent';
import type { Service } from '../service';
import { ServiceContext, useService } from '../service';
import { bringToFront, unregisterService } from '../service/front';
import { AppCode } from './editions';
import { endpoints, operationsOf } from './endpoints';
import { useCountdown, useFormOwner, useStatePerOwner, useSubmit } from './hooks';
import { defineModel } from './model';

const inside = (service: Service) => ({
  wrapper: ({ children }: { children: React.ReactNode }) => (
    <ServiceContext value={service}>{children}</ServiceContext>
  ),
});
const settle = () => act(async () => {});

test('a covered service keeps its own launch parameters, theme and edition', async () => {
  const own = startService({ app: AppCode.RILOM, userId: 'below' });
  const { result } = await renderHook(useService, inside(own));
  startService({ app: AppCode.VOMAR, userId: 'above' });
  const { launch, theme, isEdition } = result.current;
  expect([launch.userId, theme.HospitalName, isEdition('RILOM'), isEdition('VOMAR')]).toEqual([
    'below',
    'RILOM',
    true,
    false,
  ]);
});

const { Find } = operationsOf(endpoints({ rows: { Find: ['/find', '1.0.0'] } }));
const OwnSpace = defineModel({ note: '' }, (set, get, { launch }) => ({
  write: (note: string) => set({ note }),
  read: () => `${launch.userId}: ${get().note}`,
}));

test('two open instances of a service have separate state, accounts and URLs', () => {
  const [one, other] = ['one', 'other'].map(userId =>
    startService({ moduleName: 'Prescription', userId, msaHost: `http://${userId}` }),
  ) as [Service, Service];
  OwnSpace.actionsFor(one).write('paid');
  expect([one, other].map(service => OwnSpace.actionsFor(service).read())).toEqual(['one: paid', 'other: ']);
  expect([one, other].map(service => Find(service).url)).toEqual(['http://one/find', 'http://other/find']);
});

test('a covered service defers host calls that open or close pages, but sends other host calls immediately', async () => {
  const own = startService({});
  const above = startService({});
  own.host.send('BluetoothLink', '1');
  own.host.send('popView', 'below');
  own.host.send('changeMobile', '13900001111');
  // `own` is covered by `above`, but its location request must not be deferred. Location requests run one at a time, so
  // deferring this request would stop `above` from getting a location.
  own.host.send('getLocationInfo', '');
  expect(['popView', 'changeMobile', 'getLocationInfo'].map(askedOfHost)).toEqual([
    [],
    ['13900001111'],
    [''],
  ]);
  unregisterService(above);
  expect(['BluetoothLink', 'popView'].map(askedOfHost)).toEqual([['1'], ['below']]);
});

test('a closed service sends no further close requests to the host', async () => {
  const [own, above] = [startService({}), startService({})];
  own.host.send('popView', 'late');
  unregisterService(own);
  unregisterService(above);
  own.host.send('popView', 'later');
  bringToFront(own); // simulates a touch that arrives after the service has closed
  expect(askedOfHost('popView')).not.toEqual(expect.arrayContaining([expect.stringMatching('late')]));
});

test('a host event goes to the topmost service that listens for it, but the unread count goes to all services', async () => {
  const received: unknown[] = [];
  const services = ['first', 'second'].map(userId => startService({ userId }));
  for (const service of services)
    await renderHook(() => {
      const { launch } = useService();
      useHostEvent('Bluetooth', ({ low }) => received.push(`${low} of ${launch.userId}`));
      useHostEvent('changeUnreadMsgCount', count => received.push(`${count} for ${launch.userId}`));
      useHostEvent('FaceRecognitionKey', () => received.push(`check of ${launch.userId}`));
    }, inside(service));
  const receivedDuring = async (emit: () => void) => {
    received.length = 0;
    await act(async () => emit());
    return received;
  };
  const reading = { low: '80', height: '120', heat: '70', date: '' };
  const above = startService({ userId: 'a message from the hospital' });
  expect(await receivedDuring(() => host.emit('Bluetooth', reading))).toEqual(['80 of second']);
  expect(await receivedDuring(() => host.emit('changeUnreadMsgCount', 3))).toEqual([
    '3 for first',
    '3 for second',
  ]);
  expect(await receivedDuring(() => services[0]?.host.emit('FaceRecognitionKey'))).toEqual([
    'check of first',
  ]);
  unregisterService(above);
});

test("a covered service's countdown catches up when the service returns to the front", async () => {
  jest.useFakeTimers();
  const { result } = await renderHook(useCountdown, inside(startService({})));
  await act(async () => result.current[1](60));
  const above = startService({});
  await act(async () => jest.advanceTimersByTime(20000));
  expect(result.current[0]).toBe(60);
  await act(async () => unregisterService(above));
  expect(result.current[0]).toBe(40);
  jest.useRealTimers();
});

test('useSubmit ignores a second tap until the first run has ended', async () => {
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

test("assigns form input to the person selected at the next edit, and keeps each person's input separate", async () => {
  const { result, rerender } = await renderHook(
    ({ who }: { who?: string }) => useStatePerOwner(useFormOwner(who), 'nothing'),
    { initialProps: {} },
  );
  const messageTo = async (who: string) => {
    await rerender({ who });
    return result.current[0];
  };
  await act(async () => result.current[1]('a cough'));
  expect(await messageTo('tapped by mistake')).toBe('a cough');
  expect(await messageTo('meant')).toBe('a cough');
  await act(async () => result.current[1]('a cough, since Monday'));
  expect(await messageTo('tapped by mistake')).toBe('nothing');
  const sayLate = result.current[1];
  expect(await messageTo('meant')).toBe('a cough, since Monday');
  await act(async () => sayLate('a photo that took its time'));
  expect(result.current[0]).toBe('a cough, since Monday');
});
