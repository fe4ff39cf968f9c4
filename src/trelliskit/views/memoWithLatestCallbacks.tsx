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
    const latestProps = useRef(props);
    useLayoutEffect(() => {
      latestProps.current = props;
    });
    const callbacks = useRef<Record<string, AnyFunction>>({});
    const getStableCallback = (name: string) => {
      callbacks.current[name] ??= (...args) =>
        (latestProps.current as Record<string, AnyFunction>)[name]?.(...args);
      return callbacks.current[name];
    };
    const stablePropEntries = Object.entries(props).map(([name, value]) => [
      name,
      typeof value === 'function' ? getStableCallback(name) : value,
    ]);
    return <Memoized {...(Object.fromEntries(stablePropEntries) as P)} />;
  };
}
