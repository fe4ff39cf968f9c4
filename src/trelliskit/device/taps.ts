import type { GestureResponderEvent, ViewInstance } from 'react-native';
import { isStray } from '../overlay/doubleTap';

/** A phone asks about each touch before a button gets it. */
export const takesTouch = ({ nativeEvent: { pageX, pageY } }: GestureResponderEvent) => isStray(pageX, pageY);

export const watchClicks = (_: ViewInstance) => () => {};
