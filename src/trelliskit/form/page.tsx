import {
  Children,
  createContext,
  type ReactNode,
  useCallback,
  useContext,
  useEffect,
  useRef,
  useState,
} from 'react';
import {
  KeyboardAvoidingView,
  ScrollView,
  type ScrollViewInstance,
  StyleSheet,
  View,
  type ViewInstance,
} from 'react-native';
import { isSameValue } from '../rules/json';
import { Button, Foot } from '../views';
import { Text } from '../views/text';
import { colors } from '../views/theme';

const Reveal = createContext((_: ViewInstance) => {});

/**
 * A form screen. The rows scroll, while the footer stays visible above the keyboard. Don't wrap a `FormPage` in another
 * view: `KeyboardAvoidingView` measures its distance from the top of its parent, which must be the top of the screen.
 */
export function FormPage({ children, foot }: { children: ReactNode; foot?: ReactNode }) {
  const scroller = useRef<ScrollViewInstance>(null);
  const content = useRef<ViewInstance>(null);
  const seen = useRef({ from: 0, height: 0 });
  const first = useRef<number>(undefined);
  const reveal = useCallback((row: ViewInstance) => {
    if (!content.current) return;
    row.measureLayout(content.current, (_, top, _width, height) => {
      // Scroll to the topmost invalid row if it is out of view. Several rows can become invalid at once, so
      // `setTimeout` waits until all of them have been measured.
      if (first.current === undefined)
        setTimeout(() => {
          const { from, height: room } = seen.current;
          const y = first.current ?? 0;
          first.current = undefined;
          if (y < from || y + height > from + room) scroller.current?.scrollTo({ y: Math.max(0, y - 72) });
        });
      first.current = Math.min(top, first.current ?? top);
    });
  }, []);
  return (
    <KeyboardAvoidingView style={styles.page} behavior="padding">
      <ScrollView
        ref={scroller}
        style={styles.page}
        scrollEventThrottle={100}
        onScroll={({ nativeEvent }) => {
          seen.current.from = nativeEvent.contentOffset.y;
        }}
        onLayout={({ nativeEvent }) => {
          seen.current.height = nativeEvent.layout.height;
        }}
        keyboardShouldPersistTaps="handled"
        keyboardDismissMode="on-drag"
      >
        <View ref={content} style={styles.content}>
          <Reveal value={reveal}>{children}</Reveal>
        </View>
      </ScrollView>
      {foot && <Foot>{foot}</Foot>}
    </KeyboardAvoidingView>
  );
}

/** The primary button of a form, usually placed in the footer. */
export const NextStep = ({ text, press }: { text: string; press(): void }) => (
  <Button text={text} press={press} kind="main" wide />
);

interface GroupProps {
  title?: string;
  children: ReactNode;
  /** A validation error for the group as a whole, shown below its rows. */
  fault?: string;
}

/** A card of related form rows, with an optional title. */
export function FormGroup({ title, children, fault }: GroupProps) {
  return (
    <View style={styles.group}>
      {!!title && <Text style={styles.groupTitle}>{title}</Text>}
      <View style={styles.card}>
        {Children.toArray(children).map((row, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: each `View` only adds a separator and has no ID to use
          <View key={index} style={index > 0 && styles.next}>
            {row}
          </View>
        ))}
      </View>
      {!!fault && (
        <Text style={styles.fault} accessibilityRole="alert">
          {fault}
        </Text>
      )}
    </View>
  );
}

/** A field's validation error. */
export interface Fault {
  text: string;
}

/** A validation check: the field, whether the check fails, and the error message. */
export type Check<F> = readonly [field: F, fails: boolean, message: string];

/**
 * Tracks a form's validation errors by field. Pass the fields' current values, for example
 * `useFaults({ name, phone })`. An error is hidden when its field's value changes.
 */
export function useFaults<F extends string>(filled: Readonly<Record<F, unknown>>) {
  const [told, setTold] = useState<{ [field in F]?: Fault & { of: unknown } }>({});
  return {
    /** Returns the field's validation error, unless the field's value has changed since the check. */
    at(field: F): Fault | undefined {
      const fault = told[field];
      return fault && isSameValue(fault.of, filled[field]) ? fault : undefined;
    },
    /**
     * Stores the errors from `checks` and returns true if any check failed. If several checks fail for one field, the
     * first check's message is used. A field that is not in `checks` keeps its previous error.
     */
    found(checks: readonly Check<F>[]): boolean {
      const now = { ...told };
      for (const [field] of checks) delete now[field];
      for (const [field, fails, text] of checks) if (fails) now[field] ??= { text, of: filled[field] };
      setTold(now);
      return checks.some(([, fails]) => fails);
    },
  };
}

/** Wraps a field and shows its validation error. Inside a `FormPage`, a new error scrolls the field into view. */
export function Field({ fault, children }: { fault?: Fault; children: ReactNode }) {
  const row = useRef<ViewInstance>(null);
  const reveal = useContext(Reveal);
  useEffect(() => {
    if (fault && row.current) reveal(row.current);
  }, [fault, reveal]);
  return (
    <View ref={row}>
      {children}
      {fault && (
        <Text style={styles.rowFault} accessibilityRole="alert">
          {fault.text}
        </Text>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: colors.page },
  content: { paddingTop: 12, paddingHorizontal: 16, paddingBottom: 16, gap: 12 },
  group: { gap: 8 },
  groupTitle: { fontSize: 14, lineHeight: 20, color: colors.third, paddingHorizontal: 4 },
  card: { backgroundColor: colors.card, borderRadius: 12, paddingHorizontal: 16 },
  next: { borderTopWidth: 1, borderColor: colors.line },
  fault: { fontSize: 14, lineHeight: 20, color: colors.error, paddingHorizontal: 4 },
  rowFault: { marginTop: -6, paddingBottom: 12, fontSize: 14, lineHeight: 20, color: colors.error },
});
