import { clampZoom, UNZOOMED, type ZoomState, zoomAfterDoubleTap, zoomAfterPinch } from './zoom';

const screenSize = { width: 400, height: 800 };
const pictureSize = { width: 4000, height: 3000 };

/** Returns where a point of the unzoomed picture appears on screen at the given zoom. */
const positionOnScreen = ({ scale, x, y }: ZoomState, point: { x: number; y: number }) => ({
  x: point.x * scale + x,
  y: point.y * scale + y,
});

test('keeps the touched points under the fingers while pinching and panning', () => {
  const fingers = [
    { x: -50, y: 20 },
    { x: 50, y: 20 },
  ];
  const spreadFingers = [
    { x: -80, y: -30 },
    { x: 120, y: -30 },
  ];
  const zoom = zoomAfterPinch(UNZOOMED, fingers, spreadFingers);
  expect(zoom.scale).toBe(2);
  expect(fingers.map(point => positionOnScreen(zoom, point))).toEqual(spreadFingers);
  expect(zoomAfterPinch(zoom, [{ x: 0, y: 0 }], [{ x: 10, y: 5 }])).toEqual({
    ...zoom,
    x: zoom.x + 10,
    y: zoom.y + 5,
  });
});

test('a double tap zooms in on the tapped point, and the next double tap zooms out', () => {
  const tappedPoint = { x: 60, y: -40 };
  const zoom = zoomAfterDoubleTap(UNZOOMED, tappedPoint);
  expect(zoom.scale).toBeGreaterThan(1);
  expect(positionOnScreen(zoom, tappedPoint)).toEqual(tappedPoint);
  expect(zoomAfterDoubleTap(zoom, tappedPoint)).toEqual(UNZOOMED);
});

test.each<[string, ZoomState, ZoomState]>([
  ['from shrinking below its fitted size', { scale: 0.4, x: 30, y: 30 }, UNZOOMED],
  ['within the maximum scale', { scale: 20, x: 0, y: 0 }, { scale: 5, x: 0, y: 0 }],
  // At scale 2, the picture is 600 high and the screen is 800 high, so the picture can't move vertically.
  ['from panning past its edges', { scale: 2, x: 500, y: 90 }, { scale: 2, x: 200, y: 0 }],
])('`clampZoom` keeps a picture %s', (_, zoom, expected) => {
  expect(clampZoom(zoom, pictureSize, screenSize)).toEqual(expected);
});
