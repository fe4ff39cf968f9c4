import { StyleSheet, View } from 'react-native';
import { isComposing, truncateInput } from '../rules/text';
import { type Service, useService } from '../service';
import { memoWithLatestCallbacks } from '../views/memoWithLatestCallbacks';
import { Text, TextInput } from '../views/text';
import { colors } from '../views/theme';
import { Field, type FieldError } from './page';
import { Label } from './rows';

export const CharacterCount = ({ text, max }: { text: string; max: number }) => (
  <Text style={styles.count}>{`${text.length}/${max}`}</Text>
);

/**
 * Returns a change handler that truncates the text to `max` and shows `message` if the text was longer:
 * `onChange={limitLength(service, 50, '卡号50个字符！', setCardNo)}`.
 */
export const limitLength =
  ({ toast }: Service, max: number, message: string, onChange: (text: string) => void) =>
  (text: string) => {
    if (text.length > max && !isComposing(text)) toast(message);
    onChange(truncateInput(text, max));
  };

/** A text box starts one line high if its character limit (`max`) is at most this number. */
const SINGLE_LINE_LIMIT = 50;

interface TextBoxProps {
  label: string;
  value: string;
  onChange(text: string): void;
  max: number;
  /** The toast shown when the text exceeds `max`. */
  tooLongMessage: string;
  placeholder?: string;
  /** Shows the label above the box, with the asterisk of a required field. */
  required?: boolean;
  /** Gives the input a grey background instead of a border. The character counter is below the grey area. */
  hasGreyBackground?: boolean;
  /** A heading shown above the input, with the counter at its right. A box with a heading has no border. */
  heading?: string;
  error?: FieldError;
}

/** A multiline text input with a character counter. The return key closes the keyboard. */
export const TextBox = memoWithLatestCallbacks(
  ({
    label,
    value,
    onChange,
    max,
    tooLongMessage,
    placeholder,
    required,
    hasGreyBackground,
    heading,
    error,
  }: TextBoxProps) => {
    const service = useService();
    const containerStyle = hasGreyBackground
      ? styles.filledContainer
      : [styles.borderedContainer, error && styles.error];
    return (
      <Field error={error}>
        {required && <Label text={label} required style={styles.label} />}
        <View style={heading ? styles.containerWithHeading : containerStyle}>
          {!!heading && (
            <View style={styles.header}>
              <Text style={styles.heading}>{heading}</Text>
              <CharacterCount text={value} max={max} />
            </View>
          )}
          <TextInput
            style={[
              styles.input,
              !!heading && styles.inputWithHeading,
              max <= SINGLE_LINE_LIMIT && styles.singleLine,
              hasGreyBackground && [styles.filled, error && styles.error],
            ]}
            multiline
            submitBehavior="blurAndSubmit"
            returnKeyType="done"
            value={value}
            onChangeText={limitLength(service, max, tooLongMessage, onChange)}
            placeholder={placeholder}
            accessibilityLabel={label}
            accessibilityHint={error?.text}
          />
          {!heading && (
            <View style={styles.counter}>
              <CharacterCount text={value} max={max} />
            </View>
          )}
        </View>
      </Field>
    );
  },
);

const styles = StyleSheet.create({
  count: { fontSize: 13, lineHeight: 18, color: colors.hint },
  borderedContainer: {
    marginVertical: 12,
    padding: 12,
    gap: 4,
    borderRadius: 8,
    borderWidth: 1,
    borderColor: colors.border,
  },
  filledContainer: { marginVertical: 12, gap: 4 },
  filled: {
    padding: 12,
    borderRadius: 8,
    borderWidth: 1,
    borderColor: colors.page,
    backgroundColor: colors.page,
  },
  label: { marginTop: 14 },
  containerWithHeading: { paddingVertical: 14, gap: 4 },
  header: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  heading: { flex: 1, lineHeight: 22, color: colors.secondaryText },
  inputWithHeading: { minHeight: 52 },
  counter: { alignItems: 'flex-end' },
  error: { borderColor: colors.error },
  input: { minHeight: 88, lineHeight: 22, textAlignVertical: 'top' },
  singleLine: { minHeight: 24 },
});
