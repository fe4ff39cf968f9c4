import { type ComponentType, type ReactNode, useLayoutEffect, useState } from 'react';
import { LoadingCanBack } from './states';

type Component<P> = (props: P) => ReactNode;

export interface LazyComponent<P> {
  (props: P): ReactNode;
  preload(): Promise<void>;
}

/**
 * Creates a component whose code is loaded on first render. `React.lazy` isn't used because it delays showing a loaded
 * component by up to 300 ms.
 */
export function lazyComponent<P extends object>(
  load: () => Promise<Component<P>>,
  Placeholder: ComponentType = LoadingCanBack,
): LazyComponent<P> {
  let LoadedComponent: Component<P> | undefined;
  let pendingLoad: Promise<void> | undefined;
  const loadComponent = () => {
    pendingLoad ??= load()
      .then(component => {
        LoadedComponent = component;
      })
      .finally(() => {
        pendingLoad = undefined;
      });
    return pendingLoad;
  };
  function Lazy(props: P) {
    const [status, setStatus] = useState<'loading' | 'loaded' | 'failed'>(
      LoadedComponent ? 'loaded' : 'loading',
    );
    useLayoutEffect(() => {
      if (LoadedComponent) return;
      loadComponent().then(
        () => setStatus('loaded'),
        () => setStatus('failed'),
      );
    }, []);
    if (status === 'failed') throw new Error("failed to load the screen's code"); // the error boundary offers a retry
    return LoadedComponent ? <LoadedComponent {...props} /> : <Placeholder />;
  }
  return Object.assign(Lazy, { preload: () => loadComponent().catch(() => {}) });
}

type PropsOf<C> = C extends (props: infer P extends object) => ReactNode ? P : object;

/**
 * Returns a function that creates a lazy screen from a named export of a module. The module is loaded on demand.
 * Example: `lazyScreens(() => import('./screens'))('CardList')`.
 */
export const lazyScreens =
  <T extends object>(loadModule: () => Promise<T>) =>
  <K extends keyof T>(name: K) =>
    lazyComponent(async () => (await loadModule())[name] as Component<PropsOf<T[K]>>);
