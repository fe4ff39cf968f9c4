import { createContext, useCallback, useContext, useEffect, useRef, useState } from 'react';
import { createStore, type StoreApi, useStore } from 'zustand';
import { type Events, host } from '../host';
import type { Answer, Failure } from '../request';
import { type Session, session, within } from '../session';

/** The session of the root that a screen belongs to. */
export const SessionContext = createContext<Session | undefined>(undefined);

type Actions = Record<string, (...given: never[]) => unknown>;

/**
 * State that several screens of a service share, with the functions that change it. Each running service has
 * its own, so nothing of one account or launch can show in the next.
 */
export function defineModel<S extends object, A extends Actions>(
  start: S,
  actions: (set: (part: Partial<S>) => void, get: () => S) => A,
): A & { use(): S } {
  const stores = new WeakMap<Session, { store: StoreApi<S>; actions: A }>();
  const at = (of: Session) => {
    const known = stores.get(of);
    if (known) return known;
    const store = createStore<S>(() => start);
    const made = { store, actions: actions(part => store.setState(part), store.getState) };
    stores.set(of, made);
    return made;
  };
  const here = Object.keys(
    actions(
      () => {},
      () => start,
    ),
  ).map(name => [name, (...given: never[]) => at(session).actions[name]?.(...given)]);
  const use = () => useStore(at(useContext(SessionContext) ?? session).store);
  return { ...(Object.fromEntries(here) as A), use };
}

/** Runs once when the screen appears; what it returns runs when the screen goes. */
export function useMount(start: () => undefined | (() => void)) {
  // biome-ignore lint/correctness/useExhaustiveDependencies: once is the point
  useEffect(start, []);
}

/** Hears an event of the host, or of another screen, while the screen lives. Each running service hears it. */
export function useHostEvent<K extends keyof Events>(event: K, hear: (news: Events[K]) => void) {
  const own = useContext(SessionContext) ?? session;
  const latest = useRef(hear);
  latest.current = hear;
  useEffect(() => host.on(event, news => within(own, () => latest.current(news))), [event, own]);
}

/** One run of `work` at a time: a second tap does nothing until the first has ended. */
export function useSubmit<G extends unknown[]>(work: (...given: G) => Promise<unknown>) {
  const running = useRef(false);
  return (...given: G): void => {
    if (running.current) return;
    running.current = true;
    work(...given).finally(() => {
      running.current = false;
    });
  };
}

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

/** Counts down once a second. */
export function useCountdown(): [left: number, start: (seconds: number) => void] {
  const [end, setEnd] = useState(0);
  const [now, setNow] = useState(0);
  useEffect(() => {
    if (end <= now) return;
    const timer = setTimeout(() => setNow(Date.now()), Math.min(1000, end - now));
    return () => clearTimeout(timer);
  }, [end, now]);
  const start = (seconds: number) => {
    const from = Date.now();
    setNow(from);
    setEnd(from + seconds * 1000);
  };
  return [Math.max(0, Math.ceil((end - now) / 1000)), start];
}
