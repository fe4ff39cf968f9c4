import { HeaderHeightContext } from '@react-navigation/elements';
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

/** A screen to fill in: its rows scroll, its next step stays in reach above the keyboard. */
export function FormPage({ children, foot }: { children: ReactNode; foot?: ReactNode }) {
  const header = useContext(HeaderHeightContext); // what stands above counts for the room over the keyboard
  const scroller = useRef<ScrollViewInstance>(null);
  const content = useRef<ViewInstance>(null);
  const seen = useRef({ from: 0, height: 0 });
  const first = useRef<number>(undefined);
  const reveal = useCallback((row: ViewInstance) => {
    if (!content.current) return;
    row.measureLayout(content.current, (_, top, _width, height) => {
      // Of all that are told together, the first one from the top.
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
    <KeyboardAvoidingView style={styles.page} behavior="padding" keyboardVerticalOffset={header}>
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

/** The next step at the foot of a form. */
export const NextStep = ({ text, press }: { text: string; press(): void }) => (
  <Button text={text} press={press} kind="main" wide />
);

interface GroupProps {
  title?: string;
  children: ReactNode;
  /** What is wrong in this group, in its own words. */
  fault?: string;
}

/** Rows that belong together. */
export function FormGroup({ title, children, fault }: GroupProps) {
  return (
    <View style={styles.group}>
      {!!title && <Text style={styles.groupTitle}>{title}</Text>}
      <View style={styles.card}>
        {Children.toArray(children).map((row, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: the hairlines between rows have no other name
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

/** What is wrong with a field. */
export interface Fault {
  text: string;
}

/** Whether something is wrong with a field, and what is said of it. */
export type Check<F> = readonly [field: F, fails: boolean, message: string];

/**
 * Tells all faults of a form at once, each beside its field, given what is filled in: `useFaults({ name, phone })`. A
 * fault goes with the first change of its field.
 */
export function useFaults<F extends string>(filled: Readonly<Record<F, unknown>>) {
  const [told, setTold] = useState<{ [field in F]?: Fault & { of: unknown } }>({});
  return {
    /** What the row of a field has to show. */
    at(field: F): Fault | undefined {
      const fault = told[field];
      return fault && isSameValue(fault.of, filled[field]) ? fault : undefined;
    },
    /** Whether a check fails. Of several for one field the first that does is told; other fields keep theirs. */
    found(checks: readonly Check<F>[]): boolean {
      const now = { ...told };
      for (const [field] of checks) delete now[field];
      for (const [field, fails, text] of checks) if (fails) now[field] ??= { text, of: filled[field] };
      setTold(now);
      return checks.some(([, fails]) => fails);
    },
  };
}

/** A field with what is wrong with it, which comes into view each time that it is told. */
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
