import { type ComponentType, type ReactNode, useLayoutEffect, useState } from 'react';
import { LoadingCanBack } from './states';

type Component<P> = (props: P) => ReactNode;

export interface LazyComponent<P> {
  (props: P): ReactNode;
  /** Has the code come before it is drawn. */
  load(): Promise<void>;
}

/**
 * A component whose code is loaded when it is first drawn.
 * React's own lazy components hold back what has loaded for up to 300 ms.
 */
export function lazily<P extends object>(
  load: () => Promise<Component<P>>,
  Waiting: ComponentType = LoadingCanBack,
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
    if (state === 'failed') throw new Error('the code has not come'); // the boundary around it offers another try
    return Loaded ? <Loaded {...props} /> : <Waiting />;
  }
  return Object.assign(Lazy, { load: () => loadOnce().catch(() => {}) });
}

type PropsOf<C> = C extends (props: infer P extends object) => ReactNode ? P : object;

/** Screens whose code comes together, when the first of them opens: `screensOf(() => import('./screens'))('CardList')`. */
export const screensOf =
  <T extends object>(load: () => Promise<T>) =>
  <K extends keyof T>(name: K) =>
    lazily(async () => (await load())[name] as Component<PropsOf<T[K]>>);
