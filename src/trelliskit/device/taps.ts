import type { GestureResponderEvent, ViewInstance } from 'react-native';
import { isStrayTap } from './doubleTap';

/** Returns true for a stray tap (see `isStrayTap`), so that the root view captures the touch before a button can. */
export const takesTouch = ({ nativeEvent: { pageX, pageY, timestamp } }: GestureResponderEvent) =>
  isStrayTap({ x: pageX, y: pageY, time: timestamp });

export const watchClicks = (_: ViewInstance) => () => {};
