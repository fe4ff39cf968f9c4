import type { ViewInstance } from 'react-native';
import { detectStrayTap } from './doubleTap';

export const shouldCaptureTouch = () => false;

/**
 * Blocks the accidental second click of a double click. The click event itself must be stopped, because the browser
 * sends it to the button even if a parent view captures the touch.
 */
export function blockStrayClicks(root: ViewInstance) {
  const element = root as unknown as HTMLElement;
  const onClick = (click: MouseEvent) => {
    const isKeyboardClick = click.detail === 0;
    const tap = { x: click.pageX, y: click.pageY, time: click.timeStamp };
    if (!isKeyboardClick && detectStrayTap(tap)) click.stopPropagation();
  };
  element.addEventListener?.('click', onClick, true);
  return () => element.removeEventListener?.('click', onClick, true);
}
