import { type SetStateAction, useEffect, useRef, useState } from 'react';
import { useSession, whenInFront } from '.';

/** Runs once when the screen appears; what it returns runs when the screen goes. */
export function useMount(start: () => undefined | (() => void)) {
  // biome-ignore lint/correctness/useExhaustiveDependencies: once is the point
  useEffect(start, []);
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

/**
 * Does something after a time, anew for each `turn`; never without a time. In a covered service it waits until the
 * service is in front again: `useTimer(reload, 30000, answer)` asks 30 seconds after each answer.
 */
export function useTimer(work: () => void, after: number | undefined, turn?: unknown) {
  const own = useSession();
  const latest = useRef(work);
  latest.current = work;
  // biome-ignore lint/correctness/useExhaustiveDependencies: a new turn starts it again
  useEffect(() => {
    if (after === undefined) return;
    let gone = false;
    const ring = () => {
      if (!gone) latest.current();
    };
    const timer = setTimeout(whenInFront, after, own, ring);
    return () => {
      gone = true;
      clearTimeout(timer);
    };
  }, [after, turn, own]);
}

/** After this time a waiting patient wants to know that nothing hangs. */
export const LONG_WAIT = 5000;

/** Turns true after a time. */
export function useWaited(time: number): boolean {
  const [waited, setWaited] = useState(false);
  useTimer(() => setWaited(true), time);
  return waited;
}

/** Counts down once a second. */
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

/** Pulled down, a page loads anew: its spinner turns for the pull, not for every load. */
export function usePull(reload: () => Promise<unknown> = async () => {}) {
  const [refreshing, setRefreshing] = useState(false);
  const onRefresh = () => {
    setRefreshing(true);
    reload().finally(() => setRefreshing(false));
  };
  return { refreshing, onRefresh };
}

/**
 * What is said of somebody, kept under who he is: `useStateOf(member?.pid, unanswered)`. Another one begins afresh,
 * and who is chosen again finds his own. What was said of nobody yet is the first one's.
 */
export function useStateOf<T>(who: string | undefined, start: T): [T, (next: SetStateAction<T>) => void] {
  const [all, setAll] = useState<Readonly<Record<string, T>>>({});
  const mine = who ?? '';
  if (mine && '' in all) {
    const { '': ofNobody, ...others } = all;
    setAll({ [mine]: ofNobody as T, ...others });
  }
  const change = (next: SetStateAction<T>) =>
    setAll(known => {
      const before = known[mine] ?? start;
      return { ...known, [mine]: next instanceof Function ? next(before) : next };
    });
  return [all[mine] ?? start, change];
}
