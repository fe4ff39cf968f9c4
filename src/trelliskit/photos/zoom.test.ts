import { clampZoom, UNZOOMED, type ZoomState, zoomAfterDoubleTap, zoomAfterPinch } from './zoom';

const screen = { width: 400, height: 800 };
const wide = { width: 4000, height: 3000 };

/** Where a point of the whole picture is seen. */
const seen = ({ scale, x, y }: ZoomState, point: { x: number; y: number }) => ({
  x: point.x * scale + x,
  y: point.y * scale + y,
});

test('what is under two fingers stays under them', () => {
  const fingers = [
    { x: -50, y: 20 },
    { x: 50, y: 20 },
  ];
  const apart = [
    { x: -80, y: -30 },
    { x: 120, y: -30 },
  ];
  const look = zoomAfterPinch(UNZOOMED, fingers, apart);
  expect(look.scale).toBe(2);
  expect(fingers.map(point => seen(look, point))).toEqual(apart);
  expect(zoomAfterPinch(look, [{ x: 0, y: 0 }], [{ x: 10, y: 5 }])).toEqual({
    ...look,
    x: look.x + 10,
    y: look.y + 5,
  });
});

test('a double tap enlarges what was tapped, the next shows the whole', () => {
  const at = { x: 60, y: -40 };
  const look = zoomAfterDoubleTap(UNZOOMED, at);
  expect(look.scale).toBeGreaterThan(1);
  expect(seen(look, at)).toEqual(at);
  expect(zoomAfterDoubleTap(look, at)).toEqual(UNZOOMED);
});

test.each<[string, ZoomState, ZoomState]>([
  ['not smaller than the screen', { scale: 0.4, x: 30, y: 30 }, UNZOOMED],
  ['not larger than is of use', { scale: 20, x: 0, y: 0 }, { scale: 5, x: 0, y: 0 }],
  // Twice as large it is 800 by 600: there is nothing more above and below.
  ['not past its edge', { scale: 2, x: 500, y: 90 }, { scale: 2, x: 200, y: 0 }],
])('a picture is %s', (_, look, held) => {
  expect(clampZoom(look, wide, screen)).toEqual(held);
});
