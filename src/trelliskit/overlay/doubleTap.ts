/** The second of two quick taps comes within this time, and about here. */
const TIME = 500;
const REACH = 24;

let last = { x: 0, y: 0, at: 0 };
let changed = 0;

/** A dialog or a screen has come or gone: what lies under the finger now is something else. */
export const sightChanged = () => {
  changed = Date.now();
};

/**
 * Whether a tap is only the second of two on something that has gone since. It is for nobody: behind a closed dialog
 * it would press what lies there. Two steps that are meant take longer.
 */
export function isStray(x: number, y: number): boolean {
  const at = Date.now();
  const stray = changed >= last.at && at - last.at < TIME && Math.hypot(x - last.x, y - last.y) < REACH;
  if (!stray) last = { x, y, at };
  return stray;
}
