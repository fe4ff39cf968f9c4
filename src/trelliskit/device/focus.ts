import type { ViewInstance } from 'react-native';

/** Screen readers find a dialog by themselves on a phone. */
export const takeFocus = (_: ViewInstance) => () => {};

/** A phone scrolls by keys as it is. */
export const scrollsByKeys = {};
