import type { ViewInstance } from 'react-native';

/** Moves the keyboard into a dialog; the function that comes back returns it to where it was. */
export function takeFocus(dialog: ViewInstance) {
  const before = globalThis.document?.activeElement as HTMLElement | null | undefined;
  const element = dialog as unknown as HTMLElement;
  if (element.style) element.style.outline = 'none'; // it isn't a control
  element.focus?.({ preventScroll: true });
  return () => before?.focus?.({ preventScroll: true });
}

/** What a page that scrolls needs to be reached by the keyboard when nothing in it can be pressed. */
export const scrollsByKeys = { tabIndex: 0 } as const;
