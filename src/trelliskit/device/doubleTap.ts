/**
 * A tap's position and time. `time` is when the finger touched the screen, in milliseconds. On a slow phone, the app
 * may receive the touch event much later.
 */
interface Tap {
  x: number;
  y: number;
  time: number;
}

/**
 * The limits of a double tap. The second tap must come less than `MAX_DELAY` milliseconds after the first tap, and land
 * less than `MAX_DISTANCE` points from it.
 */
const MAX_DELAY = 500;
const MAX_DISTANCE = 24;

let lastTap: Tap = { x: 0, y: 0, time: Number.NEGATIVE_INFINITY };
let hasViewChanged = false;

/**
 * Records that the view has changed, for example because a dialog has closed. After such a change, a different control
 * may be under the user's finger.
 */
export const markViewChanged = () => {
  hasViewChanged = true;
};

/**
 * Returns true if a tap should be ignored: it is the second tap of a double tap, and the view has changed since the
 * first tap. Such a tap could press the wrong control, for example a button behind a dialog that has just closed.
 */
export function detectStrayTap(tap: Tap): boolean {
  const isStray =
    hasViewChanged &&
    tap.time - lastTap.time < MAX_DELAY &&
    Math.hypot(tap.x - lastTap.x, tap.y - lastTap.y) < MAX_DISTANCE;
  // Remember ignored taps too, so that a third quick tap is compared with the second tap and is also ignored.
  lastTap = tap;
  if (!isStray) hasViewChanged = false;
  return isStray;
}
