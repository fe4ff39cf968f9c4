import { type Ref, useImperativeHandle, useState } from 'react';
import { type Service, useService } from '../service';
import { useMount } from '../service/hooks';

// Loading indicators that the caller shows and hides. To show an indicator only until a promise settles, use
// `service.busy(promise)` instead.

/** The time in milliseconds after which `Loading` and `LoadingEx` close automatically. */
const AUTO_CLOSE_DELAY = 20000;

export interface LoadingHandle {
  show(text?: string): void;
  close(): void;
}

interface LoadingProps {
  /** If true, the indicator stays hidden until `show` is called; otherwise it appears on mount. */
  hudHidden?: boolean;
  hudText?: string;
  ref?: Ref<LoadingHandle>;
}

function createIndicator({ showBusy }: Service, timeout?: number): LoadingHandle {
  let hideBusy = () => {};
  let timer: ReturnType<typeof setTimeout> | undefined;
  const close = () => {
    clearTimeout(timer);
    hideBusy();
  };
  return {
    close,
    show(text) {
      close();
      hideBusy = showBusy(text);
      if (timeout) timer = setTimeout(close, timeout);
    },
  };
}

/**
 * A loading indicator that a screen controls through its ref. `timeout` is an optional timeout in milliseconds, after
 * which the indicator closes automatically.
 */
export function ManualLoading({ hudHidden, hudText, timeout, ref }: LoadingProps & { timeout?: number }) {
  const service = useService();
  const [indicator] = useState(() => createIndicator(service, timeout));
  useImperativeHandle(ref, () => indicator, [indicator]);
  useMount(() => {
    if (!hudHidden) indicator.show(hudText);
    return indicator.close;
  });
  return null;
}

/** A loading indicator that a screen renders and controls through its ref. It closes automatically after 20 s. */
export const Loading = (props: LoadingProps) => <ManualLoading {...props} timeout={AUTO_CLOSE_DELAY} />;

interface LoadingExOptions {
  autoClose?: boolean;
  /** If false, the indicator isn't rendered. */
  visiable?: boolean;
  text?: string;
  /** Called after the indicator has closed automatically. */
  setTimeout?(): void;
  backgroundColor?: string;
}

/** Maps a service to the function that hides its active `LoadingEx` indicator. */
const hideFunctions = new WeakMap<Service, () => void>();

function hideIndicator(owner: Service) {
  hideFunctions.get(owner)?.();
  hideFunctions.delete(owner);
}

/**
 * A loading indicator that is controlled by function calls instead of being rendered as a component. A service can have
 * one at a time: `show` does nothing while one is active.
 */
export const LoadingEx = {
  show({ service: owner, showBusy }: Service, options: LoadingExOptions = {}) {
    if (LoadingEx.isLoading(owner)) return;
    const { autoClose = true, visiable = true, text = '请稍后 ...', backgroundColor } = options;
    // The back key hides the indicator. Returning false lets the screen handle the key press too.
    const onBackKey = () => {
      hideIndicator(owner);
      return false;
    };
    const hideBusy = visiable ? showBusy(text, { background: backgroundColor, onBackKey }) : undefined;
    const expire = () => {
      hideIndicator(owner);
      options.setTimeout?.();
    };
    const timer = autoClose ? setTimeout(expire, AUTO_CLOSE_DELAY) : undefined;
    hideFunctions.set(owner, () => {
      clearTimeout(timer);
      hideBusy?.();
    });
  },
  hide: hideIndicator,
  isLoading: (service: Service) => hideFunctions.has(service),
};
