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
const MAX_SCALE = 5;
const DOUBLE_TAP_SCALE = 2.5;

const clamp = (value: number, limit: number) => Math.max(-limit, Math.min(limit, value));

/**
 * Keeps the scale between 1 and `MAX_SCALE`, and limits the offset so that the picture can't be panned past its edges.
 */
export function clampZoom({ scale, x, y }: ZoomState, pictureSize: Size, screenSize: Size): ZoomState {
  const newScale = Math.max(1, Math.min(MAX_SCALE, scale));
  const fitScale = Math.min(screenSize.width / pictureSize.width, screenSize.height / pictureSize.height);
  const maxOffsetOf = (pictureSide: number, screenSide: number) =>
    Math.max(0, (pictureSide * fitScale * newScale - screenSide) / 2);
  return {
    scale: newScale,
    x: clamp(x, maxOffsetOf(pictureSize.width, screenSize.width)),
    y: clamp(y, maxOffsetOf(pictureSize.height, screenSize.height)),
  };
}

/** Returns the zoom state after a pinch or pan, keeping the touched points of the picture under the fingers. */
export function zoomAfterPinch(
  zoom: ZoomState,
  startPoints: readonly Point[],
  endPoints: readonly Point[],
): ZoomState {
  const scaleFactor =
    startPoints.length > 1 && endPoints.length > 1
      ? distanceBetween(endPoints) / (distanceBetween(startPoints) || 1)
      : 1;
  const [startCenter, endCenter] = [centerOf(startPoints), centerOf(endPoints)];
  return {
    scale: zoom.scale * scaleFactor,
    x: endCenter.x - (startCenter.x - zoom.x) * scaleFactor,
    y: endCenter.y - (startCenter.y - zoom.y) * scaleFactor,
  };
}

/** Zooms in on the tapped point, or resets the zoom if the picture is already zoomed. */
export const zoomAfterDoubleTap = (zoom: ZoomState, point: Point): ZoomState =>
  zoom.scale > 1
    ? UNZOOMED
    : { scale: DOUBLE_TAP_SCALE, x: point.x * (1 - DOUBLE_TAP_SCALE), y: point.y * (1 - DOUBLE_TAP_SCALE) };

const centerOf = ([a = UNZOOMED, b = a]: readonly Point[]): Point => ({
  x: (a.x + b.x) / 2,
  y: (a.y + b.y) / 2,
});
const distanceBetween = ([a = UNZOOMED, b = a]: readonly Point[]) => Math.hypot(a.x - b.x, a.y - b.y);
