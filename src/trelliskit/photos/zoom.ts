// Calculations for zooming and panning a picture. Points and offsets are relative to the centre of the screen.

export interface Point {
  x: number;
  y: number;
}
export interface Size {
  width: number;
  height: number;
}
/** A picture's zoom scale and pan offset. */
export interface ZoomState extends Point {
  scale: number;
}

export const UNZOOMED: ZoomState = { scale: 1, x: 0, y: 0 };
const LARGEST = 5;
const DOUBLE_TAP = 2.5;

const within = (value: number, limit: number) => Math.max(-limit, Math.min(limit, value));

/**
 * Keeps the scale between 1 and `LARGEST`, and limits the offset so that the picture can't be panned past its edges.
 */
export function clampZoom({ scale, x, y }: ZoomState, picture: Size, screen: Size): ZoomState {
  const size = Math.max(1, Math.min(LARGEST, scale));
  const fit = Math.min(screen.width / picture.width, screen.height / picture.height);
  const room = (whole: number, side: number) => Math.max(0, (whole * fit * size - side) / 2);
  return {
    scale: size,
    x: within(x, room(picture.width, screen.width)),
    y: within(y, room(picture.height, screen.height)),
  };
}

/** Returns the zoom state after a pinch or pan, keeping the touched points of the picture under the fingers. */
export function zoomAfterPinch(look: ZoomState, from: readonly Point[], to: readonly Point[]): ZoomState {
  const grown = from.length > 1 && to.length > 1 ? spread(to) / (spread(from) || 1) : 1;
  const [start, end] = [middle(from), middle(to)];
  return {
    scale: look.scale * grown,
    x: end.x - (start.x - look.x) * grown,
    y: end.y - (start.y - look.y) * grown,
  };
}

/** Zooms in on the tapped point, or resets the zoom if the picture is already zoomed. */
export const zoomAfterDoubleTap = (look: ZoomState, at: Point): ZoomState =>
  look.scale > 1 ? UNZOOMED : { scale: DOUBLE_TAP, x: at.x * (1 - DOUBLE_TAP), y: at.y * (1 - DOUBLE_TAP) };

const middle = ([a = UNZOOMED, b = a]: readonly Point[]): Point => ({
  x: (a.x + b.x) / 2,
  y: (a.y + b.y) / 2,
});
const spread = ([a = UNZOOMED, b = a]: readonly Point[]) => Math.hypot(a.x - b.x, a.y - b.y);
