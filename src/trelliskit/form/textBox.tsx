import { StyleSheet, View } from 'react-native';
import { toast } from '../overlay';
import { Text, TextInput } from '../views/text';
import { colors } from '../views/theme';
import { type Fault, Field } from '.';

/** How much of a text is there, and how much there may be. */
export const Count = ({ text, max }: { text: string; max: number }) => (
  <Text style={styles.count}>{`${text.length}/${max}`}</Text>
);

/** Takes what is typed up to a length, and says when it was more: `change={upTo(50, '卡号50个字符！', setCardNo)}`. */
export const upTo = (max: number, message: string, change: (text: string) => void) => (text: string) => {
  if (text.length > max) toast(message);
  // Never half of a character that takes two places.
  change(text.slice(0, max).replace(/[\uD800-\uDBFF]$/, ''));
};

interface TextBoxProps {
  label: string;
  value: string;
  change(text: string): void;
  max: number;
  /** Told when more is typed than there may be. */
  over: string;
  hint?: string;
  fault?: Fault;
}

/** A text of several lines that counts its characters. The keyboard's key ends it. */
export const TextBox = ({ label, value, change, max, over, hint, fault }: TextBoxProps) => (
  <Field fault={fault}>
    <View style={[styles.box, fault && styles.wrong]}>
      <TextInput
        style={styles.input}
        multiline
        submitBehavior="blurAndSubmit"
        returnKeyType="done"
        value={value}
        onChangeText={upTo(max, over, change)}
        placeholder={hint}
        accessibilityLabel={label}
      />
      <View style={styles.corner}>
        <Count text={value} max={max} />
      </View>
    </View>
  </Field>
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
  corner: { alignItems: 'flex-end' },
  wrong: { borderColor: colors.error },
  input: { minHeight: 88, lineHeight: 22, textAlignVertical: 'top' },
});
