import { type SetStateAction, useEffect, useEffectEvent, useLayoutEffect, useRef, useState } from 'react';
import { useService } from '.';
import { whenInFront } from './front';

/** Runs once when the screen appears; what it returns runs when the screen goes. */
export function useMount(start: () => undefined | (() => void)) {
  // biome-ignore lint/correctness/useExhaustiveDependencies: once is the point
  useEffect(start, []);
}

/**
 * One and the same function for as long as the component lives, which does what was drawn last. It is for who keeps it,
 * or has waited meanwhile; effects have React's `useEffectEvent`.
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
 * Does something after a time, anew for each `turn`; never without a time: `useTimer(reload, 30000, answer)` asks 30
 * seconds after each answer. Nobody looks at a covered service: it asks when it is seen again, not on and on.
 */
export function useTimer(work: () => void, after: number | undefined, turn?: unknown) {
  const service = useService();
  const ring = useEffectEvent(work);
  // biome-ignore lint/correctness/useExhaustiveDependencies: a new turn starts it again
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

/** Lets some time pass. */
export const pause = (time: number) => new Promise<void>(done => setTimeout(done, time));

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
export function usePullToRefresh(reload: () => Promise<unknown> = async () => {}) {
  const [refreshing, setRefreshing] = useState(false);
  const onRefresh = () => {
    setRefreshing(true);
    reload().finally(() => setRefreshing(false));
  };
  return { refreshing, onRefresh };
}

/** Under whose name that stands which is filled in. */
export interface FormOwner {
  name: string;
  /** What is filled in now is his, and the answer is his name: another one may be chosen by then. */
  settle(): string;
}

/**
 * Whose a form is: `const whose = useFormOwner(member?.pid)`. What was filled in before anybody was chosen belongs to who
 * is chosen when it goes on, so that a wrong tap on a member takes nothing along.
 */
export function useFormOwner(who: string | undefined): FormOwner {
  const first = useRef<string>(undefined);
  const nameNow = () => (!first.current || who === first.current ? '' : (who ?? 'nobody'));
  const settle = () => {
    first.current ??= who;
    return nameNow();
  };
  return { name: nameNow(), settle };
}

/**
 * What is said of somebody: `useStatePerOwner(whose, unanswered)`. Another one begins afresh, and who is chosen again finds
 * his own.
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
