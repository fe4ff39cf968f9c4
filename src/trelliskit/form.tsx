import ChevronRight from 'lucide-react-native/icons/chevron-right';
import { Children, type ReactNode } from 'react';
import {
  KeyboardAvoidingView,
  Pressable,
  ScrollView,
  StyleSheet,
  type TextInputProps,
  View,
} from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { platform } from './device/platform';
import type { Option } from './pickers';
import { Text, TextInput } from './text';
import { colors, themedStyles } from './theme';
import { Button } from './views';

/** A screen to fill in: its rows scroll, its next step stays in reach above the keyboard. */
export function FormPage({ children, foot }: { children: ReactNode; foot?: ReactNode }) {
  const { bottom } = useSafeAreaInsets();
  return (
    <KeyboardAvoidingView style={styles.page} behavior={platform === 'ios' ? 'padding' : undefined}>
      <ScrollView
        style={styles.page}
        contentContainerStyle={styles.content}
        keyboardShouldPersistTaps="handled"
        keyboardDismissMode="on-drag"
      >
        {children}
      </ScrollView>
      {foot && <View style={[styles.foot, { paddingBottom: 12 + bottom }]}>{foot}</View>}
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

interface FormRowProps
  extends Pick<TextInputProps, 'keyboardType' | 'multiline' | 'onBlur' | 'secureTextEntry'> {
  label: string;
  value?: string;
  /** The row can be typed into. */
  change?(text: string): void;
  /** The row opens a choice. */
  press?(): void;
  /** Stands where the value will be. */
  hint?: string;
  max?: number;
  right?: ReactNode;
  wrong?: boolean;
}

/** One line of a form: typed, chosen or only shown. */
export function FormRow({
  label,
  value = '',
  change,
  press,
  hint,
  max,
  right,
  wrong,
  ...input
}: FormRowProps) {
  const content = change ? (
    <TextInput
      {...input}
      accessibilityLabel={label}
      style={[styles.value, styles.input, input.multiline && styles.tall, wrong && styles.wrong]}
      value={value}
      onChangeText={change}
      maxLength={max}
      placeholder={hint ?? `请输入${label}`}
    />
  ) : (
    <Text style={[styles.value, !value && styles.hint, wrong && styles.wrong]}>
      {value || hint || (press && '请选择')}
    </Text>
  );
  return (
    <Pressable
      style={[styles.row, input.multiline && styles.tallRow]}
      onPress={press}
      disabled={!press}
      accessibilityRole={press && 'button'}
      accessibilityLabel={press && `${label} ${value || '请选择'}`}
    >
      <Text style={styles.label}>{label}</Text>
      {content}
      {right}
      {press && <ChevronRight size={18} color={colors.hint} />}
    </Pressable>
  );
}

interface ChoiceRowProps<T> {
  label: string;
  options: readonly Option<T>[];
  selected?: T;
  choose(value: T): void;
}

/** A choice between two or three, all of them in sight. */
export function ChoiceRow<T extends string>({ label, options, selected, choose }: ChoiceRowProps<T>) {
  const look = choiceLook();
  return (
    <View style={styles.row}>
      <Text style={styles.label}>{label}</Text>
      <View style={styles.choices} accessibilityRole="radiogroup">
        {options.map(option => {
          const checked = option.value === selected;
          return (
            <Pressable
              key={option.value}
              style={[look.choice, checked && look.checked]}
              hitSlop={5}
              accessibilityRole="radio"
              accessibilityState={{ checked }}
              onPress={() => choose(option.value)}
            >
              <Text style={[look.text, checked && look.checkedText]}>{option.label}</Text>
            </Pressable>
          );
        })}
      </View>
    </View>
  );
}

/** A form's checks in the order in which they are told; the first that fails decides. */
export const firstFault = (checks: readonly (readonly [fails: boolean, message: string])[]) =>
  checks.find(([fails]) => fails)?.[1];

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: colors.page },
  content: { padding: 16, gap: 16 },
  foot: {
    paddingTop: 8,
    paddingHorizontal: 16,
    backgroundColor: colors.card,
    borderTopWidth: 1,
    borderColor: colors.line,
  },
  group: { gap: 8 },
  groupTitle: { fontSize: 14, lineHeight: 20, color: colors.third, paddingHorizontal: 4 },
  card: { backgroundColor: colors.card, borderRadius: 12, paddingHorizontal: 16 },
  next: { borderTopWidth: 1, borderColor: colors.line },
  fault: { fontSize: 14, lineHeight: 20, color: colors.error, paddingHorizontal: 4 },
  row: { minHeight: 52, flexDirection: 'row', alignItems: 'center', gap: 8 },
  tallRow: { alignItems: 'flex-start', paddingVertical: 14 },
  label: { width: 84, fontSize: 15, lineHeight: 22, color: colors.second },
  value: { flex: 1, fontSize: 16, lineHeight: 22, paddingVertical: 12 },
  input: { minHeight: 50, minWidth: 0 },
  tall: { minHeight: 66, paddingVertical: 0, textAlignVertical: 'top' },
  hint: { color: colors.hint },
  wrong: { color: colors.error },
  choices: { flex: 1, flexDirection: 'row', flexWrap: 'wrap', gap: 10, paddingVertical: 9 },
});

const choiceLook = themedStyles(({ tint, ink }) => ({
  choice: {
    minWidth: 60,
    height: 34,
    paddingHorizontal: 16,
    borderRadius: 17,
    borderWidth: 1,
    borderColor: colors.border,
    alignItems: 'center',
    justifyContent: 'center',
  },
  checked: { borderColor: ink, backgroundColor: tint },
  text: { fontSize: 15 },
  checkedText: { color: ink, fontWeight: '600' },
}));
