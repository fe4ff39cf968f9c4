import type { GestureResponderEvent, ViewInstance } from 'react-native';
import { isStrayTap } from './doubleTap';

/** Returns whether the root view should capture a touch before a button receives it: true for a stray tap. */
export const takesTouch = ({ nativeEvent: { pageX, pageY, timestamp } }: GestureResponderEvent) =>
  isStrayTap({ x: pageX, y: pageY, time: timestamp });

export const watchClicks = (_: ViewInstance) => () => {};
