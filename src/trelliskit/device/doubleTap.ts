/**
 * A tap's position and time (ms). `time` records when the finger touched the screen, because a slow phone may deliver
 * the event much later.
 */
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

/**
 * Records that the view has changed, for example because a dialog has closed. After such a change, a different control
 * may be under the user's finger.
 */
export const markViewChanged = () => {
  changed = true;
};

/**
 * Returns whether a tap should be ignored. The second tap of a double tap is ignored if the view changed after the
 * first tap. Otherwise the second tap could press a different control, such as a button behind a dialog that has just
 * closed.
 */
export function isStrayTap(tap: Tap): boolean {
  const stray = changed && tap.time - last.time < TIME && Math.hypot(tap.x - last.x, tap.y - last.y) < REACH;
  last = tap; // so that a third quick tap also counts as stray
  if (!stray) changed = false;
  return stray;
}
