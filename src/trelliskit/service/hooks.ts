import { type SetStateAction, useEffect, useEffectEvent, useLayoutEffect, useRef, useState } from 'react';
import { useService } from '.';
import { whenInFront } from './front';

/** Runs `start` once on mount. If `start` returns a function, that function runs on unmount. */
export function useMount(start: () => undefined | (() => void)) {
  // biome-ignore lint/correctness/useExhaustiveDependencies: runs only on mount
  useEffect(start, []);
}

/**
 * Returns a stable function that always calls the `work` passed in the latest render. Use this hook for a callback that
 * is stored, or that is called after an `await`. Inside effects, use React's `useEffectEvent` instead.
 */
export function useLatest<G extends unknown[], R>(work: (...given: G) => R): (...given: G) => R {
  const latest = useRef(work);
  useLayoutEffect(() => {
    latest.current = work;
  });
  const [same] = useState(
    () =>
      (...given: G) =>
        latest.current(...given),
  );
  return same;
}

/**
 * Wraps `work` so that only one run is active at a time. Calls made during a run, such as a second tap, are ignored.
 */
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

/**
 * Runs `work` after a delay of `after` milliseconds. If `after` is `undefined`, no timer runs.
 * Changing `after` restarts the timer. To restart the timer with the same delay, change `turn`.
 * `work` is postponed for as long as this service is not visible.
 */
export function useTimer(work: () => void, after: number | undefined, turn?: unknown) {
  const service = useService();
  const ring = useEffectEvent(work);
  // biome-ignore lint/correctness/useExhaustiveDependencies: a change of `turn` restarts the timer
  useEffect(() => {
    if (after === undefined) return;
    let gone = false;
    const timer = setTimeout(whenInFront, after, service, () => gone || ring());
    return () => {
      gone = true;
      clearTimeout(timer);
    };
  }, [after, turn, service]);
}

/** Resolves after `time` milliseconds. */
export const pause = (time: number) => new Promise<void>(done => setTimeout(done, time));

/** The time in milliseconds after which a loading indicator also shows a "slow network" message. */
export const LONG_WAIT = 5000;

/** Returns false at first, and true once `time` milliseconds have passed. */
export function useWaited(time: number): boolean {
  const [waited, setWaited] = useState(false);
  useTimer(() => setWaited(true), time);
  return waited;
}

/** Returns the seconds left in a countdown, updated every second, and a function that starts the countdown. */
export function useCountdown(): [left: number, start: (seconds: number) => void] {
  const [end, setEnd] = useState(0);
  const [now, setNow] = useState(0);
  useTimer(() => setNow(Date.now()), end > now ? Math.min(1000, end - now) : undefined, now);
  const start = (seconds: number) => {
    const from = Date.now();
    setNow(from);
    setEnd(from + seconds * 1000);
  };
  return [Math.max(0, Math.ceil((end - now) / 1000)), start];
}

/** Returns `RefreshControl` props that call `reload`. The spinner appears only when the user pulls to refresh. */
export function usePullToRefresh(reload: () => Promise<unknown> = async () => {}) {
  const [refreshing, setRefreshing] = useState(false);
  const onRefresh = () => {
    setRefreshing(true);
    reload().finally(() => setRefreshing(false));
  };
  return { refreshing, onRefresh };
}

/** Identifies the patient that a form is currently for, so that the form can keep separate input for each patient. */
export interface FormOwner {
  /** The key under which `useStatePerOwner` stores this person's input. */
  name: string;
  /** Returns the selected person's key. Call this on every edit, so that `useFormOwner` detects the first edit. */
  settle(): string;
}

/** Lets a form keep separate input for each person. `who` is the ID of the selected person. */
export function useFormOwner(who: string | undefined): FormOwner {
  // Text typed before anyone is selected must not be lost when the user selects a person. The form therefore uses the
  // key '' until the user makes an edit with a person selected. That person (`first`) keeps the key ''. From then on,
  // each additional person uses their ID as the key.
  const first = useRef<string>(undefined);
  const nameNow = () => (!first.current || who === first.current ? '' : (who ?? 'nobody'));
  const settle = () => {
    first.current ??= who;
    return nameNow();
  };
  return { name: nameNow(), settle };
}

/**
 * Works like `useState`, but keeps a separate value for each person that the user selects in a form. `start` is the
 * initial value.
 */
export function useStatePerOwner<T>(
  { name, settle }: FormOwner,
  start: T,
): [T, (next: SetStateAction<T>) => void] {
  const [all, setAll] = useState<Readonly<Record<string, T>>>({});
  const change = (next: SetStateAction<T>) => {
    const his = settle();
    setAll(known => {
      const before = known[his] ?? start;
      return { ...known, [his]: next instanceof Function ? next(before) : next };
    });
  };
  return [all[name] ?? start, change];
}
