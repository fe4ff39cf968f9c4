import ChevronDown from 'lucide-react-native/icons/chevron-down';
import ChevronRight from 'lucide-react-native/icons/chevron-right';
import ChevronUp from 'lucide-react-native/icons/chevron-up';
import CircleQuestionMark from 'lucide-react-native/icons/circle-question-mark';
import type { ReactNode } from 'react';
import { StyleSheet, type TextInputProps, type TextProps, useWindowDimensions, View } from 'react-native';
import { Pressable } from '../views/pressable';
import { memoWithLatestCallbacks } from '../views/settled';
import { ClearButton, Text, TextInput } from '../views/text';
import { colors, usePalette } from '../views/theme';
import { Choices, type ChoicesProps } from './choices';
import { type Fault, Field } from './page';
import { Toggle } from './toggle';

interface RowProps {
  label: string;
  fault?: Fault;
  /** Marks the field as required, with an asterisk. */
  star?: boolean;
  /** Shows the label in larger, bold text, for a row that is a main question of the form. */
  strong?: boolean;
  /** Adds a help icon beside the label, and is called when the user taps the icon. Not supported by `FormRow`. */
  explain?(): void;
}

interface LabelProps extends Pick<RowProps, 'star' | 'strong'> {
  text: string;
  style?: TextProps['style'];
}

/** A field's label, with an asterisk if the field is required. */
export const Label = ({ text, star, strong, style }: LabelProps) => (
  <Text style={[styles.labelText, strong && styles.strong, style]}>
    {star && <Text style={styles.star}>* </Text>}
    {text}
  </Text>
);

interface EndProps {
  /** Sizes the label to its text instead of the standard label width. */
  atEnd?: boolean;
  /** Gives the row's content more space on a narrow phone, by removing the label's minimum width. */
  full?: boolean;
  children: ReactNode;
}

const Row = ({ label, fault, star, strong, explain, atEnd, full, children }: RowProps & EndProps) => {
  const isNarrow = useWindowDimensions().width < 360;
  return (
    <Field fault={fault}>
      <View style={styles.row}>
        <Label
          text={label}
          star={star}
          strong={strong}
          style={[
            styles.label,
            (!!explain || (full && isNarrow)) && styles.short,
            (atEnd || strong) && styles.whole,
          ]}
        />
        {explain && <Explain label={label} press={explain} />}
        {children}
      </View>
    </Field>
  );
};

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
  /** Called with the typed text. Passing this callback makes the row a text input. */
  change?(text: string): void;
  max?: number;
  /** Adds a button that clears the text input. The button is hidden while the input is empty. */
  clears?: boolean;
  /** Makes the row pressable, usually to open a picker. */
  press?(): void;
  /** Small text below the value of a pressable or read-only row. */
  note?: string;
  /**
   * The style of a pressable or read-only row:
   * - "ends" right-aligns the value.
   * - "amount" right-aligns and emphasises the value.
   * - "drops" right-aligns the value and makes a pressable row's arrow point down.
   */
  kind?: 'ends' | 'amount' | 'drops';
  /** The placeholder shown while there is no value. */
  hint?: string;
  right?: ReactNode;
}

/** A form row: a text input (with `change`), a pressable row (with `press`) or a read-only value. */
export const FormRow = memoWithLatestCallbacks(({ change, press, ...row }: FormRowProps) => {
  if (change) return <TypedRow {...row} change={change} />;
  return press ? <PressedRow {...row} press={press} /> : <ShownRow {...row} />;
});

/** A placeholder longer than this many characters gets a smaller font, to fit beside the row's label. */
const LONG = 12;

function TypedRow({
  label,
  fault,
  star,
  strong,
  value = '',
  change,
  hint = `请输入${label}`,
  clears,
  max,
  right,
  ...input
}: FormRowProps & { change(text: string): void }) {
  const hasLongHint = !value && hint.length > LONG;
  return (
    <Row label={label} fault={fault} star={star} strong={strong} full={!!right || hasLongHint}>
      <TextInput
        autoCorrect={false}
        {...input}
        accessibilityLabel={label}
        accessibilityHint={fault?.text}
        style={[
          styles.value,
          styles.input,
          hasLongHint && styles.longHint,
          input.multiline && styles.tall,
          fault && styles.wrong,
        ]}
        value={value}
        onChangeText={change}
        maxLength={max}
        placeholder={hint}
      />
      {clears && !!value && <ClearButton press={() => change('')} />}
      {right}
    </Row>
  );
}

function PressedRow({ press, ...row }: FormRowProps & { press(): void }) {
  const { label, value, hint = '请选择', note, kind, right, fault } = row;
  const Arrow = kind === 'drops' ? ChevronDown : ChevronRight;
  return (
    <Pressable
      onPress={() => void press()}
      accessibilityRole="button"
      accessibilityLabel={[label, value || hint, note, fault?.text].filter(Boolean).join(' ')}
    >
      <ShownRow
        {...row}
        hint={hint}
        open
        right={
          <>
            {right}
            <Arrow size={18} color={colors.arrow} />
          </>
        }
      />
    </Pressable>
  );
}

function ShownRow({
  label,
  fault,
  star,
  strong,
  value,
  hint,
  note,
  kind,
  right,
  open,
}: FormRowProps & { open?: boolean }) {
  const { ink } = usePalette();
  const color = value ? !open && styles.fixed : styles.hint;
  return (
    <Row label={label} fault={fault} star={star} strong={strong} atEnd={!!kind}>
      <Text
        style={[
          styles.value,
          !!kind && styles.end,
          fault ? styles.wrong : color,
          kind === 'amount' && !!value && [styles.amount, { color: ink }],
        ]}
      >
        {value || hint}
        {!!note && <Text style={styles.note}>{`\n${note}`}</Text>}
      </Text>
      {right}
    </Row>
  );
}

interface ChoiceRowProps<T> extends RowProps, Omit<ChoicesProps<T>, 'wide' | 'atEnd'> {
  /**
   * The accessibility label for the group of options, for use when `label` alone would be unclear. Setting this prop
   * also sizes the visible label to fit its text.
   */
  about?: string;
}

/** A form row with a few options, all visible at once. */
export const ChoiceRow = memoWithLatestCallbacks(
  ({ options, selected, choose, about, ...row }: ChoiceRowProps<string>) => (
    <Row {...row} atEnd={!!about || options.length > 3}>
      <Choices label={about ?? row.label} options={options} selected={selected} choose={choose} atEnd />
    </Row>
  ),
) as <T extends string>(row: ChoiceRowProps<T>) => ReactNode;

const yesOrNo = [
  { label: '是', value: '1' },
  { label: '否', value: '0' },
];

/** A form row for a yes/no question. The value is "1" for yes and "0" for no. */
export const YesNoRow = (row: Omit<ChoiceRowProps<string>, 'options'>) => (
  <ChoiceRow {...row} options={yesOrNo} />
);

interface MoreRowProps {
  text: string;
  press(): void;
  /** True while the extra rows are shown. The arrow then points up. */
  opened?: boolean;
}

/** A button that reveals a form's rarely needed rows or options. */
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
  /** Emphasises the label, for a master switch that controls the other rows. */
  leads?: boolean;
}

/** A form row with an on/off switch. */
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
  row: { minHeight: 52, flexDirection: 'row', alignItems: 'center', gap: 8 },
  labelText: { fontSize: 15, lineHeight: 22, color: colors.second },
  strong: { fontSize: 16, fontWeight: '600', color: colors.text },
  star: { color: colors.error },
  label: { minWidth: 84, maxWidth: 112, alignSelf: 'flex-start', paddingVertical: 15 },
  whole: { minWidth: 0, flexShrink: 1, maxWidth: '70%' },
  short: { minWidth: 0 },
  explain: { alignSelf: 'flex-start', marginLeft: -2, paddingVertical: 17 },
  value: { flex: 1, fontSize: 16, lineHeight: 22, paddingVertical: 15 },
  end: { minWidth: 80, textAlign: 'right' },
  amount: { fontWeight: '600' },
  note: { fontSize: 14, color: colors.second },
  input: { minHeight: 52, minWidth: 0 },
  longHint: { fontSize: 13, letterSpacing: -0.5 }, // small enough for 13 characters to fit on a narrow phone
  tall: { textAlignVertical: 'top' },
  hint: { color: colors.hint },
  fixed: { color: colors.second },
  wrong: { color: colors.error },
  more: {
    height: 48,
    // Cancels the form's 12-point gap above and below this row. The row's own height provides enough space.
    marginVertical: -12,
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
