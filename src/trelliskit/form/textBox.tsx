import { StyleSheet, View } from 'react-native';
import { type Service, useService } from '../service';
import { memoWithLatestCallbacks } from '../views/settled';
import { Text, TextInput } from '../views/text';
import { colors } from '../views/theme';
import { type Fault, Field } from './page';
import { Label } from './rows';

/** How much of a text is there, and how much there may be. */
export const Count = ({ text, max }: { text: string; max: number }) => (
  <Text style={styles.count}>{`${text.length}/${max}`}</Text>
);

/** Takes what is typed up to a length, and says when it was more: `change={upTo(50, '卡号50个字符！', setCardNo)}`. */
export const upTo =
  ({ toast }: Service, max: number, message: string, change: (text: string) => void) =>
  (text: string) => {
    if (text.length > max) toast(message);
    // Never half of a character that takes two places.
    change(text.slice(0, max).replace(/[\uD800-\uDBFF]$/, ''));
  };

/** Up to so many characters need one line as a rule. */
const SHORT = 50;

interface TextBoxProps {
  label: string;
  value: string;
  change(text: string): void;
  max: number;
  /** Told when more is typed than there may be. */
  over: string;
  hint?: string;
  /** Its label stands above it, with the star of what a form can't do without. */
  star?: boolean;
  /** A grey field in place of a frame, with the count below. */
  filled?: boolean;
  /** Stands above the text beside its count; there is no frame then. */
  heading?: string;
  fault?: Fault;
}

/** A text of several lines that counts its characters. The keyboard's key ends it. */
export const TextBox = memoWithLatestCallbacks(
  ({ label, value, change, max, over, hint, star, filled, heading, fault }: TextBoxProps) => {
    const service = useService();
    return (
      <Field fault={fault}>
        {star && <Label text={label} star style={styles.label} />}
        <View style={heading ? styles.open : [styles.box, filled && styles.bare, fault && styles.wrong]}>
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
              filled && styles.filled,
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
  bare: { padding: 0, borderColor: colors.card },
  filled: { padding: 12, borderRadius: 8, backgroundColor: colors.page },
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
