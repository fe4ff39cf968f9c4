import { StyleSheet, View } from 'react-native';
import { type Service, useService } from '../service';
import { memoWithLatestCallbacks } from '../views/settled';
import { Text, TextInput } from '../views/text';
import { colors } from '../views/theme';
import { type Fault, Field } from './page';
import { Label } from './rows';

/** A character counter that shows the current and maximum length. */
export const Count = ({ text, max }: { text: string; max: number }) => (
  <Text style={styles.count}>{`${text.length}/${max}`}</Text>
);

/**
 * Returns a change handler that truncates the text to `max` and shows `message` if the text was longer:
 * `change={upTo(service, 50, '卡号50个字符！', setCardNo)}`.
 */
export const upTo =
  ({ toast }: Service, max: number, message: string, change: (text: string) => void) =>
  (text: string) => {
    if (text.length > max) toast(message);
    // Don't leave half of a surrogate pair (such as an emoji) at the end.
    change(text.slice(0, max).replace(/[\uD800-\uDBFF]$/, ''));
  };

/** A text box starts one line high if its character limit (`max`) is at most this number. */
const SHORT = 50;

interface TextBoxProps {
  label: string;
  value: string;
  change(text: string): void;
  max: number;
  /** The toast shown when the text exceeds `max`. */
  over: string;
  hint?: string;
  /** Shows the label above the box, with the asterisk of a required field. */
  star?: boolean;
  /** Gives the input a grey background instead of a border. The character counter is below the grey area. */
  filled?: boolean;
  /** A heading shown above the input, with the counter at its right. A box with a heading has no border. */
  heading?: string;
  fault?: Fault;
}

/** A multiline text input with a character counter. The return key closes the keyboard. */
export const TextBox = memoWithLatestCallbacks(
  ({ label, value, change, max, over, hint, star, filled, heading, fault }: TextBoxProps) => {
    const service = useService();
    return (
      <Field fault={fault}>
        {star && <Label text={label} star style={styles.label} />}
        <View style={heading ? styles.open : filled ? styles.apart : [styles.box, fault && styles.wrong]}>
          {!!heading && (
            <View style={styles.head}>
              <Text style={styles.heading}>{heading}</Text>
              <Count text={value} max={max} />
            </View>
          )}
          <TextInput
            style={[
              styles.input,
              !!heading && styles.below,
              max <= SHORT && styles.short,
              filled && [styles.filled, fault && styles.wrong],
            ]}
            multiline
            submitBehavior="blurAndSubmit"
            returnKeyType="done"
            value={value}
            onChangeText={upTo(service, max, over, change)}
            placeholder={hint}
            accessibilityLabel={label}
            accessibilityHint={fault?.text}
          />
          {!heading && (
            <View style={styles.corner}>
              <Count text={value} max={max} />
            </View>
          )}
        </View>
      </Field>
    );
  },
);

const styles = StyleSheet.create({
  count: { fontSize: 13, lineHeight: 18, color: colors.hint },
  box: {
    marginVertical: 12,
    padding: 12,
    gap: 4,
    borderRadius: 8,
    borderWidth: 1,
    borderColor: colors.border,
  },
  apart: { marginVertical: 12, gap: 4 },
  filled: {
    padding: 12,
    borderRadius: 8,
    borderWidth: 1,
    borderColor: colors.page,
    backgroundColor: colors.page,
  },
  label: { marginTop: 14 },
  open: { paddingVertical: 14, gap: 4 },
  head: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  heading: { flex: 1, lineHeight: 22, color: colors.second },
  below: { minHeight: 52 },
  corner: { alignItems: 'flex-end' },
  wrong: { borderColor: colors.error },
  input: { minHeight: 88, lineHeight: 22, textAlignVertical: 'top' },
  short: { minHeight: 24 },
});
