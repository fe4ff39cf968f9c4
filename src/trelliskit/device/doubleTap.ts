/** The position of a touch and its time in milliseconds. A slow phone may deliver the event much later. */
interface Tap {
  x: number;
  y: number;
  time: number;
}

/** The maximum delay (ms) and distance between the two taps of a double tap. */
const TIME = 500;
const REACH = 24;

let last: Tap = { x: 0, y: 0, time: Number.NEGATIVE_INFINITY };
let changed = false;

/** Records that a dialog or screen has opened or closed, so a different control may now be under the finger. */
export const markViewChanged = () => {
  changed = true;
};

/**
 * Returns whether a tap is the second half of a double tap whose target has since disappeared. Such a tap must be
 * ignored, or it would press the control behind a closed dialog. Two deliberate taps are further apart in time.
 */
export function isStrayTap(tap: Tap): boolean {
  const stray = changed && tap.time - last.time < TIME && Math.hypot(tap.x - last.x, tap.y - last.y) < REACH;
  last = tap; // so that a third quick tap also counts as stray
  if (!stray) changed = false;
  return stray;
}
