import { type ReactElement, type ReactNode, useEffect, useRef, useState } from 'react';
import {
  ActivityIndicator,
  Animated,
  BackHandler,
  Easing,
  Platform,
  Pressable,
  ScrollView,
  StyleSheet,
  useWindowDimensions,
  View,
  type ViewInstance,
} from 'react-native';
import { create } from 'zustand';
import { takeFocus } from '../device/focus';
import { type Session, session } from '../session';
import { Text } from '../views/text';
import { colors, themedStyles } from '../views/theme';

type From = 'fade' | 'bottom' | 'top';

interface Sheet {
  id: number;
  of: Session;
  element: ReactElement;
  from: From;
  /** How dark the screen behind becomes. */
  dim: number;
  /** The back key, and a tap beside the content. */
  back(): void;
  outside?(): void;
}
interface WorkLook {
  /** Colour of the layer behind the box. */
  ground?: string;
  /** The Android back key, which does nothing as a rule. Answering false hands it on to the screen. */
  back?(): boolean;
}
interface Work extends WorkLook {
  id: number;
  of: Session;
  text: string;
}
interface Layer {
  sheets: readonly Sheet[];
  works: readonly Work[];
  toast?: { of: Session; text: string; place: 'center' | 'bottom' | 'top' };
}

const useLayer = create<Layer>(() => ({ sheets: [], works: [] }));
const { setState, getState } = useLayer;

let lastId = 0;
const nextId = () => ++lastId;

interface Showing<T> {
  from?: From;
  dim?: number;
  /** What a tap beside the content does; without it such a tap does nothing. */
  outside?: (close: (value?: T) => void) => void;
  /** Only an answer closes it, not the back key. */
  mustAnswer?: boolean;
}

/** The second of two quick taps comes within this time. */
const DOUBLE_TAP = 500;

/** Puts an element above all screens; settles after it has gone. The back key closes it without a value. */
export function show<T>(
  draw: (close: (value?: T) => void) => ReactElement,
  { from = 'fade', dim = 0.4, outside, mustAnswer }: Showing<T> = {},
): Promise<T | undefined> {
  return new Promise(resolve => {
    const id = nextId();
    const opened = Date.now();
    const close = (value?: T) => {
      if (!getState().sheets.some(sheet => sheet.id === id)) return;
      setState(({ sheets }) => ({ sheets: sheets.filter(sheet => sheet.id !== id) }));
      setTimeout(resolve, 0, value); // the layer has been redrawn without it by then
    };
    const sheet = {
      id,
      of: session,
      element: draw(close),
      from,
      dim,
      back: () => (mustAnswer ? undefined : close()),
      // Who taps a button twice mustn't close what the first tap has opened.
      outside: outside && (() => Date.now() - opened > DOUBLE_TAP && outside(close)),
    };
    // A message of what came before would cover the new question.
    setState(({ sheets }) => ({ sheets: [...sheets, sheet], toast: undefined }));
  });
}

/** Keeps the user from tapping on while work is under way. Overlapping calls share one box. */
export async function busy<T>(work: Promise<T>, text = ''): Promise<T> {
  const done = startWork(text);
  try {
    return await work;
  } finally {
    done();
  }
}

/** Shows the box until the function that it answers is called. */
export function startWork(text = '', look: WorkLook = {}): () => void {
  const id = nextId();
  const of = session;
  setState(({ works }) => ({ works: [...works, { id, of, text, ...look }] }));
  return () => setState(({ works }) => ({ works: works.filter(work => work.id !== id) }));
}

let toastTimer: ReturnType<typeof setTimeout> | undefined;

/** A message that goes by itself, a longer one later; nothing for an empty text. */
export function toast(text?: string, duration?: number, place: 'center' | 'bottom' | 'top' = 'center') {
  const words = text?.trim();
  if (!words) return;
  clearTimeout(toastTimer);
  setState({ toast: { of: session, text: words, place } });
  toastTimer = setTimeout(hideToast, duration ?? Math.max(3000, words.length * 150));
}
export const hideToast = () => {
  clearTimeout(toastTimer);
  setState({ toast: undefined });
};

/** Whether something stands above a root's screens that wants an answer, or work is under way. */
export const isCovered = (root: Session) => {
  const { sheets, works } = getState();
  return [...sheets, ...works].some(({ of }) => of === root);
};

/** The layer above one root's screens. */
export function OverlayLayer({ of }: { of: Session }) {
  const { sheets, works, toast } = useLayer();
  const mine = works.filter(work => work.of === of);
  return (
    <>
      {sheets
        .filter(sheet => sheet.of === of)
        .map(sheet => (
          <SheetFrame key={sheet.id} {...sheet} />
        ))}
      {mine.length > 0 && <BusyBox {...mine.at(-1)} />}
      {toast?.of === of && <Toast {...toast} />}
    </>
  );
}

/** Takes the Android back key while it is on screen; `pressed` can hand it on by answering false. */
export function useBackKey(pressed?: () => unknown) {
  const latest = useRef(pressed);
  latest.current = pressed;
  const taken = !!pressed;
  // The key goes to who asked for it last, so a redraw mustn't ask again: a dialog may have come above.
  useEffect(() => {
    if (!taken) return;
    const subscription = BackHandler.addEventListener(
      'hardwareBackPress',
      () => latest.current?.() !== false,
    );
    return () => subscription.remove();
  }, [taken]);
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

export function BusyBox({ text, ground, back = noBackKey }: WorkLook & { text?: string }) {
  useBackKey(back);
  return (
    <View
      style={[styles.fill, styles.fade, { backgroundColor: ground }]}
      accessibilityLabel={text || '请稍候'}
      accessibilityLiveRegion="polite"
    >
      <View style={styles.busy}>
        <ActivityIndicator size="large" color="#FFFFFF" />
        {!!text && <Text style={styles.busyText}>{text}</Text>}
      </View>
    </View>
  );
}

function Toast({ text, place }: { text: string; place: 'center' | 'bottom' | 'top' }) {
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

export interface DialogProps {
  title?: string;
  text?: ReactNode;
  buttons?: readonly string[];
  titleColor?: string;
  textColor?: string;
  /** Colours of the buttons' captions, by index. */
  captionColors?: readonly string[];
  onPress(index: number): void;
}

export function Dialog({ title, text, buttons = ['取消', '确定'], onPress, ...colours }: DialogProps) {
  const { titleColor, textColor, captionColors } = colours;
  const look = dialogLook();
  const { height } = useWindowDimensions();
  const stacked = buttons.length > 2 || buttons.some(caption => caption.length > 7);
  return (
    <View style={look.card} accessibilityRole="alert">
      <ScrollView style={[look.scroller, { maxHeight: height * 0.6 }]} contentContainerStyle={look.words}>
        {!!title && <Text style={[look.title, !!titleColor && { color: titleColor }]}>{title}</Text>}
        {typeof text === 'string' ? (
          <Text style={[look.text, text.length > 60 && look.long, !!textColor && { color: textColor }]}>
            {text}
          </Text>
        ) : (
          text
        )}
      </ScrollView>
      <View style={[look.buttons, stacked && look.stack]}>
        {buttons.map((caption, index) => (
          <Pressable
            key={caption}
            accessibilityRole="button"
            style={({ pressed }) => [
              stacked ? look.stackedButton : look.button,
              index > 0 && (stacked ? look.above : look.next),
              pressed && look.pressed,
            ]}
            onPress={() => onPress(index)}
          >
            <Text
              style={[
                look.caption,
                index === buttons.length - 1 && look.last,
                !!captionColors?.[index] && { color: captionColors[index] },
              ]}
            >
              {caption}
            </Text>
          </Pressable>
        ))}
      </View>
    </View>
  );
}

interface Question extends Omit<DialogProps, 'onPress'> {
  /** The index that a tap beside the dialog counts as. */
  outside?: number;
}

/** Asks and resolves to the index of the pressed button; -1 for the back key. */
export async function ask({ outside, ...question }: Question): Promise<number> {
  const pressed = await show<number>(close => <Dialog {...question} onPress={close} />, {
    outside: outside === undefined ? undefined : close => close(outside),
  });
  return pressed ?? -1;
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

const dialogLook = themedStyles(({ ink }) => ({
  card: { width: 295, borderRadius: 14, backgroundColor: colors.card, overflow: 'hidden' },
  scroller: { flexGrow: 0 },
  words: { padding: 24, paddingBottom: 20, gap: 10 },
  title: { fontSize: 18, fontWeight: '600', textAlign: 'center' },
  text: { lineHeight: 23, color: colors.second, textAlign: 'center' },
  long: { textAlign: 'left' },
  buttons: { flexDirection: 'row', borderTopWidth: 1, borderColor: colors.line },
  button: { flex: 1, minHeight: 48, padding: 8, alignItems: 'center', justifyContent: 'center' },
  // The way out is the first caption, and stands at the foot.
  stack: { flexDirection: 'column-reverse' },
  stackedButton: { minHeight: 48, padding: 8, alignItems: 'center', justifyContent: 'center' },
  above: { borderBottomWidth: 1, borderColor: colors.line },
  next: { borderLeftWidth: 1, borderColor: colors.line },
  pressed: { backgroundColor: colors.page },
  caption: { fontSize: 17 },
  last: { fontWeight: '600', color: ink },
}));
