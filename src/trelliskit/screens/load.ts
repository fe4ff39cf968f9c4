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
async function answerOf<T>({ onLoadSuccess }: Service, load: () => Promise<Answer<T>>): Promise<Answer<T>> {
  try {
    const answer = await load();
    if (answer.ok) onLoadSuccess?.();
    return answer;
  } catch {
    return UNREADABLE;
  }
}

/** Draws anew at once when something has been changed: until it is renewed, what is shown is old. */
const useChangeCount = (ignoresChanges?: boolean) =>
  useSyncExternalStore(changes.on, () => countOf(ignoresChanges));
const countOf = (ignoresChanges?: boolean) => (ignoresChanges ? 0 : changes.count());

interface ReloadOptions {
  /** No change on the platform concerns it, as what the host or the phone tells: it isn't loaded anew after one. */
  ignoresChanges?: boolean;
}

/** Renews what is older than the last change, once the screen is in front. */
export function useAfterChanges(isOld: () => boolean, renew: () => void) {
  const service = useService();
  const navigation = useContext(NavigationContext);
  const check = useEffectEvent(() => {
    if (isOld() && navigation?.isFocused() !== false) renew();
  });
  useEffect(() => {
    let gone = false;
    // A screen that closes with the change has no use for it any more.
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
  /** How many changes there had been when the data was asked for. */
  since?: number;
}

/**
 * Loads what belongs to `key` (a member, a tab, a date). What another key brought is never shown under this one,
 * however late it comes; a failed reload keeps what is on the screen. After a change it loads anew by itself.
 */
export function useLoad<T>(
  load: () => Promise<Answer<T>>,
  key: readonly unknown[],
  { ignoresChanges }: ReloadOptions = {},
): Load<T> {
  const [state, setState] = useState<LoadState<T>>({ key, loading: true });
  const service = useService();
  /** The latest asking. */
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
      // It is asked for again after the change: what was switched meanwhile mustn't jump back until then.
      if (!ignoresChanges && before.data !== undefined && changes.areUnderWay()) return before;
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

  // biome-ignore lint/correctness/useExhaustiveDependencies: for each key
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

/** A part of a list, and where it goes on. */
export interface Page<R> {
  rows: R[];
  /** How many rows the whole list has. */
  total?: number;
  /** The next page's number, where the platform gives it; none after the last page. */
  next?: number;
  /** How many pages there are, where the platform gives that and hasn't called this page the last. */
  pages?: number;
}

/** Reads a page in either of the platform's two forms: `call(visits.GetVisits, fields, { read: pageOf(readVisit) })`. */
export const pageOf =
  <R>(readRow: (sent: unknown) => R) =>
  (sent: unknown): Page<R> => {
    const { list, total, hasNextPage, nextPage, pages } = fieldsOf(sent);
    const page = { rows: listOf(list).map(readRow), total: numberOf(total) };
    if (hasNextPage === undefined) return { ...page, pages: numberOf(pages) };
    // No count with the last page: a list that starts at page 0 would take it for the promise of another.
    if (String(hasNextPage) !== 'true') return page;
    return { ...page, next: numberOf(nextPage), pages: numberOf(pages) };
  };

/** What a list asks for: "all" that it shows, anew, or the "next" page. */
type Part = 'all' | 'next';

/** What a list is seen to do. */
type Doing = { at: 'rest' } | { at: 'asking'; part: Part } | { at: 'failed'; part: Part; failed: Failure };

/** What has come of a list. */
interface Known<R> {
  rows: R[];
  /** When the first page came. */
  came?: Date;
  /** How many changes there had been when that was asked for. */
  since: number;
  total?: number;
  /** The next page to ask for; none after the last. */
  next?: number;
  /** It has come in several pages. */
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
  /** The load or failure is about a further page; the first page is being asked for anew otherwise. */
  further: boolean;
  ended: boolean;
  more(): void;
  /** Asks for all that is shown, without a sign of it: nobody loses his place. */
  renew(): Promise<void>;
}

interface Paging<R> extends ReloadOptions {
  /** What is there already: nothing is asked for until `more` asks for the next page. */
  given?: Page<R>;
  /** The number of the first page. */
  first?: number;
  /** A list with fewer rows has no further page, whatever the platform says. */
  least?: number;
}

type LoadPage<R> = (page: number) => Promise<Answer<Page<R>>>;

/** Asks for a page, and for those after it until there are as many rows as are wanted. */
async function gather<R>(load: LoadPage<R>, from: number, wanted = 0): Promise<Answer<Page<R>>> {
  const rows: R[] = [];
  for (let page = from; ; ) {
    const answer = await load(page);
    if (!answer.ok) return answer;
    const { pages = 0, ...told }: Partial<Page<R>> = answer.data ?? {};
    const next = told.next ?? (page < pages ? page + 1 : undefined);
    rows.push(...(told.rows ?? []));
    // Some platforms promise a next page for ever.
    if (next === undefined || !told.rows?.length || rows.length >= wanted)
      return answerWith({ rows, total: told.total, next });
    page = next;
  }
}

/**
 * A list that comes in pages: `usePages(pageNum => call(..., { pid, pageNum }, { read: pageOf(readVisit) }), [pid])`.
 * One page is under way at a time; a failed page keeps the rows and is asked for again by `more`; a new key starts
 * afresh. After a change the list loads anew by itself.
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

  /** The latest asking. Once it has "arrived", the list may still ask for the same page until it is drawn anew. */
  const line = useRef({
    run: 0,
    at: 'rest' as 'rest' | 'asking' | 'arrived',
    since: countOf(ignoresChanges),
  });
  /** So many rows as were `seen` already are asked for without a sign of it. */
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
  // biome-ignore lint/correctness/useExhaustiveDependencies: as soon as it is drawn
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
  // biome-ignore lint/correctness/useExhaustiveDependencies: for each key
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
