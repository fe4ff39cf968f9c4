import ChevronDown from 'lucide-react-native/icons/chevron-down';
import ChevronRight from 'lucide-react-native/icons/chevron-right';
import ChevronUp from 'lucide-react-native/icons/chevron-up';
import CircleQuestionMark from 'lucide-react-native/icons/circle-question-mark';
import type { ReactNode } from 'react';
import { StyleSheet, type TextInputProps, type TextProps, useWindowDimensions, View } from 'react-native';
import { memoWithLatestCallbacks } from '../views/memoWithLatestCallbacks';
import { Pressable } from '../views/pressable';
import { ClearButton, Text, TextInput } from '../views/text';
import { colors, usePalette } from '../views/theme';
import { Choices, type ChoicesProps } from './choices';
import { Field, type FieldError } from './page';
import { Toggle } from './toggle';

interface RowProps {
  label: string;
  error?: FieldError;
  /** Marks the field as required, with an asterisk. */
  required?: boolean;
  /** Shows the label in larger, bold text, for a row that is a main question of the form. */
  strong?: boolean;
  /** Adds a help icon beside the label, and is called when the user taps the icon. Not supported by `FormRow`. */
  onExplain?(): void;
}

interface LabelProps extends Pick<RowProps, 'required' | 'strong'> {
  text: string;
  style?: TextProps['style'];
}

export const Label = ({ text, required, strong, style }: LabelProps) => (
  <Text style={[styles.labelText, strong && styles.strong, style]}>
    {required && <Text style={styles.asterisk}>* </Text>}
    {text}
  </Text>
);

interface RowLayoutProps {
  /** Sizes the label to its text instead of the standard label width. */
  hasFittedLabel?: boolean;
  /** Gives the row's content more space on a narrow phone, by removing the label's minimum width. */
  hasWideContent?: boolean;
  children: ReactNode;
}

const Row = ({
  label,
  error,
  required,
  strong,
  onExplain,
  hasFittedLabel,
  hasWideContent,
  children,
}: RowProps & RowLayoutProps) => {
  const isNarrow = useWindowDimensions().width < 360;
  return (
    <Field error={error}>
      <View style={styles.row}>
        <Label
          text={label}
          required={required}
          strong={strong}
          style={[
            styles.label,
            (!!onExplain || (hasWideContent && isNarrow)) && styles.narrowLabel,
            (hasFittedLabel || strong) && styles.fittedLabel,
          ]}
        />
        {onExplain && <HelpButton label={label} onPress={onExplain} />}
        {children}
      </View>
    </Field>
  );
};

function HelpButton({ label, onPress }: { label: string; onPress(): void }) {
  const { primary } = usePalette();
  return (
    <Pressable
      style={styles.helpButton}
      hitSlop={8}
      onPress={onPress}
      accessibilityRole="button"
      accessibilityLabel={`${label}说明`}
    >
      <CircleQuestionMark size={18} color={primary} />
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
  onChange?(text: string): void;
  maxLength?: number;
  /** Adds a button that clears the text input. The button is hidden while the input is empty. */
  clearable?: boolean;
  /** Makes the row pressable, usually to open a picker. */
  onPress?(): void;
  /** Small text below the value of a pressable or read-only row. */
  note?: string;
  /**
   * The style of a pressable or read-only row:
   * - "rightAligned" right-aligns the value.
   * - "amount" right-aligns and emphasises the value.
   * - "dropDown" right-aligns the value and makes a pressable row's arrow point down.
   */
  kind?: 'rightAligned' | 'amount' | 'dropDown';
  placeholder?: string;
  rightContent?: ReactNode;
}

/** A form row: a text input (with `onChange`), a pressable row (with `onPress`) or a read-only value. */
export const FormRow = memoWithLatestCallbacks(({ onChange, onPress, ...rowProps }: FormRowProps) => {
  if (onChange) return <InputRow {...rowProps} onChange={onChange} />;
  return onPress ? <PressableRow {...rowProps} onPress={onPress} /> : <ValueRow {...rowProps} />;
});

/** An input with a placeholder longer than this has a smaller font, so that the placeholder fits beside the label. */
const LONG_PLACEHOLDER_LENGTH = 12;

function InputRow({
  label,
  error,
  required,
  strong,
  value = '',
  onChange,
  placeholder = `请输入${label}`,
  clearable,
  maxLength,
  rightContent,
  ...inputProps
}: FormRowProps & { onChange(text: string): void }) {
  const hasLongPlaceholder = placeholder.length > LONG_PLACEHOLDER_LENGTH;
  const isSmallPhone = useWindowDimensions().width < 375;
  return (
    <Row
      label={label}
      error={error}
      required={required}
      strong={strong}
      hasWideContent={!!rightContent || (hasLongPlaceholder && !value)}
    >
      <TextInput
        autoCorrect={false}
        {...inputProps}
        accessibilityLabel={label}
        accessibilityHint={error?.text}
        // The font and colour must not depend on `value` or `error`: on iOS, a change while the user types would end the
        // input of a Chinese word.
        style={[
          styles.value,
          styles.input,
          hasLongPlaceholder && (isSmallPhone ? styles.smallestInput : styles.smallInput),
          inputProps.multiline && styles.multiline,
        ]}
        value={value}
        onChangeText={onChange}
        maxLength={maxLength}
        placeholder={placeholder}
      />
      {clearable && !!value && <ClearButton onPress={() => onChange('')} />}
      {rightContent}
    </Row>
  );
}

function PressableRow({ onPress, ...rowProps }: FormRowProps & { onPress(): void }) {
  const { label, value, placeholder = '请选择', note, kind, rightContent, error } = rowProps;
  const Arrow = kind === 'dropDown' ? ChevronDown : ChevronRight;
  return (
    <Pressable
      onPress={() => void onPress()}
      accessibilityRole="button"
      accessibilityLabel={[label, value || placeholder, note, error?.text].filter(Boolean).join(' ')}
    >
      <ValueRow
        {...rowProps}
        placeholder={placeholder}
        isPressable
        rightContent={
          <>
            {rightContent}
            <Arrow size={18} color={colors.arrow} />
          </>
        }
      />
    </Pressable>
  );
}

function ValueRow({
  label,
  error,
  required,
  strong,
  value,
  placeholder,
  note,
  kind,
  rightContent,
  isPressable,
}: FormRowProps & { isPressable?: boolean }) {
  const { primary } = usePalette();
  const colorStyle = value ? !isPressable && styles.readOnly : styles.placeholder;
  return (
    <Row label={label} error={error} required={required} strong={strong} hasFittedLabel={!!kind}>
      <Text
        style={[
          styles.value,
          !!kind && styles.alignRight,
          error ? styles.error : colorStyle,
          kind === 'amount' && !!value && [styles.amount, { color: primary }],
        ]}
      >
        {value || placeholder}
        {!!note && <Text style={styles.note}>{`\n${note}`}</Text>}
      </Text>
      {rightContent}
    </Row>
  );
}

interface ChoiceRowProps<T> extends RowProps, Omit<ChoicesProps<T>, 'wide' | 'alignRight'> {
  /**
   * The accessibility label for the group of options, for use when `label` alone would be unclear. Setting this prop
   * also sizes the visible label to fit its text.
   */
  groupLabel?: string;
}

/** A form row with a few options, all visible at once. */
export const ChoiceRow = memoWithLatestCallbacks(
  ({ options, selected, onSelect, groupLabel, ...rowProps }: ChoiceRowProps<string>) => (
    <Row {...rowProps} hasFittedLabel={!!groupLabel || options.length > 3}>
      <Choices
        label={groupLabel ?? rowProps.label}
        options={options}
        selected={selected}
        onSelect={onSelect}
        alignRight
      />
    </Row>
  ),
) as <T extends string>(rowProps: ChoiceRowProps<T>) => ReactNode;

const yesNoOptions = [
  { label: '是', value: '1' },
  { label: '否', value: '0' },
];

/** A form row for a yes/no question. The value is "1" for yes and "0" for no. */
export const YesNoRow = (rowProps: Omit<ChoiceRowProps<string>, 'options'>) => (
  <ChoiceRow {...rowProps} options={yesNoOptions} />
);

interface MoreRowProps {
  text: string;
  onPress(): void;
  /** True while the extra rows are shown. The arrow then points up. */
  expanded?: boolean;
}

/** A button that reveals a form's rarely needed rows or options. */
export function MoreRow({ text, onPress, expanded = false }: MoreRowProps) {
  const Arrow = expanded ? ChevronUp : ChevronDown;
  return (
    <Pressable
      style={styles.moreRow}
      onPress={onPress}
      accessibilityRole="button"
      accessibilityState={{ expanded }}
    >
      <Text style={styles.moreText}>{text}</Text>
      <Arrow size={18} color={colors.tertiaryText} />
    </Pressable>
  );
}

interface SwitchRowProps {
  label: string;
  description?: string;
  value: boolean;
  onChange(value: boolean): void;
  /** Emphasises the label, for a master switch that controls the other rows. */
  emphasized?: boolean;
}

export const SwitchRow = ({ label, description, emphasized, ...toggleProps }: SwitchRowProps) => (
  <View style={styles.row}>
    <View style={styles.switchTexts}>
      <Text style={[styles.switchLabel, emphasized && styles.emphasizedLabel]}>{label}</Text>
      {!!description && <Text style={styles.switchDescription}>{description}</Text>}
    </View>
    <Toggle label={label} {...toggleProps} />
  </View>
);

const styles = StyleSheet.create({
  row: { minHeight: 52, flexDirection: 'row', alignItems: 'center', gap: 8 },
  labelText: { fontSize: 15, lineHeight: 22, color: colors.secondaryText },
  strong: { fontSize: 16, fontWeight: '600', color: colors.text },
  asterisk: { color: colors.error },
  label: { minWidth: 84, maxWidth: 112, alignSelf: 'flex-start', paddingVertical: 15 },
  fittedLabel: { minWidth: 0, flexShrink: 1, maxWidth: '70%' },
  narrowLabel: { minWidth: 0 },
  helpButton: { alignSelf: 'flex-start', marginLeft: -2, paddingVertical: 17 },
  value: { flex: 1, fontSize: 16, lineHeight: 22, paddingVertical: 15 },
  alignRight: { minWidth: 80, textAlign: 'right' },
  amount: { fontWeight: '600' },
  note: { fontSize: 14, color: colors.secondaryText },
  input: { minHeight: 52, minWidth: 0 },
  smallInput: { fontSize: 15, letterSpacing: -0.5 },
  // In a larger font, the long placeholder of a multiline input would wrap, and the form would jump when the user starts
  // to type.
  smallestInput: { fontSize: 14, letterSpacing: -0.5 },
  multiline: { textAlignVertical: 'top' },
  placeholder: { color: colors.hint },
  readOnly: { color: colors.secondaryText },
  error: { color: colors.error },
  moreRow: {
    height: 48,
    // Cancels the form's 12-point gap above and below this row. The row's own height provides enough space.
    marginVertical: -12,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 4,
  },
  moreText: { color: colors.secondaryText },
  switchTexts: { flex: 1, paddingVertical: 10, gap: 1 },
  switchLabel: { fontSize: 16, lineHeight: 23 },
  emphasizedLabel: { fontSize: 18, lineHeight: 25, fontWeight: '600' },
  switchDescription: { fontSize: 13, lineHeight: 19, color: colors.tertiaryText },
});
