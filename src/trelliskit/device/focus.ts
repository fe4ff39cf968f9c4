import type { ViewInstance } from 'react-native';

/**
 * The web version of this function moves the focus into a dialog. This native version does nothing, because a phone's
 * screen reader finds the dialog automatically.
 */
export const takeFocus = (_: ViewInstance) => () => {};

/** Props that let the keyboard scroll a scroll view. Only the web version needs such props, so this object is empty. */
export const scrollsByKeys = {};
