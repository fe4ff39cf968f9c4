import type { ReactElement } from 'react';
import { create } from 'zustand';
import { markViewChanged } from '../device/doubleTap';
import { type Answer, SILENT_FAILURE } from '../rules/answer';
import type { Service } from '../service';
import { isInFront, isRunning, whenInFront } from '../service/front';
import { Dialog, type DialogProps } from './dialog';

export type From = 'fade' | 'bottom' | 'top';

export interface Sheet {
  id: number;
  of: Service;
  element: ReactElement;
  from: From;
  /** The opacity of the dark backdrop, from 0 to 1. */
  dim: number;
  /** Handles the back key. */
  back(): void;
  /** Handles a tap outside the content. */
  outside?(): void;
}
export interface BusyAppearance {
  /** The colour of the backdrop behind the loading indicator. */
  background?: string;
  /**
   * Handles the Android back key while the loading indicator is shown. Return false to pass the key on to the screen.
   * Without this handler, the back key does nothing.
   */
  back?(): boolean;
}
export interface Work extends BusyAppearance {
  id: number;
  of: Service;
  text: string;
  /** Stops waiting for the request. Called by the button that the loading indicator shows after a long wait. */
  leave?(): void;
}
export interface Message {
  of: Service;
  text: string;
  place: 'center' | 'bottom' | 'top';
  /** Marks the toast as an error message. Such a toast is hidden when the service next shows a loading indicator. */
  failure?: boolean;
  /** The time when the toast appeared, in milliseconds. */
  since: number;
}
interface Layer {
  sheets: readonly Sheet[];
  works: readonly Work[];
  toast?: Message;
}

/**
 * The store for everything shown above the screens: sheets, loading indicators and the toast. All services share it.
 */
export const useLayer = create<Layer>(() => ({ sheets: [], works: [] }));
const { setState, getState } = useLayer;

let lastId = 0;
const nextId = () => ++lastId;

interface Showing<T> {
  from?: From;
  dim?: number;
  /** Handles a tap outside the content. By default such a tap does nothing. */
  outside?: (close: (value?: T) => void) => void;
  /** Keeps the overlay open when the user presses the back key or the app calls `withdrawSheets`. */
  mustAnswer?: boolean;
}

type Draw<T> = (close: (value?: T) => void) => ReactElement;

export interface Question extends Omit<DialogProps, 'press'> {
  /** If set, a tap outside the dialog counts as pressing the button with this index. */
  outside?: number;
}

interface ToastLook extends Partial<Pick<Message, 'place' | 'failure'>> {
  duration?: number;
}

/**
 * The API for showing dialogs, sheets, loading indicators and toasts above a service's screens. These overlays are
 * visible only while their service is in front.
 */
export interface Overlay {
  /**
   * Shows an overlay above the service's screens. `draw` receives a `close` function and returns the overlay's content.
   * The promise resolves to the value passed to `close`. The back key calls `close(undefined)`, unless `mustAnswer` is
   * set.
   */
  show<T>(draw: Draw<T>, showing?: Showing<T>): Promise<T | undefined>;

  /**
   * Shows a bottom sheet. A tap outside the sheet closes it with the result `undefined`. The back key does the same,
   * unless `mustAnswer` is set.
   */
  showSheet<T>(draw: Draw<T>, showing?: Pick<Showing<T>, 'mustAnswer'>): Promise<T | undefined>;

  /** Shows a dialog and resolves to the index of the pressed button, or -1 for the back key. */
  ask(question: Question): Promise<number>;

  /**
   * Blocks the screen with a loading indicator while a request is pending: `busy(call(...))`. After a long wait, the
   * indicator offers a button to stop waiting. If the user presses the button, the result is `SILENT_FAILURE` and the
   * response is ignored. Overlapping calls share one indicator.
   */
  busy<T>(question: Promise<Answer<T>>, text?: string): Promise<Answer<T>>;
  /**
   * Shows the loading indicator while `work` runs, with no button to stop waiting. `work` can call `say` to change the
   * indicator's text.
   */
  busy<T>(work: (say: (text: string) => void) => Promise<T>, text?: string): Promise<T>;

  /** Shows the loading indicator and returns a function that hides it. */
  startWork(text?: string, look?: BusyAppearance): () => void;

  /** Shows a toast; longer texts stay visible longer. Does nothing if the text is empty. */
  toast(text?: string, look?: ToastLook): void;

  /**
   * Hides this service's toast, unless the toast has only just appeared. Called on navigation, so that an old message
   * doesn't linger on the next screen.
   */
  hidePassedToast(): void;

  /** Dismisses this service's open dialogs and sheets, except those opened with `mustAnswer`. */
  withdrawSheets(): void;
}

export function overlayOf(service: Service): Overlay {
  const untold = new Set<string>();
  const overlay: Overlay = {
    show: (draw, { from = 'fade', dim = 0.4, outside, mustAnswer } = {}) =>
      new Promise(resolve => {
        // If the service has closed, show nothing. The promise then never settles.
        if (!isRunning(service)) return;
        const id = nextId();
        const close: Parameters<typeof draw>[0] = value => {
          if (!getState().sheets.some(sheet => sheet.id === id)) return;
          markViewChanged();
          setState(({ sheets }) => ({ sheets: sheets.filter(sheet => sheet.id !== id) }));
          // `setTimeout` lets React remove the sheet from the screen before the promise resolves.
          setTimeout(resolve, 0, value);
        };
        const sheet = {
          id,
          of: service,
          element: draw(close),
          from,
          dim,
          back: () => (mustAnswer ? undefined : close()),
          outside: outside && (() => outside(close)),
        };
        markViewChanged();
        hideToastOf(service); // an earlier toast would cover the new dialog
        setState(({ sheets }) => ({ sheets: [...sheets, sheet] }));
      }),

    showSheet: (draw, { mustAnswer } = {}) =>
      overlay.show(draw, { from: 'bottom', outside: close => close(), mustAnswer }),

    async ask({ outside, ...question }) {
      const pressed = await overlay.show<number>(close => <Dialog {...question} press={close} />, {
        outside: outside === undefined ? undefined : close => close(outside),
      });
      return pressed ?? -1;
    },

    async busy<T>(
      work: Promise<Answer<T>> | ((say: (text: string) => void) => Promise<T>),
      text = '',
    ): Promise<Answer<T> & T> {
      let leave: (() => void) | undefined;
      const left = new Promise<Answer<T>>(resolve => {
        if (typeof work !== 'function') leave = () => resolve(SILENT_FAILURE);
      });
      const { end, say } = begin(service, text, { leave });
      try {
        return (await (typeof work === 'function' ? work(say) : Promise.race([work, left]))) as Answer<T> & T;
      } finally {
        end();
      }
    },

    startWork: (text = '', look = {}) => begin(service, text, look).end,

    toast(text, look) {
      const words = text?.trim();
      if (!words) return;
      if (isInFront(service)) return showToast(service, words, look);
      // The service is not visible, so its toast would expire unseen. Queue the texts, and show them in one toast when
      // the service becomes visible.
      if (!untold.size)
        whenInFront(service, () => {
          showToast(service, [...untold].join('\n'));
          untold.clear();
        });
      untold.add(words);
    },

    hidePassedToast() {
      const { toast: shown } = getState();
      if (shown && Date.now() - shown.since > WITH_THE_MOVE) hideToastOf(service);
    },

    withdrawSheets() {
      for (const { of, back } of getState().sheets) if (of === service) back();
    },
  };
  return overlay;
}

function begin(service: Service, text: string, look: BusyAppearance & Pick<Work, 'leave'>) {
  if (getState().toast?.failure) hideToastOf(service);
  const id = nextId();
  const change = (to: (work: Work) => readonly Work[]) =>
    setState(({ works }) => ({ works: works.flatMap(work => (work.id === id ? to(work) : work)) }));
  setState(({ works }) => ({ works: [...works, { id, of: service, text, ...look }] }));
  return {
    end: () => change(() => []),
    say: (words: string) => change(shown => [{ ...shown, text: words }]),
  };
}

let toastTimer: ReturnType<typeof setTimeout> | undefined;

function showToast(service: Service, text: string, { duration, place, failure }: ToastLook = {}) {
  const isAsking = getState().sheets.some(({ of, from }) => of === service && from === 'fade');
  // If a dialog is open, the toast's default position is the top, so that the toast doesn't cover the dialog.
  const usual = isAsking ? 'top' : 'center';
  clearTimeout(toastTimer);
  setState({ toast: { of: service, text, place: place ?? usual, failure, since: Date.now() } });
  toastTimer = setTimeout(hideToast, duration ?? Math.max(3000, text.length * 150));
}

export const hideToast = () => {
  clearTimeout(toastTimer);
  setState({ toast: undefined });
};
const hideToastOf = (service: Service) => {
  if (getState().toast?.of === service) hideToast();
};

/** A toast newer than this many milliseconds stays visible when the user navigates to the next screen. */
const WITH_THE_MOVE = 500;

/** Returns whether a service is showing a dialog, a sheet or a loading indicator. */
export const hasOverlay = (root: Service) => {
  const { sheets, works } = getState();
  return [...sheets, ...works].some(({ of }) => of === root);
};

/**
 * Removes a closed service's dialogs, sheets, loading indicators and toast. The promises of the removed dialogs and
 * sheets never settle.
 */
export const dropLayer = (closed: Service) =>
  setState(({ sheets, works, toast: shown }) => ({
    sheets: sheets.filter(({ of }) => of !== closed),
    works: works.filter(({ of }) => of !== closed),
    toast: shown?.of === closed ? undefined : shown,
  }));
