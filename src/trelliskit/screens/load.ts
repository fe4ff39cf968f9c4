import { NavigationContext } from '@react-navigation/native';
import {
  useContext,
  useEffect,
  useEffectEvent,
  useLayoutEffect,
  useRef,
  useState,
  useSyncExternalStore,
} from 'react';
import { changes } from '../request/changes';
import { type Answer, answerWith, type Failure, SILENT_FAILURE, UNREADABLE } from '../rules/answer';
import { fieldsOf, listOf, numberOf } from '../rules/json';
import type { Service } from '../service';
import { useService } from '../service';
import { unlessAnotherAccount } from '../service/front';
import { useLatest } from '../service/hooks';

export interface Load<T> {
  data?: T;
  /** When the data was received. */
  came?: Date;
  failed?: Failure;
  loading: boolean;
  /**
   * True if a write request to the platform may have made `data` out of date. Don't offer payment while this is true.
   */
  stale?: boolean;
  reload(): Promise<void>;
}

const same = (a: readonly unknown[], b: readonly unknown[]) =>
  a.length === b.length && a.every((value, i) => Object.is(value, b[i]));

/** Returns the same array instance for as long as the values in `key` are unchanged. */
function useSameKey(key: readonly unknown[]) {
  const known = useRef(key);
  if (!same(known.current, key)) known.current = key;
  return known.current;
}

/**
 * Calls `load` and returns its result. If `load` throws, returns `UNREADABLE`: a failed request never throws, so the
 * exception probably came from parsing the response.
 */
async function answerOf<T>({ onLoadSuccess }: Service, load: () => Promise<Answer<T>>): Promise<Answer<T>> {
  try {
    const answer = await load();
    if (answer.ok) onLoadSuccess?.();
    return answer;
  } catch {
    return UNREADABLE;
  }
}

/**
 * Returns the change count, a counter that rises whenever the platform's data may have changed (usually after a write
 * request). The component re-renders when the count rises. `ignored` is the `ignoresChanges` option. If it is true, the
 * result is always 0.
 */
const useChangeCount = (ignored: ReloadOptions['ignoresChanges']) =>
  useSyncExternalStore(changes.on, () => countOf(ignored));
const countOf = (ignored: ReloadOptions['ignoresChanges']) => (ignored === true ? 0 : changes.count(ignored));

interface ReloadOptions {
  /**
   * Skips the automatic reload that follows each write request. Use `true` for data that is unaffected by writes, such
   * as the phone's position. Use "favourites" for data that is unaffected only by changes to the favourite doctors.
   */
  ignoresChanges?: true | 'favourites';
}

/**
 * After each write request to the platform, calls `renew` if `isOld` returns true. If the screen isn't focused, the
 * check waits until the screen gains focus.
 */
export function useAfterChanges(isOld: () => boolean, renew: () => void) {
  const service = useService();
  const navigation = useContext(NavigationContext);
  const check = useEffectEvent(() => {
    if (isOld() && navigation?.isFocused() !== false) renew();
  });
  useEffect(() => {
    let gone = false;
    // The check is deferred to avoid reloading a screen that closes right after the write request.
    const checkSoon = () => void setTimeout(unlessAnotherAccount, 0, service, () => gone || check());
    const stops = [changes.on(checkSoon), navigation?.addListener('focus', checkSoon)];
    return () => {
      gone = true;
      for (const stop of stops) stop?.();
    };
  }, [service, navigation]);
}

interface LoadState<T> extends Omit<Load<T>, 'reload' | 'stale'> {
  key: readonly unknown[];
  /** The change count (see `useChangeCount`) when the data was requested. Any later change makes the data stale. */
  since?: number;
}

/**
 * Loads the data for `key` (such as a member, tab or date). A late response for a previous key is never shown, and a
 * failed reload keeps the current data. By default, the data reloads after each write request to the platform.
 */
export function useLoad<T>(
  load: () => Promise<Answer<T>>,
  key: readonly unknown[],
  { ignoresChanges }: ReloadOptions = {},
): Load<T> {
  const [state, setState] = useState<LoadState<T>>({ key, loading: true });
  const service = useService();
  /**
   * Tracks the latest request. `run` is the request's sequence number. `since` is the change count (see
   * `useChangeCount`) when the request started.
   */
  const line = useRef({ run: 0, since: 0 });
  const current = useSameKey(key);

  const ask = useLatest(async (quietly = false) => {
    const run = line.current.run + 1;
    const since = countOf(ignoresChanges);
    line.current = { run, since };
    setState(before => {
      if (before.key !== current) return { key: current, loading: true };
      return quietly || before.loading ? before : { ...before, loading: true };
    });
    const answer = await answerOf(service, load);
    if (run !== line.current.run) return;
    setState(before => {
      // Ignore a reload that finishes during a write request. The reloaded data may be out of date and could, for
      // example, reset a toggle that the user has just changed. Another reload follows the write request.
      const mayBeOld = ignoresChanges !== true && changes.areUnderWay(ignoresChanges);
      if (before.data !== undefined && mayBeOld) return before;
      return answer.ok
        ? { key: current, data: answer.data, came: new Date(), since, loading: false }
        : { ...before, failed: answer, loading: false };
    });
  });
  const reload = () => ask();
  useAfterChanges(
    () => line.current.since !== countOf(ignoresChanges),
    () => ask(true),
  );

  // biome-ignore lint/correctness/useExhaustiveDependencies: the data must load again when the key changes
  useEffect(() => {
    ask();
    return () => {
      line.current.run++;
    };
  }, [current]);

  const count = useChangeCount(ignoresChanges);
  const { data, came, since, failed, loading }: Partial<LoadState<T>> & { loading: boolean } =
    state.key === current ? state : { loading: true };
  return { data, came, failed, loading, stale: since !== undefined && since !== count, reload };
}

/** One page of a list, with its pagination details. */
export interface Page<R> {
  rows: R[];
  /** The number of rows in the whole list. */
  total?: number;
  /** The next page's number, if the platform provides it. `undefined` on the last page. */
  next?: number;
  /** The total number of pages, if the platform provides it. `pageOf` omits it when `hasNextPage` is false. */
  pages?: number;
}

/**
 * Creates a function that parses one page of a list, using `readRow` for each row. Pass the function as the `read`
 * option of `call`. The response may describe its pagination with either `hasNextPage` or `pages`.
 */
export const pageOf =
  <R>(readRow: (sent: unknown) => R) =>
  (sent: unknown): Page<R> => {
    const { list, total, hasNextPage, nextPage, pages } = fieldsOf(sent);
    const page = { rows: listOf(list).map(readRow), total: numberOf(total) };
    if (hasNextPage === undefined) return { ...page, pages: numberOf(pages) };
    // On the last page, omit the page count (`pages`). Some lists number their pages from 0, so the count would make
    // their last page look like "page 2 of 3" and cause a needless request.
    if (String(hasNextPage) !== 'true') return page;
    return { ...page, next: numberOf(nextPage), pages: numberOf(pages) };
  };

/** The scope of a list request: "all" loads the list from its first page, "next" appends the next page. */
type Part = 'all' | 'next';

/** A list's request status, as shown in the UI. */
type Doing = { at: 'rest' } | { at: 'asking'; part: Part } | { at: 'failed'; part: Part; failed: Failure };

/** The part of a list that has been loaded so far. */
interface Known<R> {
  rows: R[];
  /** When the first page was received. */
  came?: Date;
  /**
   * The change count (see `useChangeCount`) when the first page was requested. Any later change makes the list stale.
   */
  since: number;
  total?: number;
  /** The next page to request. `undefined` after the last page. */
  next?: number;
  /** Whether more than one page has been loaded. */
  isLong?: boolean;
}

interface PagesState<R> {
  key: readonly unknown[];
  doing: Doing;
  known?: Known<R>;
}

export interface Pages<R>
  extends Omit<Load<R>, 'data'>,
    Partial<Pick<Known<R>, 'rows' | 'total' | 'isLong'>> {
  /** True if the request that is loading or has failed is for a page after the first. */
  further: boolean;
  ended: boolean;
  more(): void;
  /**
   * Reloads the list without a loading indicator. All the rows loaded so far are requested again, so the list keeps its
   * scroll position.
   */
  renew(): Promise<void>;
}

interface Paging<R> extends ReloadOptions {
  /** The first page, if the caller has already loaded it. The initial request is then skipped. */
  given?: Page<R>;
  /** The number of the first page. */
  first?: number;
  /** A list with fewer rows than this is treated as complete, even if the platform reports a next page. */
  least?: number;
}

type LoadPage<R> = (page: number) => Promise<Answer<Page<R>>>;

/** Requests page `from`, then the following pages until at least `wanted` rows are loaded or the list ends. */
async function gather<R>(load: LoadPage<R>, from: number, wanted = 0): Promise<Answer<Page<R>>> {
  const rows: R[] = [];
  for (let page = from; ; ) {
    const answer = await load(page);
    if (!answer.ok) return answer;
    const { pages = 0, ...told }: Partial<Page<R>> = answer.data ?? {};
    const next = told.next ?? (page < pages ? page + 1 : undefined);
    rows.push(...(told.rows ?? []));
    // Some hospitals' backends always report a next page. To avoid an endless loop, also stop at an empty page.
    if (next === undefined || !told.rows?.length || rows.length >= wanted)
      return answerWith({ rows, total: told.total, next });
    page = next;
  }
}

/**
 * Loads a paginated list by calling `load` with each page number. A new `key` resets the list. By default, the list
 * reloads after each write request to the platform.
 * If the next page fails to load, the existing rows stay. Calling the returned `more` function retries that page.
 */
export function usePages<R>(
  load: LoadPage<R>,
  key: readonly unknown[],
  { given, first = 1, least = 0, ignoresChanges }: Paging<R> = {},
): Pages<R> {
  const service = useService();
  const current = useSameKey(key);
  const fresh: PagesState<R> = { key: current, doing: { at: 'asking', part: 'all' } };
  const [kept, setState] = useState<PagesState<R>>(() =>
    given ? { ...fresh, doing: { at: 'rest' }, known: { ...given, since: countOf(ignoresChanges) } } : fresh,
  );
  const { doing, known } = kept.key === current ? kept : fresh;
  const { rows = [], next }: Partial<Known<R>> = known ?? { next: first };
  const ended = next === undefined || (!!known && rows.length < least);

  /**
   * Tracks the latest request, so that the same page isn't requested twice. `at` is the request's stage:
   * - "asking": the request is in flight.
   * - "arrived": the response has arrived, but React has not rendered it yet.
   * - "rest": the next page may be requested.
   */
  const line = useRef({
    run: 0,
    at: 'rest' as 'rest' | 'asking' | 'arrived',
    since: countOf(ignoresChanges),
  });
  /**
   * Loads page number `from`. To refresh the list without a loading indicator, pass the current row count as `seen`.
   * Pages are then loaded until the list has at least that many rows or ends.
   */
  const ask = useLatest(async (from: number, seen?: number) => {
    const run = line.current.run + 1;
    const part = from === first ? 'all' : 'next';
    const since = part === 'all' ? countOf(ignoresChanges) : line.current.since;
    const isOver = () => line.current.run !== run;
    const put = (change: (before: PagesState<R>) => Partial<PagesState<R>>) =>
      setState(kept => {
        const before = kept.key === current ? kept : fresh;
        return { ...before, ...change(before) };
      });
    line.current = { run, at: 'asking', since };
    if (seen === undefined) put(() => ({ doing: { at: 'asking', part } }));
    const loadPage = async (page: number) =>
      isOver() ? SILENT_FAILURE : answerOf(service, () => load(page));
    const answer = await gather(loadPage, from, seen);
    if (isOver()) return;
    line.current = { run, at: 'arrived', since };
    if (!answer.ok) return put(() => ({ doing: { at: 'failed', part, failed: answer } }));
    const { rows: found = [], ...told }: Partial<Page<R>> = answer.data ?? {};
    put(({ known }) => ({
      doing: { at: 'rest' },
      known:
        part === 'next' && known
          ? { ...known, ...told, rows: [...known.rows, ...found], isLong: true }
          : { ...told, rows: found, since, came: new Date(), isLong: !!seen && known?.isLong },
    }));
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: `kept` triggers the effect when a response is rendered
  useLayoutEffect(() => {
    if (line.current.at === 'arrived') line.current.at = 'rest';
  }, [kept]);

  const stale = useChangeCount(ignoresChanges) !== known?.since && !!known;
  const reload = () => ask(first);
  const renew = () => ask(first, rows.length);
  useAfterChanges(() => line.current.since !== countOf(ignoresChanges), renew);
  const start = useEffectEvent(() => {
    if (doing.at === 'asking' || stale) renew();
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: the list must load again when the key changes
  useEffect(() => {
    start();
    return () => {
      line.current = { ...line.current, run: line.current.run + 1, at: 'rest' };
    };
  }, [current]);

  const { came, total, isLong } = known ?? {};
  return {
    ...{ rows: known?.rows, came, total, isLong },
    loading: doing.at === 'asking',
    failed: doing.at === 'failed' ? doing.failed : undefined,
    further: doing.at !== 'rest' && doing.part === 'next',
    stale,
    ended,
    more: () => {
      if (line.current.at !== 'rest') return;
      if (stale) renew();
      else if (!ended) ask(next);
    },
    reload,
    renew,
  };
}
