import type { ViewInstance } from 'react-native';

/** Does nothing on a phone, where screen readers find a dialog automatically. */
export const takeFocus = (_: ViewInstance) => () => {};

/** Props that let the keyboard scroll a scroll view. Only the web version needs such props, so this object is empty. */
export const scrollsByKeys = {};
