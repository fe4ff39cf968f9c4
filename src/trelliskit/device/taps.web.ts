import type { ViewInstance } from 'react-native';
import { isStrayTap } from './doubleTap';

export const takesTouch = () => false;

/**
 * Blocks the accidental second click of a double click. The click event itself must be stopped, because the browser
 * sends it to the button even if a parent view captures the touch.
 */
export function watchClicks(root: ViewInstance) {
  const element = root as unknown as HTMLElement;
  const watch = (click: MouseEvent) => {
    const byKeyboard = click.detail === 0;
    const tap = { x: click.pageX, y: click.pageY, time: click.timeStamp };
    if (!byKeyboard && isStrayTap(tap)) click.stopPropagation();
  };
  element.addEventListener?.('click', watch, true);
  return () => element.removeEventListener?.('click', watch, true);
}
