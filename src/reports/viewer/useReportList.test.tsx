import { act, renderHook, waitFor } from '@testing-library/react-native';
import { inService } from '../../../playground/testing';
import { startService } from '../../shell/startService';
import { useReportList } from './useReportList';

test.each([
  ['forward moves to the next loaded report', { index: 3, loadedCount: 20, total: 45 }, [1], 4],
  [
    'past the loaded reports stops at the first report of the pending page',
    { index: 19, loadedCount: 20, total: 45 },
    [1, 1],
    20,
  ],
  ['past the last report does nothing', { index: 34, loadedCount: 35, total: 35 }, [1], 34],
  ['back from the first report does nothing', { index: 0, loadedCount: 20, total: 35 }, [-1], 0],
  // In the next case, the platform reports a total of 20 although only 19 reports exist.
  ['forward does nothing when no further page exists', { index: 18, loadedCount: 19, total: 20 }, [1], 18],
] as const)('going %s', async (_, { index, loadedCount, total }, steps, expectedIndex) => {
  startService({});
  jest.spyOn(globalThis, 'fetch').mockReturnValue(new Promise(() => {}));
  const records = Array.from({ length: loadedCount }, () => ({}));
  const { result } = await renderHook(() => useReportList({ records, index, total }), inService);
  for (const step of steps) await act(async () => void result.current.moveBy(step));
  expect(result.current.index).toBe(expectedIndex);
});

test.each([
  ['first page, although the previous screen counted reports, is a failure', 0, true],
  ['further page ends the list', 20, false],
] as const)('a response without data for the %s', async (_, loadedCount, isFailure) => {
  startService({});
  jest.spyOn(globalThis, 'fetch').mockImplementation(async () => Response.json({ errCode: '0' }));
  const records = Array.from({ length: loadedCount }, () => ({}));
  const { result } = await renderHook(
    () => useReportList({ records, index: loadedCount, total: 45 }),
    inService,
  );
  await act(async () => result.current.loadMore());
  await waitFor(() => expect(result.current).toMatchObject({ total: isFailure ? 45 : 20, isEmpty: false }));
  expect(!!result.current.failure).toBe(isFailure);
});
