import type { ViewInstance } from 'react-native';

/**
 * Does nothing on a phone, where the screen reader finds a dialog automatically. The web version moves the focus into
 * the dialog.
 */
export const takeFocus = (_: ViewInstance) => () => {};

/**
 * In the web version, these props let the user scroll a `ScrollView` with the keyboard. This native version needs no
 * such props.
 */
export const scrollsByKeys = {};
