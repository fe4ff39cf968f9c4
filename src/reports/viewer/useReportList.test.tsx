import { act, renderHook } from '@testing-library/react-native';
import { inService } from '../../../playground/testing';
import { startService } from '../../shell/startService';
import { useReportList } from './useReportList';

test.each([
  ['a loaded report', { index: 3, loaded: 20, total: 45 }, [1], 4],
  ['the first of the next page, and waits for it', { index: 19, loaded: 20, total: 45 }, [1, 1], 20],
  ['nowhere behind the last', { index: 34, loaded: 35, total: 35 }, [1], 34],
  ['nowhere before the first', { index: 0, loaded: 20, total: 35 }, [-1], 0],
  // The platform counted one that it doesn't have.
  ['nowhere where no page will bring a report', { index: 18, loaded: 19, total: 20 }, [1], 18],
] as const)('turns to %s', async (_, { index, loaded, total }, steps, to) => {
  startService({});
  jest.spyOn(globalThis, 'fetch').mockReturnValue(new Promise(() => {}));
  const records = Array.from({ length: loaded }, () => ({}));
  const { result } = await renderHook(() => useReportList({ records, index, total }), inService);
  for (const step of steps) await act(async () => void result.current.turn(step));
  expect(result.current.index).toBe(to);
});
