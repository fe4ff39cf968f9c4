import { useCallback, useEffect, useLayoutEffect, useRef, useState } from 'react';
import type { Answer, Failure } from '../request';
import { fieldsOf, listOf, numberOf } from '../rules/json';

export interface Load<T> {
  data?: T;
  failed?: Failure;
  loading: boolean;
  reload(): Promise<void>;
}

const same = (a: readonly unknown[], b: readonly unknown[]) =>
  a.length === b.length && a.every((value, i) => Object.is(value, b[i]));

/** One and the same list for as long as its values are the same. */
function useSameKey(key: readonly unknown[]) {
  const known = useRef(key);
  if (!same(known.current, key)) known.current = key;
  return known.current;
}

/**
 * Loads what belongs to `key` (a member, a tab, a date). What another key brought is never shown under this one,
 * however late it comes; a failed reload keeps what is on the screen.
 */
export function useLoad<T>(load: () => Promise<Answer<T>>, key: readonly unknown[]): Load<T> {
  const [state, setState] = useState<{
    key: readonly unknown[];
    data?: T;
    failed?: Failure;
    loading: boolean;
  }>({
    key,
    loading: true,
  });
  const latest = useRef({ load, run: 0 });
  latest.current.load = load;
  const current = useSameKey(key);

  const reload = useCallback(async () => {
    latest.current.run++;
    const { run } = latest.current;
    setState(before => ({ ...(before.key === current ? before : { key: current }), loading: true }));
    const answer = await latest.current.load();
    if (run !== latest.current.run) return;
    setState(before =>
      answer.ok
        ? { key: current, data: answer.data, loading: false }
        : { key: current, data: before.data, failed: answer, loading: false },
    );
  }, [current]);

  useEffect(() => {
    reload();
    return () => {
      latest.current.run++;
    };
  }, [reload]);

  const { data, failed, loading } = state.key === current ? state : { loading: true };
  return { data, failed, loading, reload };
}

/** A part of a list, and where it goes on. */
export interface Page<R> {
  rows: R[];
  /** How many rows the whole list has. */
  total?: number;
  /** The next page's number, where the platform gives it; none after the last page. */
  next?: number;
  /** How many pages there are, where the platform gives only that. */
  pages?: number;
}

/** Reads a page in either of the platform's two forms: `call(visits.GetVisits, fields, { read: pageOf(readVisit) })`. */
export const pageOf =
  <R>(readRow: (sent: unknown) => R) =>
  (sent: unknown): Page<R> => {
    const { list, total, hasNextPage, nextPage, pages } = fieldsOf(sent);
    const page = { rows: listOf(list).map(readRow), total: numberOf(total) };
    if (hasNextPage === undefined) return { ...page, pages: numberOf(pages) };
    return { ...page, next: String(hasNextPage) === 'true' ? numberOf(nextPage) : undefined };
  };

interface PageState<R> {
  key: readonly unknown[];
  rows?: R[];
  total?: number;
  /** The next page to ask for; none after the last. */
  next?: number;
  failed?: Failure;
  loading: boolean;
  /** The load or failure is about a further page; the first page is being asked for anew otherwise. */
  further: boolean;
}

export interface Pages<R> extends Omit<PageState<R>, 'key' | 'next'> {
  ended: boolean;
  more(): void;
  reload(): Promise<void>;
}

interface Paging<R> {
  /** What is there already: nothing is asked for until `more` asks for the next page. */
  given?: Page<R>;
  /** The number of the first page. */
  first?: number;
  /** A list with fewer rows has no further page, whatever the platform says. */
  least?: number;
}

/**
 * A list that comes in pages: `usePages(pageNum => call(..., { pid, pageNum }, { read: pageOf(readVisit) }), [pid])`.
 * One page is under way at a time; a failed page keeps the rows and is asked for again by `more`; a new key starts
 * afresh.
 */
export function usePages<R>(
  load: (page: number) => Promise<Answer<Page<R>>>,
  key: readonly unknown[],
  { given, first = 1, least = 0 }: Paging<R> = {},
): Pages<R> {
  const current = useSameKey(key);
  const fresh: PageState<R> = { key: current, next: first, loading: true, further: false };
  const [kept, setState] = useState<PageState<R>>(
    given ? { ...fresh, next: undefined, ...given, loading: false } : fresh,
  );
  const state = kept.key === current ? kept : fresh;
  const latest = useRef({ load, run: 0, busy: false, given: given && current });
  latest.current.load = load;

  const fetchPage = useCallback(
    async (page: number) => {
      const mine = latest.current;
      const run = ++mine.run;
      mine.busy = true;
      const further = page !== first;
      const put = (change: (before: PageState<R>) => Partial<PageState<R>>) =>
        setState(before => {
          const known = before.key === current ? before : { key: current, next: first };
          return { ...known, failed: undefined, loading: false, further, ...change(before) };
        });
      put(() => ({ loading: true }));
      const answer = await mine.load(page);
      if (run !== mine.run) return;
      if (!answer.ok) return put(() => ({ failed: answer }));
      const {
        rows,
        total,
        pages = 0,
        next = page < pages ? page + 1 : undefined,
      } = answer.data ?? { rows: [] };
      put(before => ({ rows: further ? [...(before.rows ?? []), ...rows] : rows, total, next }));
    },
    [current, first],
  );
  // Until the list is drawn anew, it may still ask for the page that has just come.
  useLayoutEffect(() => {
    if (!kept.loading) latest.current.busy = false;
  }, [kept]);

  useEffect(() => {
    const mine = latest.current;
    if (mine.given !== current) fetchPage(first);
    return () => {
      mine.run++;
    };
  }, [fetchPage, first, current]);

  const { key: _, next, ...told } = state;
  const ended = next === undefined || (!!told.rows && told.rows.length < least);
  return {
    ...told,
    ended,
    more: () => {
      if (!latest.current.busy && !ended) fetchPage(next);
    },
    reload: () => fetchPage(first),
  };
}
