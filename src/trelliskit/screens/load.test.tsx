import { act, renderHook } from '@testing-library/react-native';
import { frontService } from '../../../playground/host/frontService';
import { inService, waitBriefly } from '../../../playground/testing';
import type { Result } from '../request';
import { changes } from '../request/changes';
import { fieldsOf } from '../rules/json';
import { type Page, pageParser, useLoad, usePages } from './load';

const resultWith = <T,>(data: T): Result<T> => ({ ok: true, code: '0', message: '', data });
const failure: Result<never> = { ok: false, code: '', message: '' };

/** Creates fake requests that stay pending until the test resolves them. */
function createRequests<T>() {
  const resolvers = new Map<string, (result: Result<T>) => void>();
  return {
    load: (name: string) => new Promise<Result<T>>(resolve => resolvers.set(name, resolve)),
    respond: (name: string, result: Result<T>) => act(async () => resolvers.get(name)?.(result)),
  };
}

test('ignores a late response for a previously selected member', async () => {
  const { load, respond } = createRequests<string>();
  const { result, rerender } = await renderHook(
    ({ pid }: { pid: string }) => useLoad(() => load(pid), [pid]),
    { ...inService, initialProps: { pid: 'A' } },
  );
  await respond('A', resultWith('cards of A'));
  expect(result.current.data).toBe('cards of A');
  await rerender({ pid: 'B' });
  expect(result.current).toMatchObject({ data: undefined, loading: true });
  await rerender({ pid: 'C' });
  await respond('C', resultWith('cards of C'));
  await respond('B', resultWith('cards of B'));
  expect(result.current).toMatchObject({ data: 'cards of C', loading: false });
});

test('ignores a late page for a previously selected member', async () => {
  const { load, respond } = createRequests<Page<string>>();
  const { result, rerender } = await renderHook(
    ({ pid }: { pid: string }) => usePages(() => load(pid), [pid]),
    { ...inService, initialProps: { pid: 'A' } },
  );
  await rerender({ pid: 'B' });
  await respond('B', resultWith({ rows: ['visit of B'] }));
  await respond('A', resultWith({ rows: ['visit of A'] }));
  expect(result.current).toMatchObject({ rows: ['visit of B'], loading: false });
});

test('renders once initially and once for each response', async () => {
  const { load, respond } = createRequests<Page<string>>();
  const renderHooks = jest.fn(() => [useLoad(() => load('cards'), []), usePages(() => load('visits'), [])]);
  await renderHook(renderHooks, inService);
  expect(renderHooks).toHaveBeenCalledTimes(1);
  await respond('cards', resultWith({ rows: [] }));
  expect(renderHooks).toHaveBeenCalledTimes(2);
  await respond('visits', resultWith({ rows: [] }));
  expect(renderHooks).toHaveBeenCalledTimes(3);
});

test('keeps the current data when a reload fails', async () => {
  const { load, respond } = createRequests<string>();
  const { result } = await renderHook(() => useLoad(() => load('A'), []), inService);
  await respond('A', resultWith('cards'));
  await act(async () => void result.current.reload());
  expect(result.current).toMatchObject({ data: 'cards', loading: true });
  await respond('A', failure);
  expect(result.current).toMatchObject({ data: 'cards', failure, loading: false });
});

test('reloads after a change and marks the data as stale until a reload succeeds', async () => {
  const { load, respond } = createRequests<string>();
  const { result } = await renderHook(() => useLoad(() => load('order'), []), inService);
  await respond('order', resultWith('unpaid'));
  await act(async () => changes.notify());
  await waitBriefly();
  expect(result.current).toMatchObject({ data: 'unpaid', loading: false, stale: true });
  await respond('order', failure);
  expect(result.current).toMatchObject({ data: 'unpaid', failure, stale: true });
  await act(async () => void result.current.reload());
  await respond('order', resultWith('cancelled'));
  expect(result.current).toMatchObject({ data: 'cancelled', stale: false });
});

test('marks data requested before a change as stale, even if it arrives after the change', async () => {
  const { load, respond } = createRequests<Page<string>>();
  const { result } = await renderHook(
    () => [useLoad(() => load('order'), []), usePages(() => load('orders'), [])],
    inService,
  );
  await act(async () => {
    changes.notify();
    await respond('order', resultWith({ rows: [] }));
    await respond('orders', resultWith({ rows: [] }));
  });
  expect(result.current.map(({ requestedAt, stale }) => [!!requestedAt, stale])).toEqual(
    Array(2).fill([true, true]),
  );
});

test('keeps data that ignores changes to favourites after such a change, but not after any other', async () => {
  const load = jest.fn(async () => resultWith('slots'));
  const options = { ignoresChanges: 'favourites' } as const;
  const { result } = await renderHook(() => useLoad(load, [], options), inService);
  await act(() => changes.track(Promise.resolve(), true));
  expect(result.current.stale).toBe(false);
  await waitBriefly();
  expect(load).toHaveBeenCalledTimes(1);
  await act(() => changes.track(Promise.resolve()));
  await waitBriefly();
  expect(load).toHaveBeenCalledTimes(2);
});

test.each([
  ['hides a reload that completes during another change', false, 'before'],
  ['shows a reload that completes during a change to favourites', true, 'after'],
])('a load that ignores changes to favourites %s', async (_, isFavouriteChange, expectedData) => {
  const { load, respond } = createRequests<string>();
  const options = { ignoresChanges: 'favourites' } as const;
  const { result } = await renderHook(() => useLoad(() => load('slots'), [], options), inService);
  await respond('slots', resultWith('before'));
  const changeRequests = createRequests<string>();
  changes.track(changeRequests.load('change'), isFavouriteChange);
  await act(async () => void result.current.reload());
  await respond('slots', resultWith('after'));
  expect(result.current.data).toBe(expectedData);
  await changeRequests.respond('change', resultWith(''));
  await waitBriefly();
  await respond('slots', resultWith('after')); // a change to favourites causes no second reload
  expect(result.current).toMatchObject({ data: 'after', loading: false, stale: false });
});

test('ignores a reload that completes while a change is in flight, because its data may predate the change', async () => {
  const { load, respond } = createRequests<string>();
  const { result } = await renderHook(() => useLoad(() => load('notices'), []), inService);
  await respond('notices', resultWith('first'));
  const changeRequests = createRequests<string>();
  changes.track(changeRequests.load('switch'));
  await act(async () => void result.current.reload());
  await respond('notices', resultWith('from before'));
  expect(result.current.data).toBe('first');
  await changeRequests.respond('switch', resultWith(''));
  await waitBriefly();
  await respond('notices', resultWith('from after'));
  expect(result.current).toMatchObject({ data: 'from after', stale: false });
});

test('calls onLoadSuccess only after a successful load', async () => {
  const { load, respond } = createRequests<string>();
  frontService().onLoadSuccess = jest.fn();
  const { result } = await renderHook(() => useLoad(() => load('orders'), []), inService);
  await respond('orders', failure);
  expect(frontService().onLoadSuccess).not.toHaveBeenCalled();
  await act(async () => void result.current.reload());
  await respond('orders', resultWith('one order'));
  expect(frontService().onLoadSuccess).toHaveBeenCalledTimes(1);
  frontService().onLoadSuccess = undefined;
});

test('reports a loader that throws as an unreadable response, not as a network error', async () => {
  const { result } = await renderHook(
    () =>
      useLoad((): Promise<Result<string>> => {
        throw new Error('no such member');
      }, []),
    inService,
  );
  expect(result.current).toMatchObject({ failure: { code: 'unreadable' }, loading: false });
});

const parseName = (raw: unknown) => String(fieldsOf(raw).name);
const recordsNamed = (...names: string[]) => names.map(name => ({ name }));

test('loads pages in order and retries a failed page instead of skipping it', async () => {
  const { load, respond } = createRequests<Page<string>>();
  const { result } = await renderHook(() => usePages(page => load(String(page)), []), inService);
  const loadMore = () => act(async () => result.current.loadMore());
  const createPageResult = (...rows: string[]) => resultWith({ rows, pages: 3 });
  await respond('1', createPageResult('a'));
  await loadMore();
  await loadMore();
  await respond('2', failure);
  expect(result.current).toMatchObject({ rows: ['a'], failure });
  await loadMore();
  await respond('2', createPageResult('b'));
  await loadMore();
  await respond('3', createPageResult('c'));
  expect(result.current).toMatchObject({ rows: ['a', 'b', 'c'], isComplete: true, failure: undefined });
  await act(async () => void result.current.reload());
  expect(result.current).toMatchObject({ rows: ['a', 'b', 'c'], loading: true, isNextPageRequest: false });
  await respond('1', createPageResult('d'));
  expect(result.current).toMatchObject({ rows: ['d'], isComplete: false });
});

test('reloads all the pages loaded so far after a change', async () => {
  let offset = 0;
  const { result } = await renderHook(
    () => usePages(async page => resultWith({ rows: [page + offset], pages: 9 }), []),
    inService,
  );
  await act(async () => result.current.loadMore());
  expect(result.current.rows).toEqual([1, 2]);
  offset = 100;
  await act(async () => changes.notify());
  await waitBriefly();
  expect(result.current).toMatchObject({ rows: [101, 102], isComplete: false });
  await act(async () => result.current.loadMore());
  expect(result.current.rows).toEqual([101, 102, 103]);
});

test('stops reloading at an empty page, even if the platform reports a next page', async () => {
  let rows = ['a'];
  const load = jest.fn(async (page: number) => (page > 9 ? failure : resultWith({ rows, next: page + 1 })));
  const { result } = await renderHook(() => usePages(load, []), inService);
  rows = [];
  await act(async () => result.current.reloadSilently());
  expect(load).toHaveBeenCalledTimes(2);
  expect(result.current.rows).toEqual([]);
});

test('does not append the last page again if the platform reports it as the next page', async () => {
  const load = async (page: number) => resultWith({ rows: [page], next: 2 });
  const { result } = await renderHook(() => usePages(load, []), inService);
  await act(async () => result.current.loadMore());
  await act(async () => result.current.loadMore());
  expect(result.current).toMatchObject({ rows: [1, 2], isComplete: true });
});

test('marks a list as stale after a change until a reload succeeds', async () => {
  const { load, respond } = createRequests<Page<string>>();
  const { result } = await renderHook(() => usePages(page => load(String(page)), []), inService);
  await respond('1', resultWith({ rows: ['unpaid'] }));
  await act(async () => changes.notify());
  await waitBriefly();
  await respond('1', failure);
  expect(result.current).toMatchObject({ rows: ['unpaid'], stale: true });
  await act(async () => void result.current.reload());
  await respond('1', resultWith({ rows: ['cancelled'] }));
  expect(result.current).toMatchObject({ rows: ['cancelled'], stale: false });
});

test('does not load a page twice when loadMore() is called again before the list re-renders', async () => {
  const load = jest.fn(async (page: number) => resultWith({ rows: [page], pages: 9 }));
  const { result } = await renderHook(() => usePages(load, []), inService);
  const { loadMore } = result.current;
  await act(async () => {
    loadMore();
    await load.mock.results[1]?.value;
    await null;
    loadMore();
  });
  expect(result.current.rows).toEqual([1, 2]);
  await act(async () => result.current.loadMore());
  expect(result.current.rows).toEqual([1, 2, 3]);
});

test.each([
  ['the number of the next page', { hasNextPage: true, nextPage: 2, pages: 9 }, { next: 2, pages: 9 }],
  ['no next page when hasNextPage is false', { hasNextPage: false, nextPage: 2, pages: 9 }, {}],
  ['the page count', { pages: '3' }, { pages: 3 }],
])('pageParser parses %s', (_, raw, expected) => {
  const page = pageParser(parseName)({ list: recordsNamed('a', 'b'), total: 41, ...raw });
  expect(page).toEqual({ rows: ['a', 'b'], total: 41, ...expected });
});

test('ends the list when the first page has fewer rows than the `minRowsForNextPage` option', async () => {
  const { result } = await renderHook(
    () => usePages(async () => resultWith({ rows: ['a'], next: 2 }), [], { minRowsForNextPage: 2 }),
    inService,
  );
  expect(result.current.isComplete).toBe(true);
});
