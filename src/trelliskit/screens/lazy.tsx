import { type ComponentType, type ReactNode, useLayoutEffect, useState } from 'react';
import { LoadingCanBack } from './states';

type Component<P> = (props: P) => ReactNode;

export interface LazyComponent<P> {
  (props: P): ReactNode;
  /** Preloads the component's code before the first render. */
  load(): Promise<void>;
}

/**
 * Creates a component whose code is loaded on first render. `React.lazy` isn't used because it delays showing a loaded
 * component by up to 300 ms.
 */
export function lazyComponent<P extends object>(
  load: () => Promise<Component<P>>,
  Placeholder: ComponentType = LoadingCanBack,
): LazyComponent<P> {
  let Loaded: Component<P> | undefined;
  let loading: Promise<void> | undefined;
  const loadOnce = () => {
    loading ??= load()
      .then(component => {
        Loaded = component;
      })
      .finally(() => {
        loading = undefined;
      });
    return loading;
  };
  function Lazy(props: P) {
    const [state, setState] = useState<'loading' | 'loaded' | 'failed'>(Loaded ? 'loaded' : 'loading');
    useLayoutEffect(() => {
      if (Loaded) return;
      loadOnce().then(
        () => setState('loaded'),
        () => setState('failed'),
      );
    }, []);
    if (state === 'failed') throw new Error("failed to load the screen's code"); // the error boundary offers a retry
    return Loaded ? <Loaded {...props} /> : <Placeholder />;
  }
  return Object.assign(Lazy, { load: () => loadOnce().catch(() => {}) });
}

type PropsOf<C> = C extends (props: infer P extends object) => ReactNode ? P : object;

/**
 * Returns a function that creates a lazy screen from a named export of a module. The module is loaded on demand.
 * Example: `lazyScreens(() => import('./screens'))('CardList')`.
 */
export const lazyScreens =
  <T extends object>(load: () => Promise<T>) =>
  <K extends keyof T>(name: K) =>
    lazyComponent(async () => (await load())[name] as Component<PropsOf<T[K]>>);
