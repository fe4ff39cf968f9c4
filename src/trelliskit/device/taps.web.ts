import type { ViewInstance } from 'react-native';
import { isStrayTap } from './doubleTap';

export const takesTouch = () => false;

/**
 * Blocks the accidental second click of a double click (see `isStrayTap`). Capturing the touch in a parent view is not
 * enough, because the browser still sends a click event to the button. This function therefore stops the click event.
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
