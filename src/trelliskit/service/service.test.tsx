import { act, renderHook } from '@testing-library/react-native';
import { hostCallArguments } from '../../../playground/testing';
import { startService } from '../../shell/startService';
import { host } from '../host';
import { useHostEvent } from '../host/useHostEvent';
import type { Service } from '../service';
import { ServiceContext, useService } from '../service';
import { AppCode } from './editions';
import { defineEndpoints, operationsOf } from './endpoints';
import { useCountdown, useSubmit } from './hooks';
import { defineModel } from './model';
import { bringToFront, unregisterService } from './serviceStack';

const withService = (service: Service) => ({
  wrapper: ({ children }: { children: React.ReactNode }) => (
    <ServiceContext value={service}>{children}</ServiceContext>
  ),
});
const flushPromises = () => act(async () => {});

test('a covered service keeps its own launch parameters, theme and edition', async () => {
  const coveredService = startService({ app: AppCode.RILOM, userId: 'below' });
  const { result } = await renderHook(useService, withService(coveredService));
  startService({ app: AppCode.VOMAR, userId: 'above' });
  const { launch, theme, isEdition } = result.current;
  expect([launch.userId, theme.HospitalName, isEdition('RILOM'), isEdition('VOMAR')]).toEqual([
    'below',
    'RILOM',
    true,
    false,
  ]);
});

const { Find } = operationsOf(defineEndpoints({ rows: { Find: ['/find', '1.0.0'] } }));
const noteStore = defineModel({ note: '' }, (set, get, { launch }) => ({
  write: (note: string) => set({ note }),
  read: () => `${launch.userId}: ${get().note}`,
}));

test('two open instances of a service have separate state, accounts and URLs', () => {
  const [firstService, secondService] = ['one', 'other'].map(userId =>
    startService({ moduleName: 'Prescription', userId, msaHost: `http://${userId}` }),
  ) as [Service, Service];
  noteStore.actionsFor(firstService).write('paid');
  expect([firstService, secondService].map(service => noteStore.actionsFor(service).read())).toEqual([
    'one: paid',
    'other: ',
  ]);
  expect([firstService, secondService].map(service => Find(service).url)).toEqual([
    'http://one/find',
    'http://other/find',
  ]);
});

test('a covered service defers host calls that open or close pages, but sends other host calls immediately', async () => {
  const coveredService = startService({});
  const upperService = startService({});
  coveredService.host.send('BluetoothLink', '1');
  coveredService.host.send('popView', 'below');
  coveredService.host.send('changeMobile', '13900001111');
  // `coveredService` is covered by `upperService`, but its location request must not be deferred. Location requests run
  // one at a time, so deferring this request would stop `upperService` from getting a location.
  coveredService.host.send('getLocationInfo', '');
  expect(['popView', 'changeMobile', 'getLocationInfo'].map(hostCallArguments)).toEqual([
    [],
    ['13900001111'],
    [''],
  ]);
  unregisterService(upperService);
  expect(['BluetoothLink', 'popView'].map(hostCallArguments)).toEqual([['1'], ['below']]);
});

test('a closed service sends no further close requests to the host', async () => {
  const [coveredService, upperService] = [startService({}), startService({})];
  coveredService.host.send('popView', 'late');
  unregisterService(coveredService);
  unregisterService(upperService);
  coveredService.host.send('popView', 'later');
  bringToFront(coveredService); // simulates a touch that arrives after the service has closed
  expect(hostCallArguments('popView')).not.toEqual(expect.arrayContaining([expect.stringMatching('late')]));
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
    }, withService(service));
  const collectReceived = async (emit: () => void) => {
    received.length = 0;
    await act(async () => emit());
    return received;
  };
  const reading = { low: '80', height: '120', heat: '70', date: '' };
  const upperService = startService({ userId: 'a message from the hospital' });
  expect(await collectReceived(() => host.emit('Bluetooth', reading))).toEqual(['80 of second']);
  expect(await collectReceived(() => host.emit('changeUnreadMsgCount', 3))).toEqual([
    '3 for first',
    '3 for second',
  ]);
  expect(await collectReceived(() => services[0]?.host.emit('FaceRecognitionKey'))).toEqual([
    'check of first',
  ]);
  unregisterService(upperService);
});

test("a covered service's countdown catches up when the service returns to the front", async () => {
  jest.useFakeTimers();
  const { result } = await renderHook(useCountdown, withService(startService({})));
  await act(async () => result.current[1](60));
  const upperService = startService({});
  await act(async () => jest.advanceTimersByTime(20000));
  expect(result.current[0]).toBe(60);
  await act(async () => unregisterService(upperService));
  expect(result.current[0]).toBe(40);
  jest.useRealTimers();
});

test('useSubmit ignores a second tap until the first run has ended', async () => {
  let finishWork = () => {};
  const work = jest.fn(
    () =>
      new Promise<void>(resolve => {
        finishWork = resolve;
      }),
  );
  const { result } = await renderHook(() => useSubmit(work));
  result.current();
  result.current();
  expect(work).toHaveBeenCalledTimes(1);
  finishWork();
  await flushPromises();
  result.current();
  expect(work).toHaveBeenCalledTimes(2);
});
