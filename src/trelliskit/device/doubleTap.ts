/** Where and when a finger came down, in milliseconds. A slow phone may hear of it much later. */
interface Tap {
  x: number;
  y: number;
  time: number;
}

/** The second of two quick taps comes within this time, and about here. */
const TIME = 500;
const REACH = 24;

let last: Tap = { x: 0, y: 0, time: Number.NEGATIVE_INFINITY };
let changed = false;

/** A dialog or a screen has come or gone: what lies under the finger now is something else. */
export const markViewChanged = () => {
  changed = true;
};

/**
 * Whether a tap is only the second of two on something that has gone since. It is for nobody: behind a closed dialog
 * it would press what lies there. Two steps that are meant take longer.
 */
export function isStrayTap(tap: Tap): boolean {
  const stray = changed && tap.time - last.time < TIME && Math.hypot(tap.x - last.x, tap.y - last.y) < REACH;
  last = tap; // of three quick taps the third is stray, too
  if (!stray) changed = false;
  return stray;
}
