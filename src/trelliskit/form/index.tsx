import { HeaderHeightContext } from '@react-navigation/elements';
import ChevronDown from 'lucide-react-native/icons/chevron-down';
import ChevronRight from 'lucide-react-native/icons/chevron-right';
import ChevronUp from 'lucide-react-native/icons/chevron-up';
import CircleQuestionMark from 'lucide-react-native/icons/circle-question-mark';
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
  Pressable,
  ScrollView,
  type ScrollViewInstance,
  StyleSheet,
  type TextInputProps,
  type TextProps,
  View,
  type ViewInstance,
} from 'react-native';
import { platform } from '../device/platform';
import { Button, Foot } from '../views';
import { ClearButton, Text, TextInput } from '../views/text';
import { colors, usePalette } from '../views/theme';
import { Choices, type ChoicesProps } from './choices';
import { Toggle } from './toggle';

export { Choice } from './marks';

const Reveal = createContext((_: ViewInstance) => {});

/** A screen to fill in: its rows scroll, its next step stays in reach above the keyboard. */
export function FormPage({ children, foot }: { children: ReactNode; foot?: ReactNode }) {
  const header = useContext(HeaderHeightContext); // what stands above counts for the room over the keyboard
  const scroller = useRef<ScrollViewInstance>(null);
  const content = useRef<ViewInstance>(null);
  const seen = useRef({ from: 0, height: 0 });
  const reveal = useCallback((row: ViewInstance) => {
    if (!content.current) return;
    row.measureLayout(content.current, (_, top, _width, height) => {
      const { from, height: room } = seen.current;
      if (top < from || top + height > from + room) scroller.current?.scrollTo({ y: Math.max(0, top - 72) });
    });
  }, []);
  return (
    <KeyboardAvoidingView
      style={styles.page}
      behavior={platform === 'ios' ? 'padding' : undefined}
      keyboardVerticalOffset={header}
    >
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

/** Tells a form's faults beside their fields, one at a time, in the order of the checks. */
export function useFaults<F extends string>() {
  const [told, setTold] = useState<{ field: F; fault: Fault }>();
  return {
    /** What the row of a field has to show. */
    at: (field: F) => (told?.field === field ? told.fault : undefined),
    /** Whether a check fails; the first that does is told. */
    found(checks: readonly (readonly [field: F, fails: boolean, message: string])[]) {
      const first = checks.find(([, fails]) => fails);
      setTold(first && { field: first[0], fault: { text: first[2] } });
      return !!first;
    },
    clear: () => setTold(undefined),
  };
}

interface RowProps {
  label: string;
  fault?: Fault;
  /** The form can't do without it: a star says so. */
  star?: boolean;
  /** The label stands out, as a question of its own. */
  strong?: boolean;
  /** Says more about the field, by a question mark at its label. */
  explain?(): void;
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

interface LabelProps extends Pick<RowProps, 'star' | 'strong'> {
  text: string;
  style?: TextProps['style'];
}

/** The name of a field; the form can't do without one that has a star. */
export const Label = ({ text, star, strong, style }: LabelProps) => (
  <Text style={[styles.labelText, strong && styles.strong, style]}>
    {star && <Text style={styles.star}>* </Text>}
    {text}
  </Text>
);

interface EndProps {
  /** The label is as long as it needs to be. */
  atEnd?: boolean;
  children: ReactNode;
}

const Row = ({ label, fault, star, strong, explain, atEnd, children }: RowProps & EndProps) => (
  <Field fault={fault}>
    <View style={styles.row}>
      <Label
        text={label}
        star={star}
        strong={strong}
        style={[styles.label, !!explain && styles.explained, (atEnd || strong) && styles.whole]}
      />
      {explain && <Explain label={label} press={explain} />}
      {children}
    </View>
  </Field>
);

function Explain({ label, press }: { label: string; press(): void }) {
  const { ink } = usePalette();
  return (
    <Pressable
      style={styles.explain}
      hitSlop={8}
      onPress={press}
      accessibilityRole="button"
      accessibilityLabel={`${label}说明`}
    >
      <CircleQuestionMark size={18} color={ink} />
    </Pressable>
  );
}

interface FormRowProps
  extends RowProps,
    Pick<
      TextInputProps,
      | 'keyboardType'
      | 'multiline'
      | 'submitBehavior'
      | 'returnKeyType'
      | 'onFocus'
      | 'onBlur'
      | 'secureTextEntry'
      | 'autoCapitalize'
      | 'autoComplete'
    > {
  value?: string;
  /** The row can be typed into. */
  change?(text: string): void;
  /** The row opens a choice. */
  press?(): void;
  /** Stands small below a value that opens a choice. */
  note?: string;
  /** Stands where the value will be. */
  hint?: string;
  /** The form can't do without it: the hint is in the edition's colour. */
  required?: boolean;
  /** The value stands at the right end, after a label of any length. */
  atEnd?: boolean;
  /** The value is an amount, which stands out. */
  amount?: boolean;
  /** The choices drop down, and so does the arrow. */
  drops?: boolean;
  /** A button empties the field. */
  clears?: boolean;
  max?: number;
  right?: ReactNode;
}

/** One line of a form: typed, chosen or only shown. */
export function FormRow({
  label,
  fault,
  star,
  strong,
  value = '',
  change,
  press,
  note,
  hint,
  required,
  atEnd,
  amount,
  drops,
  clears,
  max,
  right,
  ...input
}: FormRowProps) {
  const { ink } = usePalette();
  const row = { label, fault, star, strong, atEnd };
  if (change)
    return (
      <Row {...row}>
        <TextInput
          autoCorrect={false}
          {...input}
          accessibilityLabel={label}
          style={[
            styles.value,
            styles.input,
            !value && (hint?.length ?? 0) > 12 && styles.longHint,
            input.multiline && styles.tall,
            fault && styles.wrong,
          ]}
          value={value}
          onChangeText={change}
          maxLength={max}
          placeholder={hint ?? `请输入${label}`}
          {...(required && { placeholderTextColor: ink })}
        />
        {clears && !!value && <ClearButton press={() => change('')} />}
        {right}
      </Row>
    );
  const shown = value || hint || (press && '请选择');
  const color = fault
    ? styles.wrong
    : !value
      ? required
        ? { color: ink }
        : styles.hint
      : press
        ? undefined
        : styles.fixed;
  const words = (
    <Text
      style={[styles.value, atEnd && styles.end, color, amount && !!value && [styles.amount, { color: ink }]]}
    >
      {shown}
      {!!note && <Text style={styles.note}>{`\n${note}`}</Text>}
    </Text>
  );
  if (!press)
    return (
      <Row {...row}>
        {words}
        {right}
      </Row>
    );
  const Arrow = drops ? ChevronDown : ChevronRight;
  return (
    <Pressable
      onPress={() => void press()}
      accessibilityRole="button"
      accessibilityLabel={[label, shown, note].filter(Boolean).join(' ')}
    >
      <Row {...row}>
        {words}
        {right}
        <Arrow size={18} color={colors.arrow} />
      </Row>
    </Pressable>
  );
}

interface ChoiceRowProps<T> extends RowProps, Omit<ChoicesProps<T>, 'wide' | 'atEnd'> {
  /** What is chosen, where the label alone doesn't say it. */
  about?: string;
}

/** A choice between a few, all of them in sight. */
export const ChoiceRow = <T extends string>({
  options,
  selected,
  choose,
  about,
  ...row
}: ChoiceRowProps<T>) => (
  <Row {...row} atEnd={!!about || options.length > 3}>
    <Choices label={about ?? row.label} options={options} selected={selected} choose={choose} atEnd />
  </Row>
);

const yesOrNo = [
  { label: '是', value: '1' },
  { label: '否', value: '0' },
];

/** A question, answered with "1" for yes or "0" for no. */
export const YesNoRow = (row: Omit<ChoiceRowProps<string>, 'options'>) => (
  <ChoiceRow {...row} options={yesOrNo} />
);

interface MoreRowProps {
  text: string;
  press(): void;
  /** The rows are there, and go again. */
  opened?: boolean;
}

/** Brings out the rows that few need. */
export function MoreRow({ text, press, opened = false }: MoreRowProps) {
  const Arrow = opened ? ChevronUp : ChevronDown;
  return (
    <Pressable
      style={styles.more}
      onPress={press}
      accessibilityRole="button"
      accessibilityState={{ expanded: opened }}
    >
      <Text style={styles.moreText}>{text}</Text>
      <Arrow size={18} color={colors.third} />
    </Pressable>
  );
}

interface SwitchRowProps {
  label: string;
  hint?: string;
  on: boolean;
  change(on: boolean): void;
  /** Decides about the other rows. */
  leads?: boolean;
}

/** Something to switch on and off. */
export const SwitchRow = ({ label, hint, leads, ...state }: SwitchRowProps) => (
  <View style={styles.row}>
    <View style={styles.switchWords}>
      <Text style={[styles.switchLabel, leads && styles.leads]}>{label}</Text>
      {!!hint && <Text style={styles.switchHint}>{hint}</Text>}
    </View>
    <Toggle label={label} {...state} />
  </View>
);

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: colors.page },
  content: { paddingTop: 12, paddingHorizontal: 16, paddingBottom: 16, gap: 12 },
  group: { gap: 8 },
  groupTitle: { fontSize: 14, lineHeight: 20, color: colors.third, paddingHorizontal: 4 },
  card: { backgroundColor: colors.card, borderRadius: 12, paddingHorizontal: 16 },
  next: { borderTopWidth: 1, borderColor: colors.line },
  fault: { fontSize: 14, lineHeight: 20, color: colors.error, paddingHorizontal: 4 },
  row: { minHeight: 52, flexDirection: 'row', alignItems: 'center', gap: 8 },
  labelText: { fontSize: 15, lineHeight: 22, color: colors.second },
  strong: { fontSize: 16, fontWeight: '600', color: colors.text },
  star: { color: colors.error },
  label: { minWidth: 84, maxWidth: 112, alignSelf: 'flex-start', paddingVertical: 15 },
  whole: { minWidth: 0, flexShrink: 1, maxWidth: '70%' },
  explained: { minWidth: 0 },
  explain: { alignSelf: 'flex-start', marginLeft: -2, paddingVertical: 17 },
  value: { flex: 1, fontSize: 16, lineHeight: 22, paddingVertical: 15 },
  end: { minWidth: 80, textAlign: 'right' },
  amount: { fontWeight: '600' },
  note: { fontSize: 14, color: colors.second },
  input: { minHeight: 52, minWidth: 0 },
  longHint: { fontSize: 13 },
  tall: { textAlignVertical: 'top' },
  hint: { color: colors.hint },
  fixed: { color: colors.second },
  wrong: { color: colors.error },
  rowFault: { marginTop: -6, paddingBottom: 12, fontSize: 14, lineHeight: 20, color: colors.error },
  more: {
    height: 48,
    marginVertical: -12, // its own height is room enough between cards
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 4,
  },
  moreText: { color: colors.second },
  switchWords: { flex: 1, paddingVertical: 10, gap: 1 },
  switchLabel: { fontSize: 16, lineHeight: 23 },
  leads: { fontSize: 18, lineHeight: 25, fontWeight: '600' },
  switchHint: { fontSize: 13, lineHeight: 19, color: colors.third },
});
