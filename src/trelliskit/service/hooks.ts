import { useEffect, useEffectEvent, useLayoutEffect, useRef, useState } from 'react';
import { useService } from '.';
import { whenInFront } from './serviceStack';

/** Runs `effect` once on mount. If `effect` returns a function, that function runs on unmount. */
export function useMount(effect: () => undefined | (() => void)) {
  // biome-ignore lint/correctness/useExhaustiveDependencies: runs only on mount
  useEffect(effect, []);
}

/**
 * Returns a stable function that always calls the `callback` passed in the latest render. Use this hook for a callback
 * that is stored, or that is called after an `await`. Inside effects, use React's `useEffectEvent` instead.
 */
export function useLatestCallback<Args extends unknown[], R>(
  callback: (...args: Args) => R,
): (...args: Args) => R {
  const latestCallback = useRef(callback);
  useLayoutEffect(() => {
    latestCallback.current = callback;
  });
  const [stableCallback] = useState(
    () =>
      (...args: Args) =>
        latestCallback.current(...args),
  );
  return stableCallback;
}

/**
 * Wraps `callback` so that only one run is active at a time. Calls made during a run, such as a second tap, are
 * ignored.
 */
export function useSubmit<Args extends unknown[]>(callback: (...args: Args) => Promise<unknown>) {
  const isActive = useRef(false);
  return (...args: Args): void => {
    if (isActive.current) return;
    isActive.current = true;
    callback(...args).finally(() => {
      isActive.current = false;
    });
  };
}

/**
 * Runs `callback` after a delay of `delay` milliseconds. If `delay` is `undefined`, no timer runs.
 * Changing `delay` restarts the timer. To restart the timer with the same delay, change `restartKey`.
 * `callback` is postponed for as long as this service is not in front, for example while another service covers it.
 * While the app is in the background, Android runs no timers, and iOS runs them only until it suspends the app.
 */
export function useTimer(callback: () => void, delay: number | undefined, restartKey?: unknown) {
  const service = useService();
  const onTimeout = useEffectEvent(callback);
  // biome-ignore lint/correctness/useExhaustiveDependencies: a change of `restartKey` restarts the timer
  useEffect(() => {
    if (delay === undefined) return;
    let isCancelled = false;
    const timer = setTimeout(whenInFront, delay, service, () => isCancelled || onTimeout());
    return () => {
      isCancelled = true;
      clearTimeout(timer);
    };
  }, [delay, restartKey, service]);
}

export const pause = (duration: number) => new Promise<void>(resolve => setTimeout(resolve, duration));

/** The time in milliseconds after which a loading indicator also shows a "slow network" message. */
export const LONG_WAIT = 5000;

/** Returns false at first, and true once `duration` milliseconds have passed. */
export function useHasElapsed(duration: number): boolean {
  const [hasElapsed, setHasElapsed] = useState(false);
  useTimer(() => setHasElapsed(true), duration);
  return hasElapsed;
}

/** Returns the seconds left in a countdown, updated every second, and a function that starts the countdown. */
export function useCountdown(): [secondsLeft: number, start: (seconds: number) => void] {
  const [endsAt, setEndsAt] = useState(0);
  const [now, setNow] = useState(0);
  useTimer(() => setNow(Date.now()), endsAt > now ? Math.min(1000, endsAt - now) : undefined, now);
  const start = (seconds: number) => {
    const startedAt = Date.now();
    setNow(startedAt);
    setEndsAt(startedAt + seconds * 1000);
  };
  return [Math.max(0, Math.ceil((endsAt - now) / 1000)), start];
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
