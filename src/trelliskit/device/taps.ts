import type { GestureResponderEvent, ViewInstance } from 'react-native';
import { isStrayTap } from './doubleTap';

/**
 * Returns whether the root view should capture a touch, so that no button receives it. True for the second tap of a
 * double tap, if the view has changed since the first tap (see `isStrayTap`).
 */
export const takesTouch = ({ nativeEvent: { pageX, pageY, timestamp } }: GestureResponderEvent) =>
  isStrayTap({ x: pageX, y: pageY, time: timestamp });

export const watchClicks = (_: ViewInstance) => () => {};
