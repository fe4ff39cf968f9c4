import { type ComponentType, memo, useLayoutEffect, useRef } from 'react';

type AnyFunction = (...args: unknown[]) => unknown;

/**
 * Memoises a component like `memo`, but doesn't re-render it when only its function props change. For example, this
 * stops a form row from re-rendering on every keystroke in another field.
 *
 * The component must call its function props only in response to events. A call during rendering would run the function
 * from the previous render.
 */
export function memoWithLatestCallbacks<P extends object>(Component: ComponentType<P>) {
  const Memoized = memo(Component) as unknown as ComponentType<P>;
  return function WithLatestCallbacks(props: P) {
    const latest = useRef(props);
    useLayoutEffect(() => {
      latest.current = props;
    });
    const callbacks = useRef<Record<string, AnyFunction>>({});
    const stableCallback = (name: string) => {
      callbacks.current[name] ??= (...stableProps) =>
        (latest.current as Record<string, AnyFunction>)[name]?.(...stableProps);
      return callbacks.current[name];
    };
    const stableProps = Object.entries(props).map(([name, value]) => [
      name,
      typeof value === 'function' ? stableCallback(name) : value,
    ]);
    return <Memoized {...(Object.fromEntries(stableProps) as P)} />;
  };
}
