import type { ViewInstance } from 'react-native';

/** Does nothing on a phone, where screen readers find a dialog automatically. */
export const takeFocus = (_: ViewInstance) => () => {};

/** Empty on a phone, where a scroll view needs no extra props for keyboard scrolling. */
export const scrollsByKeys = {};
