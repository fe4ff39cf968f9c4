import { act, renderHook } from '@testing-library/react-native';
import { front } from '../../../playground/host/front';
import { aMoment, inService } from '../../../playground/testing';
import type { Answer } from '../request';
import { changes } from '../request/changes';
import { fieldsOf } from '../rules/json';
import { type Page, pageOf, useLoad, usePages } from './load';

const found = <T,>(data: T): Answer<T> => ({ ok: true, code: '0', message: '', data });
const failure: Answer<never> = { ok: false, code: '', message: '' };

/** Creates fake requests that stay pending until the test resolves them. */
function pending<T>() {
  const answers = new Map<string, (answer: Answer<T>) => void>();
  return {
    load: (name: string) => new Promise<Answer<T>>(resolve => answers.set(name, resolve)),
    answer: (name: string, answer: Answer<T>) => act(async () => answers.get(name)?.(answer)),
  };
}

test('ignores a late response for a previously selected member', async () => {
  const { load, answer } = pending<string>();
  const { result, rerender } = await renderHook(
    ({ pid }: { pid: string }) => useLoad(() => load(pid), [pid]),
    { ...inService, initialProps: { pid: 'A' } },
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

test('ignores a late page for a previously selected member', async () => {
  const { load, answer } = pending<Page<string>>();
  const { result, rerender } = await renderHook(
    ({ pid }: { pid: string }) => usePages(() => load(pid), [pid]),
    { ...inService, initialProps: { pid: 'A' } },
  );
  await rerender({ pid: 'B' });
  await answer('B', found({ rows: ['visit of B'] }));
  await answer('A', found({ rows: ['visit of A'] }));
  expect(result.current).toMatchObject({ rows: ['visit of B'], loading: false });
});

test('renders once initially and once for each response', async () => {
  const { load, answer } = pending<Page<string>>();
  const draw = jest.fn(() => [useLoad(() => load('cards'), []), usePages(() => load('visits'), [])]);
  await renderHook(draw, inService);
  expect(draw).toHaveBeenCalledTimes(1);
  await answer('cards', found({ rows: [] }));
  expect(draw).toHaveBeenCalledTimes(2);
  await answer('visits', found({ rows: [] }));
  expect(draw).toHaveBeenCalledTimes(3);
});

test('keeps the current data when a reload fails', async () => {
  const { load, answer } = pending<string>();
  const { result } = await renderHook(() => useLoad(() => load('A'), []), inService);
  await answer('A', found('cards'));
  await act(async () => void result.current.reload());
  expect(result.current).toMatchObject({ data: 'cards', loading: true });
  await answer('A', failure);
  expect(result.current).toMatchObject({ data: 'cards', failed: failure, loading: false });
});

test('reloads after a change and marks the data as stale until a reload succeeds', async () => {
  const { load, answer } = pending<string>();
  const { result } = await renderHook(() => useLoad(() => load('order'), []), inService);
  await answer('order', found('unpaid'));
  await act(async () => changes.note());
  await aMoment();
  expect(result.current).toMatchObject({ data: 'unpaid', loading: false, stale: true });
  await answer('order', failure);
  expect(result.current).toMatchObject({ data: 'unpaid', failed: failure, stale: true });
  await act(async () => void result.current.reload());
  await answer('order', found('cancelled'));
  expect(result.current).toMatchObject({ data: 'cancelled', stale: false });
});

test('marks data requested before a change as stale, even if it arrives after the change', async () => {
  const { load, answer } = pending<Page<string>>();
  const { result } = await renderHook(
    () => [useLoad(() => load('order'), []), usePages(() => load('orders'), [])],
    inService,
  );
  await act(async () => {
    changes.note();
    await answer('order', found({ rows: [] }));
    await answer('orders', found({ rows: [] }));
  });
  expect(result.current.map(({ came, stale }) => [!!came, stale])).toEqual(Array(2).fill([true, true]));
});

test('keeps data that ignores changes to favourites after such a change, but not after any other', async () => {
  const load = jest.fn(async () => found('slots'));
  const ignored = { ignoresChanges: 'favourites' } as const;
  const { result } = await renderHook(() => useLoad(load, [], ignored), inService);
  await act(() => changes.during(Promise.resolve(), true));
  expect(result.current.stale).toBe(false);
  await aMoment();
  expect(load).toHaveBeenCalledTimes(1);
  await act(() => changes.during(Promise.resolve()));
  await aMoment();
  expect(load).toHaveBeenCalledTimes(2);
});

test.each([
  ['hides a reload that completes during another change', false, 'before'],
  ['shows a reload that completes during a change to favourites', true, 'after'],
])('a load that ignores changes to favourites %s', async (_, isFavourite, shown) => {
  const { load, answer } = pending<string>();
  const ignored = { ignoresChanges: 'favourites' } as const;
  const { result } = await renderHook(() => useLoad(() => load('slots'), [], ignored), inService);
  await answer('slots', found('before'));
  const change = pending<string>();
  changes.during(change.load('change'), isFavourite);
  await act(async () => void result.current.reload());
  await answer('slots', found('after'));
  expect(result.current.data).toBe(shown);
  await change.answer('change', found(''));
  await aMoment();
  await answer('slots', found('after')); // only another change causes this second reload
  expect(result.current).toMatchObject({ data: 'after', loading: false, stale: false });
});

test('ignores a reload that completes while a change is in flight, because its data may predate the change', async () => {
  const { load, answer } = pending<string>();
  const { result } = await renderHook(() => useLoad(() => load('notices'), []), inService);
  await answer('notices', found('first'));
  const change = pending<string>();
  changes.during(change.load('switch'));
  await act(async () => void result.current.reload());
  await answer('notices', found('from before'));
  expect(result.current.data).toBe('first');
  await change.answer('switch', found(''));
  await aMoment();
  await answer('notices', found('from after'));
  expect(result.current).toMatchObject({ data: 'from after', stale: false });
});

test('calls onLoadSuccess only after a successful load', async () => {
  const { load, answer } = pending<string>();
  front().onLoadSuccess = jest.fn();
  const { result } = await renderHook(() => useLoad(() => load('orders'), []), inService);
  await answer('orders', failure);
  expect(front().onLoadSuccess).not.toHaveBeenCalled();
  await act(async () => void result.current.reload());
  await answer('orders', found('one order'));
  expect(front().onLoadSuccess).toHaveBeenCalledTimes(1);
  front().onLoadSuccess = undefined;
});

test('reports a loader that throws as an unreadable response, not as a network error', async () => {
  const { result } = await renderHook(
    () =>
      useLoad((): Promise<Answer<string>> => {
        throw new Error('no such member');
      }, []),
    inService,
  );
  expect(result.current).toMatchObject({ failed: { code: 'unreadable' }, loading: false });
});

const record = (sent: unknown) => String(fieldsOf(sent).name);
const named = (...names: string[]) => names.map(name => ({ name }));

test('loads pages in order and retries a failed page instead of skipping it', async () => {
  const { load, answer } = pending<Page<string>>();
  const { result } = await renderHook(() => usePages(page => load(String(page)), []), inService);
  const more = () => act(async () => result.current.more());
  const page = (...rows: string[]) => found({ rows, pages: 3 });
  await answer('1', page('a'));
  await more();
  await more();
  await answer('2', failure);
  expect(result.current).toMatchObject({ rows: ['a'], failed: failure });
  await more();
  await answer('2', page('b'));
  await more();
  await answer('3', page('c'));
  expect(result.current).toMatchObject({ rows: ['a', 'b', 'c'], ended: true, failed: undefined });
  await act(async () => void result.current.reload());
  expect(result.current).toMatchObject({ rows: ['a', 'b', 'c'], loading: true, further: false });
  await answer('1', page('d'));
  expect(result.current).toMatchObject({ rows: ['d'], ended: false });
});

test('reloads all the pages loaded so far after a change', async () => {
  let added = 0;
  const { result } = await renderHook(
    () => usePages(async page => found({ rows: [page + added], pages: 9 }), []),
    inService,
  );
  await act(async () => result.current.more());
  expect(result.current.rows).toEqual([1, 2]);
  added = 100;
  await act(async () => changes.note());
  await aMoment();
  expect(result.current).toMatchObject({ rows: [101, 102], ended: false });
  await act(async () => result.current.more());
  expect(result.current.rows).toEqual([101, 102, 103]);
});

test('stops reloading at an empty page, even if the platform reports a next page', async () => {
  let left = ['a'];
  const load = jest.fn(async (page: number) => (page > 9 ? failure : found({ rows: left, next: page + 1 })));
  const { result } = await renderHook(() => usePages(load, []), inService);
  left = [];
  await act(async () => result.current.renew());
  expect(load).toHaveBeenCalledTimes(2);
  expect(result.current.rows).toEqual([]);
});

test('marks a list as stale after a change until a reload succeeds', async () => {
  const { load, answer } = pending<Page<string>>();
  const { result } = await renderHook(() => usePages(page => load(String(page)), []), inService);
  await answer('1', found({ rows: ['unpaid'] }));
  await act(async () => changes.note());
  await aMoment();
  await answer('1', failure);
  expect(result.current).toMatchObject({ rows: ['unpaid'], stale: true });
  await act(async () => void result.current.reload());
  await answer('1', found({ rows: ['cancelled'] }));
  expect(result.current).toMatchObject({ rows: ['cancelled'], stale: false });
});

test('does not load a page twice when more() is called again before the list re-renders', async () => {
  const load = jest.fn(async (page: number) => found({ rows: [page], pages: 9 }));
  const { result } = await renderHook(() => usePages(load, []), inService);
  const { more } = result.current;
  await act(async () => {
    more();
    await load.mock.results[1]?.value;
    await null;
    more();
  });
  expect(result.current.rows).toEqual([1, 2]);
  await act(async () => result.current.more());
  expect(result.current.rows).toEqual([1, 2, 3]);
});

test.each([
  ['the number of the next page', { hasNextPage: true, nextPage: 2, pages: 9 }, { next: 2, pages: 9 }],
  ['no next page when hasNextPage is false', { hasNextPage: false, nextPage: 2, pages: 9 }, {}],
  ['the page count', { pages: '3' }, { pages: 3 }],
])('pageOf reads %s', (_, sent, told) => {
  const page = pageOf(record)({ list: named('a', 'b'), total: 41, ...sent });
  expect(page).toEqual({ rows: ['a', 'b'], total: 41, ...told });
});

test('ends the list when the first page has fewer rows than the "least" option', async () => {
  const { result } = await renderHook(
    () => usePages(async () => found({ rows: ['a'], next: 2 }), [], { least: 2 }),
    inService,
  );
  expect(result.current.ended).toBe(true);
});
