import { type ComponentType, useLayoutEffect, useState } from 'react';
import { LoadingCanBack } from '../views';

/**
 * A component whose code is loaded when it is first drawn.
 * React's own lazy components hold back what has loaded for up to 300 ms.
 */
export function later<P extends object>(load: () => Promise<ComponentType<P>>): ComponentType<P> {
  let Loaded: ComponentType<P> | undefined;
  const loadOnce = async () => {
    Loaded ??= await load();
  };
  // biome-ignore lint/correctness/noComponentHookFactories: made once, with the table that names it
  return function LaterComponent(props: P) {
    const [, setReady] = useState(!!Loaded);
    useLayoutEffect(() => {
      loadOnce().then(() => setReady(true));
    }, []);
    return Loaded ? <Loaded {...props} /> : <LoadingCanBack />;
  };
}

/** Screens whose code comes together, when the first of them opens: `screensOf(() => import('./screens'))('CardList')`. */
export const screensOf =
  <T extends object>(load: () => Promise<T>) =>
  (name: keyof T) =>
    later(async () => (await load())[name] as ComponentType<object>);
