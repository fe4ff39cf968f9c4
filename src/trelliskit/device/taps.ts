import type { GestureResponderEvent, ViewInstance } from 'react-native';
import { isStray } from './doubleTap';

/** A phone asks about each touch before a button gets it. */
export const takesTouch = ({ nativeEvent: { pageX, pageY, timestamp } }: GestureResponderEvent) =>
  isStray({ x: pageX, y: pageY, time: timestamp });

export const watchClicks = (_: ViewInstance) => () => {};
