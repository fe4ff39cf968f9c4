import { useCallback, useEffect, useRef, useState } from 'react';
import type { Answer, Failure } from '../request';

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

interface PageState<R> {
  key: readonly unknown[];
  rows?: R[];
  /** The next page to ask for; none after the last. */
  next?: number;
  failed?: Failure;
  loading: boolean;
}

export interface Pages<R> extends Omit<PageState<R>, 'key' | 'next'> {
  ended: boolean;
  more(): void;
  reload(): Promise<void>;
}

/**
 * A list that comes in pages. One page is under way at a time; a failed page keeps the rows and is asked for
 * again by `more`; a new key starts afresh.
 */
export function usePages<D, R>(
  load: (page: number) => Promise<Answer<D>>,
  read: (data: D | undefined, page: number) => { rows: R[]; next?: number },
  key: readonly unknown[],
  first = 1,
): Pages<R> {
  const current = useSameKey(key);
  const fresh: PageState<R> = { key: current, next: first, loading: true };
  const [kept, setState] = useState(fresh);
  const state = kept.key === current ? kept : fresh;
  const latest = useRef({ load, read, run: 0, busy: false });
  Object.assign(latest.current, { load, read });

  const fetchPage = useCallback(
    async (page: number) => {
      const mine = latest.current;
      const run = ++mine.run;
      mine.busy = true;
      const known = (before: PageState<R>): PageState<R> =>
        before.key === current ? before : { key: current, next: first, loading: true };
      setState(before => ({ ...known(before), loading: true, failed: undefined }));
      const answer = await mine.load(page);
      if (run !== mine.run) return;
      mine.busy = false;
      setState(before => {
        if (!answer.ok) return { ...known(before), failed: answer, loading: false };
        const { rows, next } = mine.read(answer.data, page);
        return {
          key: current,
          rows: page === first ? rows : [...(before.rows ?? []), ...rows],
          next,
          loading: false,
        };
      });
    },
    [current, first],
  );

  useEffect(() => {
    fetchPage(first);
    const mine = latest.current;
    return () => {
      mine.run++;
    };
  }, [fetchPage, first]);

  const { rows, failed, loading, next } = state;
  return {
    rows,
    failed,
    loading,
    ended: next === undefined,
    more: () => {
      if (!latest.current.busy && next !== undefined) fetchPage(next);
    },
    reload: () => fetchPage(first),
  };
}
