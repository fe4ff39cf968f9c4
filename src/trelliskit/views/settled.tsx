import { type ComponentType, memo, useLayoutEffect, useRef } from 'react';

type Work = (...given: unknown[]) => unknown;

/**
 * A part of a form that is drawn anew only when it says something else, not with every key that is typed beside it. Its
 * functions, which are new with each drawing of the form, answer taps and keys: the latest is called.
 */
export function memoWithLatestCallbacks<P extends object>(Part: ComponentType<P>) {
  const Still = memo(Part) as unknown as ComponentType<P>;
  return function Settled(props: P) {
    const latest = useRef(props);
    useLayoutEffect(() => {
      latest.current = props;
    });
    const works = useRef<Record<string, Work>>({});
    const callLatest = (name: string) => {
      works.current[name] ??= (...given) => (latest.current as Record<string, Work>)[name]?.(...given);
      return works.current[name];
    };
    const given = Object.entries(props).map(([name, value]) => [
      name,
      typeof value === 'function' ? callLatest(name) : value,
    ]);
    return <Still {...(Object.fromEntries(given) as P)} />;
  };
}
