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
  screenSize: Size;
  pictureSize: Size;
  currentIndex: number;
  maxIndex: number;
  setCurrentIndex(index: number): void;
}

const MAX_TAP_DISTANCE = 10;
const DOUBLE_TAP_DELAY = 300;

const animateTo = (value: Animated.Value, toValue: number) =>
  Animated.timing(value, { toValue, duration: 200, useNativeDriver: false }).start();

/** Creates the gallery's gesture handlers: swiping between pictures, and zooming and panning the current one. */
export function createGestures(getState: () => GalleryState) {
  const rowPosition = new Animated.Value(-getState().currentIndex * getState().screenSize.width);
  const animatedZoom = { x: new Animated.Value(0), y: new Animated.Value(0), scale: new Animated.Value(1) };
  let zoom = UNZOOMED;
  let gestureStart = { zoom, points: [] as readonly Point[] };
  let swipeDistance = 0;
  let lastTapTime = 0;

  const pointsOf = ({ nativeEvent }: GestureResponderEvent): readonly Point[] => {
    const { width, height } = getState().screenSize;
    return nativeEvent.touches.map(({ locationX, locationY }) => ({
      x: locationX - width / 2,
      y: locationY - height / 2,
    }));
  };
  const applyZoom = (
    newZoom: ZoomState,
    setValue = (value: Animated.Value, toValue: number) => value.setValue(toValue),
  ) => {
    zoom = clampZoom(newZoom, getState().pictureSize, getState().screenSize);
    for (const property of ['x', 'y', 'scale'] as const) setValue(animatedZoom[property], zoom[property]);
  };
  const startGesture = (points: readonly Point[]) => {
    gestureStart = { zoom, points };
    swipeDistance = 0;
  };
  const finishSwipe = (speed: number) => {
    const { currentIndex, maxIndex, screenSize, setCurrentIndex } = getState();
    const isSwipe = Math.abs(swipeDistance) > screenSize.width / 5 || Math.abs(speed) > 0.3;
    const newIndex = isSwipe
      ? Math.max(0, Math.min(maxIndex, currentIndex - Math.sign(swipeDistance)))
      : currentIndex;
    animateTo(rowPosition, -newIndex * screenSize.width);
    if (newIndex === currentIndex) return;
    applyZoom(UNZOOMED);
    setCurrentIndex(newIndex);
  };
  const handleTap = ([point = UNZOOMED]: readonly Point[]) => {
    const isDoubleTap = Date.now() - lastTapTime < DOUBLE_TAP_DELAY;
    lastTapTime = isDoubleTap ? 0 : Date.now();
    if (isDoubleTap) applyZoom(zoomAfterDoubleTap(zoom, point), animateTo);
  };

  const { panHandlers } = PanResponder.create({
    onStartShouldSetPanResponder: () => true,
    onPanResponderGrant: event => startGesture(pointsOf(event)),
    onPanResponderMove: event => {
      const points = pointsOf(event);
      // Restart the gesture when a finger is added or lifted, because movement is measured from where the fingers
      // started.
      if (points.length !== gestureStart.points.length) startGesture(points);
      if (points.length > 1 || zoom.scale > 1)
        return applyZoom(zoomAfterPinch(gestureStart.zoom, gestureStart.points, points));
      swipeDistance = (points[0]?.x ?? 0) - (gestureStart.points[0]?.x ?? 0);
      rowPosition.setValue(swipeDistance - getState().currentIndex * getState().screenSize.width);
    },
    onPanResponderRelease: (_, { dx, dy, vx }) => {
      if (Math.hypot(dx, dy) < MAX_TAP_DISTANCE) handleTap(gestureStart.points);
      finishSwipe(swipeDistance && vx);
    },
    onPanResponderTerminate: () => finishSwipe(0),
  });

  return {
    panHandlers,
    rowStyle: { transform: [{ translateX: rowPosition }] },
    pictureStyle: {
      transform: [
        { translateX: animatedZoom.x },
        { translateY: animatedZoom.y },
        { scale: animatedZoom.scale },
      ],
    },
    /** Resets the position and zoom after the screen size has changed. */
    reset() {
      rowPosition.setValue(-getState().currentIndex * getState().screenSize.width);
      applyZoom(UNZOOMED);
    },
  };
}
