import type { GestureResponderEvent, ViewInstance } from 'react-native';
import { detectStrayTap } from './doubleTap';

/**
 * Returns whether the root view should capture a touch, so that no button receives it. This blocks the second tap of a
 * double tap when the screen's content has changed between the taps (see `detectStrayTap`).
 */
export const shouldCaptureTouch = ({ nativeEvent: { pageX, pageY, timestamp } }: GestureResponderEvent) =>
  detectStrayTap({ x: pageX, y: pageY, time: timestamp });

export const blockStrayClicks = (_: ViewInstance) => () => {};
