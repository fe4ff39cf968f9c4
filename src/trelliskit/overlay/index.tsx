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
  /** How dark the screen behind becomes. */
  dim: number;
  /** The back key, and a tap beside the content. */
  back(): void;
  outside?(): void;
}
export interface BusyAppearance {
  /** Colour of the layer behind the box. */
  background?: string;
  /** The Android back key, which does nothing as a rule. Answering false hands it on to the screen. */
  back?(): boolean;
}
export interface Work extends BusyAppearance {
  id: number;
  of: Service;
  text: string;
  /** Gives up a question that takes long. */
  leave?(): void;
}
export interface Message {
  of: Service;
  text: string;
  place: 'center' | 'bottom' | 'top';
  /** Tells of a try that failed; it goes when the next one starts. */
  failure?: boolean;
  /** When it came. */
  since: number;
}
interface Layer {
  sheets: readonly Sheet[];
  works: readonly Work[];
  toast?: Message;
}

/** What stands above the screens of all running services. */
export const useLayer = create<Layer>(() => ({ sheets: [], works: [] }));
const { setState, getState } = useLayer;

let lastId = 0;
const nextId = () => ++lastId;

interface Showing<T> {
  from?: From;
  dim?: number;
  /** What a tap beside the content does; without it such a tap does nothing. */
  outside?: (close: (value?: T) => void) => void;
  /** Only an answer closes it, not the back key. */
  mustAnswer?: boolean;
}

type Draw<T> = (close: (value?: T) => void) => ReactElement;

export interface Question extends Omit<DialogProps, 'press'> {
  /** The index that a tap beside the dialog counts as. */
  outside?: number;
}

interface ToastLook extends Partial<Pick<Message, 'place' | 'failure'>> {
  duration?: number;
}

/** What a service shows above its own screens, also while another one covers it. */
export interface Overlay {
  /** Puts an element above all screens; settles after it has gone. The back key closes it without a value. */
  show<T>(draw: Draw<T>, showing?: Showing<T>): Promise<T | undefined>;

  /** Brings a panel up from the bottom; a tap beside it closes it without a value, as the back key does. */
  showSheet<T>(draw: Draw<T>, showing?: Pick<Showing<T>, 'mustAnswer'>): Promise<T | undefined>;

  /** Asks and resolves to the index of the pressed button; -1 for the back key. */
  ask(question: Question): Promise<number>;

  /**
   * Keeps the user from tapping on while a question is under way: `busy(call(...))`. Who doesn't want to wait for it
   * has no answer, however late it comes. Overlapping calls share one box.
   */
  busy<T>(question: Promise<Answer<T>>, text?: string): Promise<Answer<T>>;
  /** The same for work that ends by itself and can't be left; it may say how far it is: `busy(say => ...)`. */
  busy<T>(work: (say: (text: string) => void) => Promise<T>, text?: string): Promise<T>;

  /** Shows the box until the function that it answers is called. */
  startWork(text?: string, look?: BusyAppearance): () => void;

  /** A message that goes by itself, a longer one later; nothing for an empty text. */
  toast(text?: string, look?: ToastLook): void;

  /** Another screen comes: messages of the one before go. */
  hidePassedToast(): void;

  /** Takes back what the service's screens have asked, as the back key does. */
  withdrawSheets(): void;
}

export function overlayOf(service: Service): Overlay {
  const untold = new Set<string>();
  const overlay: Overlay = {
    show: (draw, { from = 'fade', dim = 0.4, outside, mustAnswer } = {}) =>
      new Promise(resolve => {
        if (!isRunning(service)) return; // nobody answers it any more
        const id = nextId();
        const close: Parameters<typeof draw>[0] = value => {
          if (!getState().sheets.some(sheet => sheet.id === id)) return;
          markViewChanged();
          setState(({ sheets }) => ({ sheets: sheets.filter(sheet => sheet.id !== id) }));
          setTimeout(resolve, 0, value); // the layer has been redrawn without it by then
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
        hideToastOf(service); // a message of what came before would cover the new question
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
      // It goes by itself: below another service nobody would have read it. What waits is told together.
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
  const usual = isAsking ? 'top' : 'center'; // it mustn't cover the question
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

/** What was told less than this before a move was told with it, and is still to be read. */
const WITH_THE_MOVE = 500;

/** Whether something stands above a root's screens that wants an answer, or work is under way. */
export const hasOverlay = (root: Service) => {
  const { sheets, works } = getState();
  return [...sheets, ...works].some(({ of }) => of === root);
};

/** Drops what stood above a service that has closed: nobody answers it any more. */
export const dropLayer = (closed: Service) =>
  setState(({ sheets, works, toast: shown }) => ({
    sheets: sheets.filter(({ of }) => of !== closed),
    works: works.filter(({ of }) => of !== closed),
    toast: shown?.of === closed ? undefined : shown,
  }));
