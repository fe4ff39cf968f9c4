import type { ReactElement } from 'react';
import { AccessibilityInfo, Keyboard, Platform } from 'react-native';
import { create } from 'zustand';
import { markViewChanged } from '../device/doubleTap';
import { type Result, SILENT_FAILURE } from '../rules/result';
import type { Service } from '../service';
import { isInFront, isRunning, whenInFront } from '../service/serviceStack';
import { Dialog, type DialogProps } from './dialog';

export type ModalAnimation = 'fade' | 'bottom' | 'top';

export interface ModalState {
  id: number;
  service: Service;
  element: ReactElement;
  animation: ModalAnimation;
  /** The opacity of the dark backdrop, from 0 to 1. */
  dim: number;
  /** Closes the dialog or sheet, unless `mustAnswer` is set. Also called by `dismissModals`. */
  onBackKey(): void;
  onPressOutside?(): void;
}
export interface BusyOptions {
  /** The colour of the backdrop behind the loading indicator. */
  background?: string;
  /**
   * Handles the Android back key while the loading indicator is shown. Return false to pass the key on to the screen.
   * Without this handler, the back key does nothing.
   */
  onBackKey?(): boolean;
}
export interface BusyState extends BusyOptions {
  id: number;
  service: Service;
  text: string;
  /** Stops waiting for the request. Called by the button that the loading indicator shows after a long wait. */
  stopWaiting?(): void;
}
export interface ToastState {
  service: Service;
  text: string;
  position: 'center' | 'bottom' | 'top';
  /** Marks the toast as an error message. Such a toast is hidden when the service next shows a loading indicator. */
  isError?: boolean;
  /** The time when the toast appeared, in milliseconds. */
  shownAt: number;
}
interface OverlayState {
  modals: readonly ModalState[];
  busyStates: readonly BusyState[];
  toast?: ToastState;
}

/**
 * The store for everything shown above the screens: dialogs, sheets, loading indicators and the toast. All services
 * share the store.
 */
export const useOverlayStore = create<OverlayState>(() => ({ modals: [], busyStates: [] }));
const { setState, getState } = useOverlayStore;

let lastId = 0;
const nextId = () => ++lastId;

interface ShowOptions<T> {
  animation?: ModalAnimation;
  dim?: number;
  /** Handles a tap outside the content. By default such a tap does nothing. */
  onPressOutside?: (close: (value?: T) => void) => void;
  /** Keeps the overlay open when the user presses the back key or the app calls `dismissModals`. */
  mustAnswer?: boolean;
}

type RenderOverlay<T> = (close: (value?: T) => void) => ReactElement;

export interface DialogOptions extends Omit<DialogProps, 'onPress'> {
  /** If set, a tap outside the dialog counts as pressing the button with this index. */
  outsidePressButtonIndex?: number;
}

interface ToastOptions extends Partial<Pick<ToastState, 'position' | 'isError'>> {
  duration?: number;
}

/**
 * The API for showing dialogs, sheets, loading indicators and toasts above a service's screens. These overlays are
 * visible only while their service is in front. If the service closes, the promises of its dialogs and sheets never
 * settle, so don't wait for them in work that outlives the service.
 */
export interface Overlay {
  /**
   * Shows an overlay above the service's screens. `render` receives a `close` function and returns the overlay's
   * content. The promise resolves to the value passed to `close`. The back key calls `close(undefined)`, unless
   * `mustAnswer` is set.
   */
  show<T>(render: RenderOverlay<T>, options?: ShowOptions<T>): Promise<T | undefined>;

  /**
   * Shows a bottom sheet. A tap outside the sheet closes it with the result `undefined`. The back key does the same,
   * unless `mustAnswer` is set.
   */
  showSheet<T>(
    render: RenderOverlay<T>,
    options?: Pick<ShowOptions<T>, 'mustAnswer'>,
  ): Promise<T | undefined>;

  /**
   * Shows a dialog and resolves to the index of the pressed button, or to -1 if the back key or `dismissModals` closes
   * the dialog.
   */
  showDialog(options: DialogOptions): Promise<number>;

  /**
   * Blocks the screen with a loading indicator while a request is pending: `busy(call(...))`. After a long wait, the
   * indicator offers a button to stop waiting. If the user presses the button, the result is `SILENT_FAILURE` and the
   * response is ignored. Overlapping calls share one indicator.
   */
  busy<T>(request: Promise<Result<T>>, text?: string): Promise<Result<T>>;
  /**
   * Shows the loading indicator while `task` runs, with no button to stop waiting. `task` can call `setText` to change
   * the indicator's text.
   */
  busy<T>(task: (setText: (text: string) => void) => Promise<T>, text?: string): Promise<T>;

  /** Shows the loading indicator and returns a function that hides it. */
  showBusy(text?: string, options?: BusyOptions): () => void;

  /** Shows a toast; longer texts stay visible longer, up to 15 s. Does nothing if the text is empty. */
  toast(text?: string, options?: ToastOptions): void;

  /**
   * Hides this service's toast, unless the toast has only just appeared. Called on navigation, so that an old message
   * doesn't linger on the next screen.
   */
  hideOldToast(): void;

  /** Dismisses this service's open dialogs and sheets, except those opened with `mustAnswer`. */
  dismissModals(): void;
}

export function createOverlay(service: Service): Overlay {
  const queuedTexts = new Set<string>();
  const overlay: Overlay = {
    show: (render, { animation = 'fade', dim = 0.4, onPressOutside, mustAnswer } = {}) =>
      new Promise(resolve => {
        // If the service has closed, show nothing. The promise then never settles.
        if (!isRunning(service)) return;
        const id = nextId();
        const close: Parameters<typeof render>[0] = value => {
          if (!getState().modals.some(modal => modal.id === id)) return;
          markViewChanged();
          setState(({ modals }) => ({ modals: modals.filter(modal => modal.id !== id) }));
          // `setTimeout` lets React remove the overlay from the screen before the promise resolves.
          setTimeout(resolve, 0, value);
        };
        const modal = {
          id,
          service,
          element: render(close),
          animation,
          dim,
          onBackKey: () => (mustAnswer ? undefined : close()),
          onPressOutside: onPressOutside && (() => onPressOutside(close)),
        };
        markViewChanged();
        hideToastOf(service); // an earlier toast would cover the new dialog
        // The keyboard could cover the dialog's buttons.
        if (Platform.OS !== 'web' && isInFront(service)) Keyboard.dismiss();
        setState(({ modals }) => ({ modals: [...modals, modal] }));
      }),

    showSheet: (render, { mustAnswer } = {}) =>
      overlay.show(render, { animation: 'bottom', onPressOutside: close => close(), mustAnswer }),

    async showDialog({ outsidePressButtonIndex, ...options }) {
      const buttonIndex = await overlay.show<number>(close => <Dialog {...options} onPress={close} />, {
        onPressOutside:
          outsidePressButtonIndex === undefined ? undefined : close => close(outsidePressButtonIndex),
      });
      return buttonIndex ?? -1;
    },

    async busy<T>(
      task: Promise<Result<T>> | ((setText: (text: string) => void) => Promise<T>),
      text = '',
    ): Promise<Result<T> & T> {
      let stopWaiting: (() => void) | undefined;
      const stopPromise = new Promise<Result<T>>(resolve => {
        if (typeof task !== 'function') stopWaiting = () => resolve(SILENT_FAILURE);
      });
      const { hide, setText } = startBusy(service, text, { stopWaiting });
      try {
        return (await (typeof task === 'function'
          ? task(setText)
          : Promise.race([task, stopPromise]))) as Result<T> & T;
      } finally {
        hide();
      }
    },

    showBusy: (text = '', options = {}) => startBusy(service, text, options).hide,

    toast(text, options) {
      const message = text?.trim();
      if (!message) return;
      if (isInFront(service)) return showToast(service, message, options);
      // The service is not visible, so its toast would expire unseen. Queue the texts, and show them in one toast when
      // the service becomes visible.
      if (!queuedTexts.size)
        whenInFront(service, () => {
          showToast(service, [...queuedTexts].join('\n'));
          queuedTexts.clear();
        });
      queuedTexts.add(message);
    },

    hideOldToast() {
      const { toast } = getState();
      if (toast && Date.now() - toast.shownAt > NEW_TOAST_AGE) hideToastOf(service);
    },

    dismissModals() {
      for (const { service: owner, onBackKey } of getState().modals) if (owner === service) onBackKey();
    },
  };
  return overlay;
}

function startBusy(service: Service, text: string, options: BusyOptions & Pick<BusyState, 'stopWaiting'>) {
  if (getState().toast?.isError) hideToastOf(service);
  const id = nextId();
  const updateBusyState = (update: (busyState: BusyState) => readonly BusyState[]) =>
    setState(({ busyStates }) => ({
      busyStates: busyStates.flatMap(busyState => (busyState.id === id ? update(busyState) : busyState)),
    }));
  setState(({ busyStates }) => ({ busyStates: [...busyStates, { id, service, text, ...options }] }));
  return {
    hide: () => updateBusyState(() => []),
    setText: (newText: string) => updateBusyState(previous => [{ ...previous, text: newText }]),
  };
}

let toastTimer: ReturnType<typeof setTimeout> | undefined;

function showToast(service: Service, text: string, { duration, position, isError }: ToastOptions = {}) {
  const hasDialog = getState().modals.some(
    ({ service: owner, animation }) => owner === service && animation === 'fade',
  );
  // If a dialog is open, the toast's default position is the top, so that the toast doesn't cover the dialog.
  const defaultPosition = hasDialog ? 'top' : 'center';
  clearTimeout(toastTimer);
  setState({ toast: { service, text, position: position ?? defaultPosition, isError, shownAt: Date.now() } });
  toastTimer = setTimeout(hideToast, duration ?? Math.min(15000, Math.max(3000, text.length * 150)));
  // The screen reader of iOS ignores the toast's `accessibilityLiveRegion`.
  if (Platform.OS === 'ios') AccessibilityInfo.announceForAccessibilityWithOptions(text, { queue: true });
}

export const hideToast = () => {
  clearTimeout(toastTimer);
  setState({ toast: undefined });
};
const hideToastOf = (service: Service) => {
  if (getState().toast?.service === service) hideToast();
};

/** A toast newer than this many milliseconds stays visible when the user navigates to the next screen. */
const NEW_TOAST_AGE = 500;

/** Returns whether a service is showing a dialog, a sheet or a loading indicator. */
export const hasOverlay = (service: Service) => {
  const { modals, busyStates } = getState();
  return [...modals, ...busyStates].some(({ service: owner }) => owner === service);
};

/**
 * Removes a closed service's dialogs, sheets, loading indicators and toast. The promises of the removed dialogs and
 * sheets never settle.
 */
export const removeOverlays = (closedService: Service) =>
  setState(({ modals, busyStates, toast: currentToast }) => ({
    modals: modals.filter(({ service }) => service !== closedService),
    busyStates: busyStates.filter(({ service }) => service !== closedService),
    toast: currentToast?.service === closedService ? undefined : currentToast,
  }));
