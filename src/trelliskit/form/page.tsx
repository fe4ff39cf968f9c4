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
import { Button, Footer } from '../views';
import { Text } from '../views/text';
import { colors } from '../views/theme';

const ScrollIntoViewContext = createContext((_: ViewInstance) => {});

/**
 * A form screen. The rows scroll, while the footer stays visible above the keyboard. Don't wrap a `FormPage` in another
 * view: `KeyboardAvoidingView` measures its distance from the top of its parent, which must be the top of the screen.
 */
export function FormPage({ children, footer }: { children: ReactNode; footer?: ReactNode }) {
  const scrollView = useRef<ScrollViewInstance>(null);
  const contentView = useRef<ViewInstance>(null);
  const viewport = useRef({ top: 0, height: 0 });
  const topmostInvalidRowY = useRef<number>(undefined);
  const scrollIntoView = useCallback((row: ViewInstance) => {
    if (!contentView.current) return;
    row.measureLayout(contentView.current, (_, top, _width, height) => {
      // Scroll to the topmost invalid row if it is out of view. Several rows can become invalid at once, so
      // `setTimeout` waits until all of them have been measured.
      if (topmostInvalidRowY.current === undefined)
        setTimeout(() => {
          const { top: scrollTop, height: viewportHeight } = viewport.current;
          const y = topmostInvalidRowY.current ?? 0;
          topmostInvalidRowY.current = undefined;
          if (y < scrollTop || y + height > scrollTop + viewportHeight)
            scrollView.current?.scrollTo({ y: Math.max(0, y - 72) });
        });
      topmostInvalidRowY.current = Math.min(top, topmostInvalidRowY.current ?? top);
    });
  }, []);
  return (
    <KeyboardAvoidingView style={styles.page} behavior="padding">
      <ScrollView
        ref={scrollView}
        style={styles.page}
        scrollEventThrottle={100}
        onScroll={({ nativeEvent }) => {
          viewport.current.top = nativeEvent.contentOffset.y;
        }}
        onLayout={({ nativeEvent }) => {
          viewport.current.height = nativeEvent.layout.height;
        }}
        keyboardShouldPersistTaps="handled"
        keyboardDismissMode="on-drag"
      >
        <View ref={contentView} style={styles.content}>
          <ScrollIntoViewContext value={scrollIntoView}>{children}</ScrollIntoViewContext>
        </View>
      </ScrollView>
      {footer && <Footer>{footer}</Footer>}
    </KeyboardAvoidingView>
  );
}

/** The primary button of a form, usually placed in the footer. */
export const SubmitButton = ({ text, onPress }: { text: string; onPress(): void }) => (
  <Button text={text} onPress={onPress} kind="main" wide />
);

interface GroupProps {
  title?: string;
  children: ReactNode;
  /** A validation error for the group as a whole, shown below its rows. */
  error?: string;
}

/** A card of related form rows, with an optional title. */
export function FormGroup({ title, children, error }: GroupProps) {
  return (
    <View style={styles.group}>
      {!!title && <Text style={styles.groupTitle}>{title}</Text>}
      <View style={styles.card}>
        {Children.toArray(children).map((row, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: each `View` only adds a separator and has no ID to use
          <View key={index} style={index > 0 && styles.separator}>
            {row}
          </View>
        ))}
      </View>
      {!!error && (
        <Text style={styles.groupError} accessibilityRole="alert">
          {error}
        </Text>
      )}
    </View>
  );
}

/**
 * A field's validation error. `Field` scrolls to each new object, even if the text is the same, so don't create the
 * object while rendering.
 */
export interface FieldError {
  text: string;
}

export type ValidationCheck<F> = readonly [field: F, isInvalid: boolean, message: string];

/**
 * Tracks a form's validation errors by field. Pass the fields' current values, for example
 * `useFormErrors({ name, phone })`. An error is hidden when its field's value changes.
 */
export function useFormErrors<F extends string>(values: Readonly<Record<F, unknown>>) {
  const [errors, setErrors] = useState<{ [field in F]?: FieldError & { value: unknown } }>({});
  return {
    /** Returns the field's validation error, unless the field's value has changed since the check. */
    get(field: F): FieldError | undefined {
      const error = errors[field];
      return error && isSameValue(error.value, values[field]) ? error : undefined;
    },
    /**
     * Stores the errors from `checks` and returns true if any check failed. If several checks fail for one field, the
     * first check's message is used. A field that is not in `checks` keeps its previous error.
     */
    showAny(checks: readonly ValidationCheck<F>[]): boolean {
      const newErrors = { ...errors };
      for (const [field] of checks) delete newErrors[field];
      for (const [field, isInvalid, text] of checks)
        if (isInvalid) newErrors[field] ??= { text, value: values[field] };
      setErrors(newErrors);
      return checks.some(([, isInvalid]) => isInvalid);
    },
  };
}

/** Wraps a field and shows its validation error. Inside a `FormPage`, a new error scrolls the field into view. */
export function Field({ error, children }: { error?: FieldError; children: ReactNode }) {
  const row = useRef<ViewInstance>(null);
  const scrollIntoView = useContext(ScrollIntoViewContext);
  useEffect(() => {
    if (error && row.current) scrollIntoView(row.current);
  }, [error, scrollIntoView]);
  return (
    <View ref={row}>
      {children}
      {error && (
        <Text style={styles.fieldError} accessibilityRole="alert">
          {error.text}
        </Text>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: colors.page },
  content: { paddingTop: 12, paddingHorizontal: 16, paddingBottom: 16, gap: 12 },
  group: { gap: 8 },
  groupTitle: { fontSize: 14, lineHeight: 20, color: colors.tertiaryText, paddingHorizontal: 4 },
  card: { backgroundColor: colors.card, borderRadius: 12, paddingHorizontal: 16 },
  separator: { borderTopWidth: 1, borderColor: colors.line },
  groupError: { fontSize: 14, lineHeight: 20, color: colors.error, paddingHorizontal: 4 },
  fieldError: { marginTop: -6, paddingBottom: 12, fontSize: 14, lineHeight: 20, color: colors.error },
});
