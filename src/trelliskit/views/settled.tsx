import { type ComponentType, memo, useLayoutEffect, useRef } from 'react';

type Work = (...given: unknown[]) => unknown;

/**
 * Memoises a component like `memo`, but doesn't re-render it when only its function props change. For example, this
 * stops a form row from re-rendering on every keystroke in another field.
 *
 * The component must call its function props only in response to events. A call during rendering would run the function
 * from the previous render.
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
