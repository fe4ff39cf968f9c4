import type { GestureResponderEvent, ViewInstance } from 'react-native';
import { isStrayTap } from './doubleTap';

/** A phone asks about each touch before a button gets it. */
export const takesTouch = ({ nativeEvent: { pageX, pageY, timestamp } }: GestureResponderEvent) =>
  isStrayTap({ x: pageX, y: pageY, time: timestamp });

export const watchClicks = (_: ViewInstance) => () => {};
