import { NavigationContext } from '@react-navigation/native';
import {
  useCallback,
  useContext,
  useEffect,
  useLayoutEffect,
  useRef,
  useState,
  useSyncExternalStore,
} from 'react';
import { changes } from '../request/changes';
import { type Answer, type Failure, UNREADABLE } from '../rules/answer';
import { fieldsOf, listOf, numberOf } from '../rules/json';
import type { Service } from '../service';
import { useService } from '../service';
import { unlessAnotherAccount } from '../service/front';

export interface Load<T> {
  data?: T;
  /** When that came. */
  came?: Date;
  failed?: Failure;
  loading: boolean;
  /** Something has been changed since, and the platform hasn't said yet how things are now: nothing is to be paid. */
  stale?: boolean;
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

/** A loader that throws has failed: it can't read what came, for requests never throw. */
async function answerOf<T>({ looking }: Service, load: () => Promise<Answer<T>>): Promise<Answer<T>> {
  try {
    const answer = await load();
    if (answer.ok) looking?.();
    return answer;
  } catch {
    return UNREADABLE;
  }
}

/** Draws anew at once when something has been changed: until it is renewed, what is shown is old. */
const useChangeCount = () => useSyncExternalStore(changes.on, changes.count);

/** Renews what is older than the last change, once the screen is in front. */
export function useAfterChanges(isOld: () => boolean, renew: () => void) {
  const service = useService();
  const navigation = useContext(NavigationContext);
  const latest = useRef({ isOld, renew });
  latest.current = { isOld, renew };
  useEffect(() => {
    let gone = false;
    const check = () => {
      if (!gone && latest.current.isOld() && navigation?.isFocused() !== false) latest.current.renew();
    };
    // A screen that closes with the change has no use for it any more.
    const checkSoon = () => void setTimeout(unlessAnotherAccount, 0, service, check);
    const stops = [changes.on(checkSoon), navigation?.addListener('focus', checkSoon)];
    return () => {
      gone = true;
      for (const stop of stops) stop?.();
    };
  }, [service, navigation]);
}

interface LoadState<T> extends Omit<Load<T>, 'reload' | 'stale'> {
  key: readonly unknown[];
  /** How many changes there had been when the data was asked for. */
  since?: number;
}

/**
 * Loads what belongs to `key` (a member, a tab, a date). What another key brought is never shown under this one,
 * however late it comes; a failed reload keeps what is on the screen. After a change it loads anew by itself.
 */
export function useLoad<T>(load: () => Promise<Answer<T>>, key: readonly unknown[]): Load<T> {
  const [state, setState] = useState<LoadState<T>>({ key, loading: true });
  const service = useService();
  const latest = useRef({ load, run: 0, since: 0 });
  latest.current.load = load;
  const current = useSameKey(key);

  const ask = useCallback(
    async (quietly = false) => {
      const mine = latest.current;
      const run = ++mine.run;
      const since = changes.count();
      mine.since = since;
      setState(before => {
        if (before.key !== current) return { key: current, loading: true };
        return quietly || before.loading ? before : { ...before, loading: true };
      });
      const answer = await answerOf(service, mine.load);
      if (run !== mine.run) return;
      setState(before => {
        // It is asked for again after the change: what was switched meanwhile mustn't jump back until then.
        if (before.data !== undefined && changes.areUnderWay()) return before;
        return answer.ok
          ? { key: current, data: answer.data, came: new Date(), since, loading: false }
          : { ...before, failed: answer, loading: false };
      });
    },
    [service, current],
  );
  const reload = useCallback(() => ask(), [ask]);
  useAfterChanges(
    () => latest.current.since !== changes.count(),
    () => ask(true),
  );

  useEffect(() => {
    reload();
    return () => {
      latest.current.run++;
    };
  }, [reload]);

  const count = useChangeCount();
  const { data, came, since, failed, loading }: Partial<LoadState<T>> & { loading: boolean } =
    state.key === current ? state : { loading: true };
  return { data, came, failed, loading, stale: since !== undefined && since !== count, reload };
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
  /** When the first page came. */
  came?: Date;
  total?: number;
  /** The next page to ask for; none after the last. */
  next?: number;
  failed?: Failure;
  loading: boolean;
  stale?: boolean;
  /** The load or failure is about a further page; the first page is being asked for anew otherwise. */
  further: boolean;
}

export interface Pages<R> extends Omit<PageState<R>, 'key' | 'next'> {
  ended: boolean;
  more(): void;
  reload(): Promise<void>;
  /** Asks for all that is shown, without a sign of it: nobody loses his place. */
  renew(): Promise<void>;
}

const ASKED = { loading: true, failed: undefined };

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
 * afresh. After a change the list loads anew by itself.
 */
export function usePages<R>(
  load: (page: number) => Promise<Answer<Page<R>>>,
  key: readonly unknown[],
  { given, first = 1, least = 0 }: Paging<R> = {},
): Pages<R> {
  const service = useService();
  const current = useSameKey(key);
  const fresh: PageState<R> = { key: current, next: first, loading: true, further: false };
  const [kept, setState] = useState<PageState<R>>(
    given ? { ...fresh, next: undefined, ...given, loading: false } : fresh,
  );
  const state = kept.key === current ? kept : fresh;
  const latest = useRef({
    load,
    run: 0,
    busy: false,
    since: changes.count(),
    given: given && current,
    seen: 0,
  });
  latest.current.load = load;
  latest.current.seen = state.rows?.length ?? 0;

  /** Asks for a page, and for those after it until there are as many rows as are wanted. */
  const fetchRows = useCallback(
    async (from: number, wanted: number, sign?: Partial<PageState<R>>) => {
      const mine = latest.current;
      const run = ++mine.run;
      mine.busy = true;
      const further = from !== first;
      if (!further) mine.since = changes.count();
      const put = (change: (before: PageState<R>) => Partial<PageState<R>>) =>
        setState(before => {
          const known = before.key === current ? before : { key: current, next: first, loading: true };
          return { ...known, further, ...change(before) };
        });
      if (sign) put(() => sign);
      const fresh: R[] = [];
      let total: number | undefined;
      let next: number | undefined = from;
      do {
        const page: number = next;
        const answer = await answerOf(service, () => mine.load(page));
        if (run !== mine.run) return;
        if (!answer.ok) return put(() => ({ failed: answer, loading: false }));
        const { rows = [], pages = 0, ...told }: Partial<Page<R>> = answer.data ?? {};
        fresh.push(...rows);
        total = told.total;
        next = told.next ?? (page < pages ? page + 1 : undefined);
      } while (next !== undefined && fresh.length < wanted);
      put(before => ({
        rows: further ? [...(before.rows ?? []), ...fresh] : fresh,
        came: further ? before.came : new Date(),
        total,
        next,
        failed: undefined,
        loading: false,
        stale: false,
      }));
    },
    [service, current, first],
  );
  // Until the list is drawn anew, it may still ask for the page that has just come.
  useLayoutEffect(() => {
    if (!kept.loading && !kept.stale) latest.current.busy = false;
  }, [kept]);

  const reload = useCallback(() => fetchRows(first, 0, ASKED), [fetchRows, first]);
  const renew = (sign = {}) => fetchRows(first, latest.current.seen, sign);
  useAfterChanges(
    () => latest.current.since !== changes.count(),
    () => renew({ stale: true }),
  );

  useEffect(() => {
    const mine = latest.current;
    if (mine.given !== current) fetchRows(first, 0); // that it loads is seen already
    return () => {
      mine.run++;
    };
  }, [fetchRows, first, current]);

  const isOld = useChangeCount() !== latest.current.since;
  const { key: _, next, ...told } = state;
  const ended = next === undefined || (!!told.rows && told.rows.length < least);
  return {
    ...told,
    stale: told.stale || (isOld && !!told.rows),
    ended,
    more: () => {
      if (state.stale && state.failed) renew();
      else if (!latest.current.busy && !ended) fetchRows(next, 0, ASKED);
    },
    reload,
    renew: () => renew(),
  };
}
