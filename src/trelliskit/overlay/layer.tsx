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
import { takeFocus } from '../device/focus';
import { type Service, useService } from '../service';
import { LONG_WAIT, useWaited } from '../service/hooks';
import { Pressable } from '../views/pressable';
import { Text } from '../views/text';
import { dropLayer, hideToast, type Message, type Sheet, useLayer, type Work } from '.';
import { useBackKey } from './backKey';

/** Renders one service's dialogs, sheets, loading indicator and toast above its screens. */
export function OverlayLayer({ of }: { of: Service }) {
  const { sheets, works, toast } = useLayer();
  useEffect(() => () => dropLayer(of), [of]);
  const isMine = (one: Sheet | Work) => one.of === of;
  // Sorted by opening order, so a dialog opened during pending work appears above the loading indicator.
  const shown = [...sheets.filter(isMine), ...works.filter(isMine).slice(-1)].sort((a, b) => a.id - b.id);
  return (
    <>
      {shown.map(one =>
        'element' in one ? <SheetFrame key={one.id} {...one} /> : <BusyBox key="work" {...one} />,
      )}
      {toast?.of === of && <Toast {...toast} />}
    </>
  );
}

function SheetFrame({ element, from, dim, back, outside }: Sheet) {
  const [shown] = useState(() => new Animated.Value(0));
  const frame = useRef<ViewInstance>(null);
  useBackKey(back);
  useEffect(() => (frame.current ? takeFocus(frame.current) : undefined), []);
  useEffect(() => {
    const useNativeDriver = Platform.OS !== 'web';
    const easing = Easing.out(Easing.cubic);
    Animated.timing(shown, { toValue: 1, duration: 250, easing, useNativeDriver }).start();
  }, [shown]);
  const { height } = useWindowDimensions();
  const start = { fade: 0, bottom: height, top: -height }[from];
  const shift = shown.interpolate({ inputRange: [0, 1], outputRange: [start, 0] });
  return (
    <View ref={frame} style={StyleSheet.absoluteFill} accessibilityViewIsModal tabIndex={-1}>
      <Animated.View style={[styles.fill, { backgroundColor: `rgba(0, 0, 0, ${dim})`, opacity: shown }]}>
        <Pressable style={styles.fill} onPress={outside} accessible={false} focusable={false} />
      </Animated.View>
      <Animated.View
        pointerEvents="box-none"
        style={[styles.fill, styles[from], { transform: [{ translateY: shift }] }]}
      >
        {element}
      </Animated.View>
    </View>
  );
}

const noBackKey = () => true;

/** The time in milliseconds after which a loading indicator becomes visible. Most requests are faster. */
const SHORT_WAIT = 300;

/** The start and end times in milliseconds of each service's last wait: one loading indicator, or several in a row. */
const lastWait = new WeakMap<Service, { start: number; end: number }>();

/**
 * Returns whether the loading indicator is visible yet. An indicator that follows another at once continues that one's
 * wait. Otherwise it would blink between two requests, or stay hidden during a series of short requests.
 */
function useVisible() {
  const { service } = useService();
  const [{ start, rest }] = useState(() => {
    const now = Date.now();
    const last = lastWait.get(service);
    // If the phone's clock has been set back, the last wait may have started or ended in the future.
    const start = last && Math.abs(now - last.end) < SHORT_WAIT ? Math.min(last.start, now) : now;
    return { start, rest: Math.max(0, start + SHORT_WAIT - now) };
  });
  useEffect(() => () => void lastWait.set(service, { start, end: Date.now() }), [service, start]);
  const waited = useWaited(rest);
  return waited || rest === 0;
}

/** Blocks touches and the back key at once, and shows a loading indicator after a short wait. */
export function BusyBox({ text, background, back = noBackKey, leave }: Partial<Work>) {
  const visible = useVisible();
  const long = useWaited(LONG_WAIT);
  useBackKey(back);
  // On a phone, React Native would omit a view that draws nothing. `collapsable={false}` keeps it, to block touches.
  if (!visible) return <View style={styles.fill} collapsable={false} />;
  return (
    <View style={[styles.fill, styles.fade, { backgroundColor: background }]} collapsable={false}>
      <View style={styles.busy}>
        <ActivityIndicator size="large" color="#FFFFFF" accessibilityLabel={text || '请稍候'} />
        {!!text && (
          <Text style={styles.busyText} accessibilityLiveRegion="polite">
            {text}
          </Text>
        )}
        {long && (
          <Text style={styles.busyText} accessibilityLiveRegion="polite">
            网络较慢，请稍候
          </Text>
        )}
        {long && leave && (
          <Pressable style={styles.leave} onPress={leave} accessibilityRole="button">
            <Text style={styles.busyText}>不再等待</Text>
          </Pressable>
        )}
      </View>
    </View>
  );
}

function Toast({ text, place }: Message) {
  const side = { center: styles.fade, bottom: styles.toastBottom, top: styles.toastTop }[place];
  return (
    <View style={[styles.fill, side]} pointerEvents="box-none">
      <Pressable onPress={hideToast} style={styles.toast}>
        <Text style={styles.toastText} accessibilityRole="alert" accessibilityLiveRegion="assertive">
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
  busy: {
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
  leave: {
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
