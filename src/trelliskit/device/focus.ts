import type { ViewInstance } from 'react-native';

/**
 * In the web version, moves the focus into a dialog. This native version does nothing, because a phone's screen reader
 * finds the dialog automatically.
 */
export const focusDialog = (_: ViewInstance) => () => {};

/**
 * In the web version, these props let the user scroll a `ScrollView` with the keyboard. This native version needs no
 * such props.
 */
export const keyboardScrollProps = {};
