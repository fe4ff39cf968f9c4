import type { ViewInstance } from 'react-native';

/** Moves keyboard focus into a dialog. Returns a function that restores the previous focus. */
export function focusDialog(dialog: ViewInstance) {
  const previousFocus = globalThis.document?.activeElement as HTMLElement | null | undefined;
  const element = dialog as unknown as HTMLElement;
  if (element.style) element.style.outline = 'none'; // no focus ring: the dialog isn't a control
  element.focus?.({ preventScroll: true });
  return () => previousFocus?.focus?.({ preventScroll: true });
}

/** Props that make a scroll view reachable by keyboard even when it contains no focusable control. */
export const keyboardScrollProps = { tabIndex: 0 } as const;
