import { type Ref, useImperativeHandle, useState } from 'react';
import { type Service, useService } from '../service';
import { useMount } from '../service/hooks';

// Loading indicators that the caller shows and hides. To show an indicator only until a promise settles, use
// `service.busy(promise)` instead.

/**
 * The time in milliseconds after which `Loading` and `LoadingEx` close automatically. It equals the default request
 * timeout, so by then the caller has probably forgotten to close the indicator.
 */
const FORGOTTEN = 30000;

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

function makeBox({ showBusy }: Service, lasting?: number): LoadingHandle {
  let done = () => {};
  let timer: ReturnType<typeof setTimeout> | undefined;
  const close = () => {
    clearTimeout(timer);
    done();
  };
  return {
    close,
    show(text) {
      close();
      done = showBusy(text);
      if (lasting) timer = setTimeout(close, lasting);
    },
  };
}

/**
 * A loading indicator that a screen controls through its ref. `lasting` is an optional timeout in milliseconds, after
 * which the indicator closes automatically.
 */
export function ManualLoading({ hudHidden, hudText, lasting, ref }: LoadingProps & { lasting?: number }) {
  const service = useService();
  const [box] = useState(() => makeBox(service, lasting));
  useImperativeHandle(ref, () => box, [box]);
  useMount(() => {
    if (!hudHidden) box.show(hudText);
    return box.close;
  });
  return null;
}

/** A loading indicator that a screen renders and controls through its ref. It closes automatically after 30 s. */
export const Loading = (props: LoadingProps) => <ManualLoading {...props} lasting={FORGOTTEN} />;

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
const shown = new WeakMap<Service, () => void>();

function hideBox(of: Service) {
  shown.get(of)?.();
  shown.delete(of);
}

/**
 * A loading indicator that is controlled by function calls instead of being rendered as a component. A service can have
 * one at a time: `show` does nothing while one is active.
 */
export const LoadingEx = {
  show({ service: of, showBusy }: Service, options: LoadingExOptions = {}) {
    if (LoadingEx.isLoading(of)) return;
    const { autoClose = true, visiable = true, text = '请稍后 ...', backgroundColor } = options;
    // The back key hides the indicator. Returning false lets the screen handle the key press too.
    const onBackKey = () => {
      hideBox(of);
      return false;
    };
    const done = visiable ? showBusy(text, { background: backgroundColor, onBackKey }) : undefined;
    const expire = () => {
      hideBox(of);
      options.setTimeout?.();
    };
    const timer = autoClose ? setTimeout(expire, FORGOTTEN) : undefined;
    shown.set(of, () => {
      clearTimeout(timer);
      done?.();
    });
  },
  hide: hideBox,
  isLoading: (service: Service) => shown.has(service),
};
