import { act, renderHook } from '@testing-library/react-native';
import type { Answer } from '../request';
import { useLoad, usePages } from './load';

const found = <T,>(data: T): Answer<T> => ({ ok: true, code: '0', message: '', data });
const failure: Answer<never> = { ok: false, code: '', message: '' };

/** Requests whose answers the test gives when it likes. */
function pending<T>() {
  const answers = new Map<string, (answer: Answer<T>) => void>();
  return {
    load: (name: string) => new Promise<Answer<T>>(resolve => answers.set(name, resolve)),
    answer: (name: string, answer: Answer<T>) => act(async () => answers.get(name)?.(answer)),
  };
}

test("one member's late answer never shows under another", async () => {
  const { load, answer } = pending<string>();
  const { result, rerender } = await renderHook(
    ({ pid }: { pid: string }) => useLoad(() => load(pid), [pid]),
    {
      initialProps: { pid: 'A' },
    },
  );
  await answer('A', found('cards of A'));
  expect(result.current.data).toBe('cards of A');
  await rerender({ pid: 'B' });
  expect(result.current).toMatchObject({ data: undefined, loading: true });
  await rerender({ pid: 'C' });
  await answer('C', found('cards of C'));
  await answer('B', found('cards of B'));
  expect(result.current).toMatchObject({ data: 'cards of C', loading: false });
});

test('a failed reload keeps what is on the screen', async () => {
  const { load, answer } = pending<string>();
  const { result } = await renderHook(() => useLoad(() => load('A'), []));
  await answer('A', found('cards'));
  await act(async () => void result.current.reload());
  await answer('A', failure);
  expect(result.current).toMatchObject({ data: 'cards', failed: failure, loading: false });
});

test('pages follow each other; a failed one is asked for again, none is skipped', async () => {
  const { load, answer } = pending<string[]>();
  const { result } = await renderHook(() =>
    usePages(
      page => load(String(page)),
      (rows = [], page) => ({ rows, next: page < 3 ? page + 1 : undefined }),
      [],
    ),
  );
  const more = () => act(async () => result.current.more());
  await answer('1', found(['a']));
  await more();
  await more();
  await answer('2', failure);
  expect(result.current).toMatchObject({ rows: ['a'], failed: failure });
  await more();
  await answer('2', found(['b']));
  await more();
  await answer('3', found(['c']));
  expect(result.current).toMatchObject({ rows: ['a', 'b', 'c'], ended: true, failed: undefined });
});
