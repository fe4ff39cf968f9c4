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
interface GalleryState {
  screen: Size;
  /** The size of the shown picture. */
  picture: Size;
  current: number;
  lastIndex: number;
  setCurrent(index: number): void;
}

const MAX_TAP_DISTANCE = 10;
const DOUBLE_TAP_DELAY = 300;

const animateTo = (value: Animated.Value, toValue: number) =>
  Animated.timing(value, { toValue, duration: 200, useNativeDriver: false }).start();

/** Creates the gallery's gesture handlers: swiping between pictures, and zooming and panning the current one. */
export function createGestures(getState: () => GalleryState) {
  const row = new Animated.Value(-getState().current * getState().screen.width);
  const values = { x: new Animated.Value(0), y: new Animated.Value(0), scale: new Animated.Value(1) };
  let zoom = UNZOOMED;
  let start = { zoom, points: [] as readonly Point[] };
  let swiped = 0;
  let lastTap = 0;

  const pointsOf = ({ nativeEvent }: GestureResponderEvent): readonly Point[] => {
    const { width, height } = getState().screen;
    return nativeEvent.touches.map(({ locationX, locationY }) => ({
      x: locationX - width / 2,
      y: locationY - height / 2,
    }));
  };
  const applyZoom = (
    newZoom: ZoomState,
    setValue = (value: Animated.Value, to: number) => value.setValue(to),
  ) => {
    zoom = clampZoom(newZoom, getState().picture, getState().screen);
    for (const part of ['x', 'y', 'scale'] as const) setValue(values[part], zoom[part]);
  };
  const startGesture = (points: readonly Point[]) => {
    start = { zoom, points };
    swiped = 0;
  };
  const finishSwipe = (speed: number) => {
    const { current, lastIndex, screen, setCurrent } = getState();
    const isFarEnough = Math.abs(swiped) > screen.width / 5 || Math.abs(speed) > 0.3;
    const newIndex = isFarEnough ? Math.max(0, Math.min(lastIndex, current - Math.sign(swiped))) : current;
    animateTo(row, -newIndex * screen.width);
    if (newIndex === current) return;
    applyZoom(UNZOOMED);
    setCurrent(newIndex);
  };
  const tap = ([point = UNZOOMED]: readonly Point[]) => {
    const isDoubleTap = Date.now() - lastTap < DOUBLE_TAP_DELAY;
    lastTap = isDoubleTap ? 0 : Date.now();
    if (isDoubleTap) applyZoom(zoomAfterDoubleTap(zoom, point), animateTo);
  };

  const { panHandlers } = PanResponder.create({
    onStartShouldSetPanResponder: () => true,
    onPanResponderGrant: event => startGesture(pointsOf(event)),
    onPanResponderMove: event => {
      const points = pointsOf(event);
      // Restart the gesture when a finger is added or lifted, because movement is measured from where the fingers
      // started.
      if (points.length !== start.points.length) startGesture(points);
      if (points.length > 1 || zoom.scale > 1)
        return applyZoom(zoomAfterPinch(start.zoom, start.points, points));
      swiped = (points[0]?.x ?? 0) - (start.points[0]?.x ?? 0);
      row.setValue(swiped - getState().current * getState().screen.width);
    },
    onPanResponderRelease: (_, { dx, dy, vx }) => {
      if (Math.hypot(dx, dy) < MAX_TAP_DISTANCE) tap(start.points);
      finishSwipe(swiped && vx);
    },
    onPanResponderTerminate: () => finishSwipe(0),
  });

  return {
    panHandlers,
    row: { transform: [{ translateX: row }] },
    picture: { transform: [{ translateX: values.x }, { translateY: values.y }, { scale: values.scale }] },
    /** Resets the position and zoom after the screen size has changed. */
    reset() {
      row.setValue(-getState().current * getState().screen.width);
      applyZoom(UNZOOMED);
    },
  };
}
