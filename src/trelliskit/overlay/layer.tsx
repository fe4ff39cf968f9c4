import { useEffect, useRef, useState } from 'react';
import {
  ActivityIndicator,
  Animated,
  Easing,
  Platform,
  StyleSheet,
  useWindowDimensions,
  View,
  type ViewInstance,
} from 'react-native';
import { focusDialog } from '../device/focus';
import { type Service, useService } from '../service';
import { LONG_WAIT, useHasElapsed } from '../service/hooks';
import { Pressable } from '../views/pressable';
import { Text } from '../views/text';
import {
  type BusyState,
  hideToast,
  type ModalState,
  removeOverlays,
  type ToastState,
  useOverlayStore,
} from '.';
import { useBackKey } from './backKey';

/** Renders one service's dialogs, sheets, loading indicator and toast above its screens. */
export function OverlayLayer({ service }: { service: Service }) {
  const { modals, busyStates, toast } = useOverlayStore();
  useEffect(() => () => removeOverlays(service), [service]);
  const belongsToService = (overlay: ModalState | BusyState) => overlay.service === service;
  // Sorted by opening order, so a dialog opened during pending work appears above the loading indicator.
  const visibleOverlays = [
    ...modals.filter(belongsToService),
    ...busyStates.filter(belongsToService).slice(-1),
  ].sort((a, b) => a.id - b.id);
  return (
    <>
      {visibleOverlays.map(overlay =>
        'element' in overlay ? (
          <ModalFrame key={overlay.id} {...overlay} />
        ) : (
          <BusyIndicator key="work" {...overlay} />
        ),
      )}
      {toast?.service === service && <Toast {...toast} />}
    </>
  );
}

function ModalFrame({ element, animation, dim, onBackKey, onPressOutside }: ModalState) {
  const [progress] = useState(() => new Animated.Value(0));
  const frame = useRef<ViewInstance>(null);
  useBackKey(onBackKey);
  useEffect(() => (frame.current ? focusDialog(frame.current) : undefined), []);
  useEffect(() => {
    const useNativeDriver = Platform.OS !== 'web';
    const easing = Easing.out(Easing.cubic);
    Animated.timing(progress, { toValue: 1, duration: 250, easing, useNativeDriver }).start();
  }, [progress]);
  const { height } = useWindowDimensions();
  const startOffset = { fade: 0, bottom: height, top: -height }[animation];
  const translateY = progress.interpolate({ inputRange: [0, 1], outputRange: [startOffset, 0] });
  return (
    <View ref={frame} style={StyleSheet.absoluteFill} accessibilityViewIsModal tabIndex={-1}>
      <Animated.View style={[styles.fill, { backgroundColor: `rgba(0, 0, 0, ${dim})`, opacity: progress }]}>
        <Pressable style={styles.fill} onPress={onPressOutside} accessible={false} focusable={false} />
      </Animated.View>
      <Animated.View
        pointerEvents="box-none"
        style={[styles.fill, styles[animation], { transform: [{ translateY }] }]}
      >
        {element}
      </Animated.View>
    </View>
  );
}

const ignoreBackKey = () => true;

/** The time in milliseconds after which a loading indicator becomes visible. Most requests are faster. */
const INDICATOR_DELAY = 300;

/** The start and end of each service's last wait, in milliseconds. Waits in quick succession count as one. */
const lastWaits = new WeakMap<Service, { start: number; end: number }>();

/**
 * Returns whether the loading indicator is visible yet. If indicators follow each other within `INDICATOR_DELAY`, the
 * delay counts from the start of the first one. Otherwise the indicator would blink between two requests, or stay
 * hidden during a series of short requests.
 */
function useIndicatorVisible() {
  const { service } = useService();
  const [{ start, remainingDelay }] = useState(() => {
    const now = Date.now();
    const previousWait = lastWaits.get(service);
    // If the phone's clock has been set back, the last wait may have started or ended in the future.
    const start =
      previousWait && Math.abs(now - previousWait.end) < INDICATOR_DELAY
        ? Math.min(previousWait.start, now)
        : now;
    return { start, remainingDelay: Math.max(0, start + INDICATOR_DELAY - now) };
  });
  useEffect(() => () => void lastWaits.set(service, { start, end: Date.now() }), [service, start]);
  const isDelayOver = useHasElapsed(remainingDelay);
  return isDelayOver || remainingDelay === 0;
}

/** Blocks touches and the back key immediately, and shows a loading indicator after a short wait. */
export function BusyIndicator({
  text,
  background,
  onBackKey = ignoreBackKey,
  stopWaiting,
}: Partial<BusyState>) {
  const isVisible = useIndicatorVisible();
  const isSlow = useHasElapsed(LONG_WAIT);
  useBackKey(onBackKey);
  // On a phone, React Native would omit a view that draws nothing. `collapsable={false}` keeps it, to block touches.
  if (!isVisible) return <View style={styles.fill} collapsable={false} />;
  return (
    <View style={[styles.fill, styles.fade, { backgroundColor: background }]} collapsable={false}>
      <View style={styles.busyBox}>
        <ActivityIndicator size="large" color="#FFFFFF" accessibilityLabel={text || '请稍候'} />
        {!!text && (
          <Text style={styles.busyText} accessibilityLiveRegion="polite">
            {text}
          </Text>
        )}
        {isSlow && (
          <Text style={styles.busyText} accessibilityLiveRegion="polite">
            网络较慢，请稍候
          </Text>
        )}
        {isSlow && stopWaiting && (
          <Pressable style={styles.stopButton} onPress={stopWaiting} accessibilityRole="button">
            <Text style={styles.busyText}>不再等待</Text>
          </Pressable>
        )}
      </View>
    </View>
  );
}

function Toast({ text, position }: ToastState) {
  const positionStyle = { center: styles.fade, bottom: styles.toastBottom, top: styles.toastTop }[position];
  return (
    <View style={[styles.fill, positionStyle]} pointerEvents="box-none">
      <Pressable onPress={hideToast} style={styles.toast}>
        <Text
          style={styles.toastText}
          numberOfLines={12}
          accessibilityRole="alert"
          accessibilityLiveRegion="assertive"
        >
          {text}
        </Text>
      </Pressable>
    </View>
  );
}

const styles = StyleSheet.create({
  fill: { ...StyleSheet.absoluteFill },
  fade: { alignItems: 'center', justifyContent: 'center' },
  bottom: { justifyContent: 'flex-end' },
  top: { justifyContent: 'flex-start' },
  busyBox: {
    minWidth: 100,
    minHeight: 100,
    maxWidth: 240,
    padding: 16,
    gap: 10,
    borderRadius: 12,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: 'rgba(0,0,0,0.7)',
  },
  busyText: { color: '#FFFFFF', textAlign: 'center' },
  stopButton: {
    minHeight: 44,
    paddingHorizontal: 16,
    justifyContent: 'center',
    borderRadius: 22,
    borderWidth: 1,
    borderColor: '#FFFFFF',
  },
  toastTop: { alignItems: 'center', justifyContent: 'flex-start', paddingTop: 96 },
  toastBottom: { alignItems: 'center', justifyContent: 'flex-end', paddingBottom: 96 },
  toast: {
    maxWidth: '80%',
    paddingHorizontal: 16,
    paddingVertical: 12,
    borderRadius: 8,
    backgroundColor: '#2B2F36',
  },
  toastText: { color: '#FFFFFF', lineHeight: 22, textAlign: 'center' },
});
