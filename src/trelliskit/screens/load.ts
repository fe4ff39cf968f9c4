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
import { AppState } from 'react-native';
import { changes } from '../request/changes';
import { fieldsOf, listOf, numberOf } from '../rules/json';
import { type Failure, type Result, SILENT_FAILURE, success, UNREADABLE_RESPONSE } from '../rules/result';
import type { Service } from '../service';
import { useService } from '../service';
import { useLatestCallback } from '../service/hooks';
import { whenAccountActive } from '../service/serviceStack';

export interface Load<T> {
  data?: T;
  /**
   * When `data` was requested, or undefined until a load has succeeded. The platform may have changed the data since,
   * even before the response arrived.
   */
  requestedAt?: Date;
  failure?: Failure;
  loading: boolean;
  /**
   * True if a write request to the platform may have made `data` out of date. Don't offer payment while this is true.
   */
  stale?: boolean;
  reload(): Promise<void>;
}

const isSameList = (a: readonly unknown[], b: readonly unknown[]) =>
  a.length === b.length && a.every((value, i) => Object.is(value, b[i]));

/** Returns the same array instance for as long as the values in `key` are unchanged. */
function useStableKey(key: readonly unknown[]) {
  const stableKey = useRef(key);
  if (!isSameList(stableKey.current, key)) stableKey.current = key;
  return stableKey.current;
}

/**
 * Calls `load` and returns its result. If `load` throws, returns `UNREADABLE_RESPONSE`: a failed request never throws,
 * so the exception probably came from parsing the response.
 */
async function runLoad<T>(service: Service, load: () => Promise<Result<T>>): Promise<Result<T>> {
  const { onLoadSuccess } = service;
  try {
    const result = await load();
    // `send` sets the callback when it opens a list in which the user can check whether a submission was saved. If the
    // callback has changed during the load, the user has closed that list.
    if (result.ok && service.onLoadSuccess === onLoadSuccess) onLoadSuccess?.();
    return result;
  } catch {
    return UNREADABLE_RESPONSE;
  }
}

/**
 * Returns the data version, a number that rises whenever the platform's data may have changed (usually after a write
 * request). The component re-renders when the data version rises. If `ignoresChanges` is true, the data version is
 * always 0.
 */
const useDataVersion = (ignoresChanges: ReloadOptions['ignoresChanges']) =>
  useSyncExternalStore(changes.subscribe, () => getDataVersion(ignoresChanges));
const getDataVersion = (ignoresChanges: ReloadOptions['ignoresChanges']) =>
  ignoresChanges === true ? 0 : changes.count(ignoresChanges);

interface ReloadOptions {
  /**
   * Skips the automatic reload that follows each write request. Use `true` for data that is unaffected by writes, such
   * as the phone's position. Use "favourites" for data that is unaffected only by changes to the favourite doctors.
   */
  ignoresChanges?: true | 'favourites';
}

/**
 * After each write request to the platform, calls `reload` if `isOutdated` returns true. If the screen isn't focused,
 * the check waits until the screen gains focus.
 */
export function useReloadAfterChanges(isOutdated: () => boolean, reload: () => void) {
  const service = useService();
  const navigation = useContext(NavigationContext);
  const reloadIfOutdated = useEffectEvent(() => {
    if (isOutdated() && navigation?.isFocused() !== false) reload();
  });
  useEffect(() => {
    let isUnmounted = false;
    // The check is deferred to avoid reloading a screen that closes right after the write request.
    const scheduleCheck = () =>
      void setTimeout(whenAccountActive, 0, service, () => isUnmounted || reloadIfOutdated());
    const unsubscribers = [changes.subscribe(scheduleCheck), navigation?.addListener('focus', scheduleCheck)];
    return () => {
      isUnmounted = true;
      for (const unsubscribe of unsubscribers) unsubscribe?.();
    };
  }, [service, navigation]);
}

/**
 * Calls `reload` when the app returns to the foreground. If the screen isn't focused at that moment, the call waits
 * until the screen gains focus.
 */
export function useReloadOnForeground(reload: () => void) {
  const navigation = useContext(NavigationContext);
  const service = useService();
  const onReturn = useEffectEvent(() => {
    reload();
  });
  useEffect(() => {
    let isOutdated = false;
    const reloadIfOutdated = () => {
      if (!isOutdated || navigation?.isFocused() === false) return;
      isOutdated = false;
      onReturn();
    };
    const subscription = AppState.addEventListener('change', state => {
      if (state !== 'active') return;
      isOutdated = true;
      whenAccountActive(service, reloadIfOutdated);
    });
    const unsubscribe = navigation?.addListener('focus', reloadIfOutdated);
    return () => {
      isOutdated = false;
      subscription.remove();
      unsubscribe?.();
    };
  }, [service, navigation]);
}

interface LoadState<T> extends Omit<Load<T>, 'reload' | 'stale'> {
  key: readonly unknown[];
  /** The data version (see `useDataVersion`) when the data was requested. Any later change makes the data stale. */
  dataVersion?: number;
}

/**
 * Loads the data for `key` (such as a member, tab or date). When `key` changes, `data` is undefined until the new data
 * has loaded. A late response for a previous key is never shown, and a failed reload keeps the current data. By
 * default, the data reloads after each write request to the platform.
 */
export function useLoad<T>(
  load: () => Promise<Result<T>>,
  key: readonly unknown[],
  { ignoresChanges }: ReloadOptions = {},
): Load<T> {
  const [state, setState] = useState<LoadState<T>>({ key, loading: true });
  const service = useService();
  /**
   * `requestNumber` increases with each request, so that late responses to earlier requests can be ignored.
   * `dataVersion` is the data version (see `useDataVersion`) when the latest request started.
   */
  const latestRequest = useRef({ requestNumber: 0, dataVersion: 0 });
  const currentKey = useStableKey(key);

  const requestData = useLatestCallback(async (silently = false) => {
    const requestNumber = latestRequest.current.requestNumber + 1;
    const dataVersion = getDataVersion(ignoresChanges);
    const requestedAt = new Date();
    latestRequest.current = { requestNumber, dataVersion };
    setState(previous => {
      if (previous.key !== currentKey) return { key: currentKey, loading: true };
      return silently || previous.loading ? previous : { ...previous, loading: true };
    });
    const result = await runLoad(service, load);
    if (requestNumber !== latestRequest.current.requestNumber) return;
    setState(previous => {
      // Ignore a reload that finishes during a write request. The reloaded data may be out of date and could, for
      // example, reset a toggle that the user has just changed. Another reload follows the write request.
      const mayBeOld = ignoresChanges !== true && changes.arePending(ignoresChanges);
      if (previous.data !== undefined && mayBeOld) return previous;
      return result.ok
        ? { key: currentKey, data: result.data, requestedAt, dataVersion, loading: false }
        : { ...previous, failure: result, loading: false };
    });
  });
  const reload = () => requestData();
  useReloadAfterChanges(
    () => latestRequest.current.dataVersion !== getDataVersion(ignoresChanges),
    () => requestData(true),
  );

  // biome-ignore lint/correctness/useExhaustiveDependencies: the data must load again when the key changes
  useEffect(() => {
    requestData();
    return () => {
      latestRequest.current.requestNumber++;
    };
  }, [currentKey]);

  const currentDataVersion = useDataVersion(ignoresChanges);
  const { data, requestedAt, dataVersion, failure, loading }: Partial<LoadState<T>> & { loading: boolean } =
    state.key === currentKey ? state : { loading: true };
  return {
    data,
    requestedAt,
    failure,
    loading,
    stale: dataVersion !== undefined && dataVersion !== currentDataVersion,
    reload,
  };
}

/** One page of a list, with its pagination details. */
export interface Page<R> {
  rows: R[];
  /**
   * The number of rows in the whole list, if the platform provides it. It may exceed the number of rows on the screen,
   * because some lists hide rows, such as visits without documents.
   */
  total?: number;
  /** The next page's number, if the platform provides it. `undefined` on the last page. */
  next?: number;
  /** The total number of pages, if the platform provides it. `pageParser` omits it when `hasNextPage` is false. */
  pages?: number;
}

/**
 * Creates a function that parses one page of a list, using `parseRow` for each row. Pass the function as the `parse`
 * option of `call`. The response may describe its pagination with either `hasNextPage` or `pages`.
 */
export const pageParser =
  <R>(parseRow: (raw: unknown) => R) =>
  (raw: unknown): Page<R> => {
    const { list, total, hasNextPage, nextPage, pages } = fieldsOf(raw);
    const page = { rows: listOf(list).map(parseRow), total: numberOf(total) };
    if (hasNextPage === undefined) return { ...page, pages: numberOf(pages) };
    // On the last page, omit the page count (`pages`). Some lists number their pages from 0, so the count would make
    // their last page look like "page 2 of 3" and cause a needless request.
    if (String(hasNextPage) !== 'true') return page;
    return { ...page, next: numberOf(nextPage), pages: numberOf(pages) };
  };

/** The scope of a list request: "all" replaces the loaded rows, "next" appends the next page. */
type LoadScope = 'all' | 'next';

/** A list's request status, as shown in the UI. */
type RequestState =
  | { status: 'idle' }
  | { status: 'loading'; scope: LoadScope }
  | { status: 'failed'; scope: LoadScope; failure: Failure };

interface LoadedRows<R> {
  rows: R[];
  /** When the first page was requested. */
  requestedAt?: Date;
  /**
   * The data version (see `useDataVersion`) when the first page was requested. Any later change makes the list stale.
   */
  dataVersion: number;
  total?: number;
  /** The next page to request. `undefined` after the last page. */
  next?: number;
  /** Whether more than one page has been loaded. */
  hasSeveralPages?: boolean;
}

interface PagesState<R> {
  key: readonly unknown[];
  request: RequestState;
  loadedRows?: LoadedRows<R>;
}

export interface Pages<R>
  extends Omit<Load<R>, 'data'>,
    Partial<Pick<LoadedRows<R>, 'rows' | 'total' | 'hasSeveralPages'>> {
  /** True if the request that is loading or has failed is for a page after the first. */
  isNextPageRequest: boolean;
  isComplete: boolean;
  loadMore(): void;
  /**
   * Reloads the list without a loading indicator. All the rows loaded so far are requested again, so the list keeps its
   * scroll position.
   */
  reloadSilently(): Promise<void>;
}

interface PagingOptions<R> extends ReloadOptions {
  /** The first page, if the caller has already loaded it. The initial request is then skipped. */
  initialPage?: Page<R>;
  firstPageNumber?: number;
  /** A list with fewer rows than this is treated as complete, even if the platform reports a next page. */
  minRowsForNextPage?: number;
}

type LoadPage<R> = (page: number) => Promise<Result<Page<R>>>;

/** Requests page `startPage`, then the following pages until at least `minRows` rows are loaded or the list ends. */
async function loadPages<R>(load: LoadPage<R>, startPage: number, minRows = 0): Promise<Result<Page<R>>> {
  const rows: R[] = [];
  for (let page = startPage; ; ) {
    const result = await load(page);
    if (!result.ok) return result;
    const { pages = 0, ...content }: Partial<Page<R>> = result.data ?? {};
    const reportedPage = content.next ?? (page < pages ? page + 1 : undefined);
    // A platform may report the last page as its own next page. Don't load that page again and again.
    const nextPage = reportedPage === page ? undefined : reportedPage;
    rows.push(...(content.rows ?? []));
    // Some hospitals' backends always report a next page. To avoid an endless loop, also stop at an empty page.
    if (nextPage === undefined || !content.rows?.length || rows.length >= minRows)
      return success({ rows, total: content.total, next: nextPage });
    page = nextPage;
  }
}

/**
 * Loads a paginated list by calling `load` with each page number. A new `key` resets the list. By default, the list
 * reloads after each write request to the platform.
 * If the next page fails to load, the existing rows stay. Calling the returned `loadMore` function retries that page.
 */
export function usePages<R>(
  load: LoadPage<R>,
  key: readonly unknown[],
  { initialPage, firstPageNumber = 1, minRowsForNextPage = 0, ignoresChanges }: PagingOptions<R> = {},
): Pages<R> {
  const service = useService();
  const currentKey = useStableKey(key);
  const initialState: PagesState<R> = { key: currentKey, request: { status: 'loading', scope: 'all' } };
  const [state, setState] = useState<PagesState<R>>(() =>
    initialPage
      ? {
          ...initialState,
          request: { status: 'idle' },
          loadedRows: { ...initialPage, dataVersion: getDataVersion(ignoresChanges) },
        }
      : initialState,
  );
  const { request, loadedRows } = state.key === currentKey ? state : initialState;
  const { rows = [], next: nextPage }: Partial<LoadedRows<R>> = loadedRows ?? { next: firstPageNumber };
  const isComplete = nextPage === undefined || (!!loadedRows && rows.length < minRowsForNextPage);

  /**
   * Tracks the latest request, so that the same page isn't requested twice. `status` is the request's stage:
   * - "loading": the request is in flight.
   * - "arrived": the response has arrived, but React has not rendered it yet.
   * - "idle": the next page may be requested.
   */
  const latestRequest = useRef({
    requestNumber: 0,
    status: 'idle' as 'idle' | 'loading' | 'arrived',
    dataVersion: getDataVersion(ignoresChanges),
  });
  /**
   * Loads page number `startPage`. To refresh the list without a loading indicator, pass the current row count as
   * `shownRowCount`. Pages are then loaded until the list has at least that many rows or ends.
   */
  const requestPages = useLatestCallback(async (startPage: number, shownRowCount?: number) => {
    const requestNumber = latestRequest.current.requestNumber + 1;
    const scope = startPage === firstPageNumber ? 'all' : 'next';
    const dataVersion = scope === 'all' ? getDataVersion(ignoresChanges) : latestRequest.current.dataVersion;
    const requestedAt = new Date();
    const isObsolete = () => latestRequest.current.requestNumber !== requestNumber;
    const update = (getChanges: (previous: PagesState<R>) => Partial<PagesState<R>>) =>
      setState(state => {
        const previous = state.key === currentKey ? state : initialState;
        return { ...previous, ...getChanges(previous) };
      });
    latestRequest.current = { requestNumber, status: 'loading', dataVersion };
    if (shownRowCount === undefined) update(() => ({ request: { status: 'loading', scope } }));
    const loadPage = async (page: number) =>
      isObsolete() ? SILENT_FAILURE : runLoad(service, () => load(page));
    const result = await loadPages(loadPage, startPage, shownRowCount);
    if (isObsolete()) return;
    latestRequest.current = { requestNumber, status: 'arrived', dataVersion };
    if (!result.ok) return update(() => ({ request: { status: 'failed', scope, failure: result } }));
    const { rows: newRows = [], ...details }: Partial<Page<R>> = result.data ?? {};
    update(({ loadedRows }) => ({
      request: { status: 'idle' },
      loadedRows:
        scope === 'next' && loadedRows
          ? { ...loadedRows, ...details, rows: [...loadedRows.rows, ...newRows], hasSeveralPages: true }
          : {
              ...details,
              rows: newRows,
              dataVersion,
              requestedAt,
              hasSeveralPages: !!shownRowCount && loadedRows?.hasSeveralPages,
            },
    }));
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: `state` triggers the effect when a response is rendered
  useLayoutEffect(() => {
    if (latestRequest.current.status === 'arrived') latestRequest.current.status = 'idle';
  }, [state]);

  const stale = useDataVersion(ignoresChanges) !== loadedRows?.dataVersion && !!loadedRows;
  const reload = () => requestPages(firstPageNumber);
  const reloadSilently = () => requestPages(firstPageNumber, rows.length);
  useReloadAfterChanges(
    () => latestRequest.current.dataVersion !== getDataVersion(ignoresChanges),
    reloadSilently,
  );
  const loadIfNeeded = useEffectEvent(() => {
    if (request.status === 'loading' || stale) reloadSilently();
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: the list must load again when the key changes
  useEffect(() => {
    loadIfNeeded();
    return () => {
      latestRequest.current = {
        ...latestRequest.current,
        requestNumber: latestRequest.current.requestNumber + 1,
        status: 'idle',
      };
    };
  }, [currentKey]);

  const { requestedAt, total, hasSeveralPages } = loadedRows ?? {};
  return {
    rows: loadedRows?.rows,
    requestedAt,
    total,
    hasSeveralPages,
    loading: request.status === 'loading',
    failure: request.status === 'failed' ? request.failure : undefined,
    isNextPageRequest: request.status !== 'idle' && request.scope === 'next',
    stale,
    isComplete,
    loadMore: () => {
      if (latestRequest.current.status !== 'idle') return;
      if (stale) reloadSilently();
      else if (!isComplete) requestPages(nextPage);
    },
    reload,
    reloadSilently,
  };
}
