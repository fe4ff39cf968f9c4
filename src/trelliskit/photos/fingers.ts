import { Animated, type GestureResponderEvent, PanResponder } from 'react-native';
import {
  clampZoom,
  type Point,
  type Size,
  UNZOOMED,
  type ZoomState,
  zoomAfterDoubleTap,
  zoomAfterPinch,
} from './zoom';

/** The gallery's current state, as read by the gesture handlers. */
interface Pictures {
  screen: Size;
  /** The size of the shown picture. */
  picture: Size;
  shown: number;
  last: number;
  turnTo(index: number): void;
}

const A_TAP_MOVES = 10;
const DOUBLE_TAP_TAKES = 300;

const glide = (value: Animated.Value, toValue: number) =>
  Animated.timing(value, { toValue, duration: 200, useNativeDriver: false }).start();

/** Creates the gallery's gesture handlers: swiping between pictures, and zooming and panning the current one. */
export function followFingers(now: () => Pictures) {
  const row = new Animated.Value(-now().shown * now().screen.width);
  const values = { x: new Animated.Value(0), y: new Animated.Value(0), scale: new Animated.Value(1) };
  let look = UNZOOMED;
  let start = { look, points: [] as readonly Point[] };
  let swiped = 0;
  let lastTap = 0;

  const pointsOf = ({ nativeEvent }: GestureResponderEvent): readonly Point[] => {
    const { width, height } = now().screen;
    return nativeEvent.touches.map(({ locationX, locationY }) => ({
      x: locationX - width / 2,
      y: locationY - height / 2,
    }));
  };
  const show = (next: ZoomState, move = (value: Animated.Value, to: number) => value.setValue(to)) => {
    look = clampZoom(next, now().picture, now().screen);
    for (const part of ['x', 'y', 'scale'] as const) move(values[part], look[part]);
  };
  const begin = (points: readonly Point[]) => {
    start = { look, points };
    swiped = 0;
  };
  const turn = (speed: number) => {
    const { shown, last, screen, turnTo } = now();
    const far = Math.abs(swiped) > screen.width / 5 || Math.abs(speed) > 0.3;
    const next = far ? Math.max(0, Math.min(last, shown - Math.sign(swiped))) : shown;
    glide(row, -next * screen.width);
    if (next === shown) return;
    show(UNZOOMED);
    turnTo(next);
  };
  const tap = ([at = UNZOOMED]: readonly Point[]) => {
    const double = Date.now() - lastTap < DOUBLE_TAP_TAKES;
    lastTap = double ? 0 : Date.now();
    if (double) show(zoomAfterDoubleTap(look, at), glide);
  };

  const { panHandlers } = PanResponder.create({
    onStartShouldSetPanResponder: () => true,
    onPanResponderGrant: event => begin(pointsOf(event)),
    onPanResponderMove: event => {
      const points = pointsOf(event);
      // Restart the gesture when a finger is added or lifted, because movement is measured from where the fingers
      // started.
      if (points.length !== start.points.length) begin(points);
      if (points.length > 1 || look.scale > 1) return show(zoomAfterPinch(start.look, start.points, points));
      swiped = (points[0]?.x ?? 0) - (start.points[0]?.x ?? 0);
      row.setValue(swiped - now().shown * now().screen.width);
    },
    onPanResponderRelease: (_, { dx, dy, vx }) => {
      if (Math.hypot(dx, dy) < A_TAP_MOVES) tap(start.points);
      turn(swiped && vx);
    },
    onPanResponderTerminate: () => turn(0),
  });

  return {
    panHandlers,
    row: { transform: [{ translateX: row }] },
    picture: { transform: [{ translateX: values.x }, { translateY: values.y }, { scale: values.scale }] },
    /** Resets the position and zoom after the screen size has changed. */
    fit() {
      row.setValue(-now().shown * now().screen.width);
      show(UNZOOMED);
    },
  };
}
