import type { GestureResponderEvent, ViewInstance } from 'react-native';
import { isStrayTap } from './doubleTap';

/**
 * Returns true for the accidental second tap of a double tap (see `isStrayTap`). The root view then captures the touch,
 * so that no button receives it.
 */
export const takesTouch = ({ nativeEvent: { pageX, pageY, timestamp } }: GestureResponderEvent) =>
  isStrayTap({ x: pageX, y: pageY, time: timestamp });

export const watchClicks = (_: ViewInstance) => () => {};
