import { type Ref, useImperativeHandle, useState } from 'react';
import { type Service, useService } from '../service';
import { useMount } from '../service/hooks';

// `busy(promise)` is the short way to these boxes: it can't forget to take its own away.

/** No request lasts longer, so a box that still shows was forgotten. */
const FORGOTTEN = 30000;

export interface LoadingHandle {
  show(text?: string): void;
  close(): void;
}

interface LoadingProps {
  /** Whether the box waits for `show`; otherwise it is there at once. */
  hudHidden?: boolean;
  hudText?: string;
  ref?: Ref<LoadingHandle>;
}

function makeBox({ startWork }: Service, lasting?: number): LoadingHandle {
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
      done = startWork(text);
      if (lasting) timer = setTimeout(close, lasting);
    },
  };
}

/** A loading box that only its owner takes away. */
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

/** A loading box that a screen places and then shows and closes. */
export const Loading = (props: LoadingProps) => <ManualLoading {...props} lasting={FORGOTTEN} />;

interface LoadingExOptions {
  autoClose?: boolean;
  /** False keeps the box from being drawn. */
  visiable?: boolean;
  text?: string;
  /** Called after the box has gone by itself. */
  setTimeout?(): void;
  backgroundColor?: string;
}

/** How to end the box of each running service. */
const shown = new WeakMap<Service, () => void>();

function hideBox(of: Service) {
  shown.get(of)?.();
  shown.delete(of);
}

/** A loading box that needs no place. While one is shown, another `show` changes nothing. */
export const LoadingEx = {
  show({ service: of, startWork }: Service, options: LoadingExOptions = {}) {
    if (LoadingEx.isLoading(of)) return;
    const { autoClose = true, visiable = true, text = '请稍后 ...', backgroundColor } = options;
    // The back key takes the box away and then does what it does on the screen.
    const back = () => {
      hideBox(of);
      return false;
    };
    const done = visiable ? startWork(text, { background: backgroundColor, back }) : undefined;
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
