import Plus from 'lucide-react-native/icons/plus';
import { Children, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import type { Icon } from './icon';
import { Pressable } from './pressable';
import { Text } from './text';
import { colors, themedStyles, usePalette } from './theme';

interface ButtonProps {
  text: string;
  press(): void;
  /**
   * The next step of a screen is filled, at most one; a chosen road is outlined in the edition's colour; what can't
   * be undone is written in red; what isn't to be had now is grey.
   */
  kind?: 'main' | 'chosen' | 'plain' | 'danger' | 'quiet';
  /** Fills it in place of the edition's colour. */
  color?: string;
  /** At the foot of a form. */
  wide?: boolean;
  /** Among four in a row. */
  tight?: boolean;
  disabled?: boolean;
  icon?: Icon;
}

export function Button({
  text,
  press,
  kind = 'plain',
  color,
  wide,
  tight,
  disabled,
  icon: Icon,
}: ButtonProps) {
  const themed = useButtonStyles();
  const words = themed[`${kind}Text`];
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityState={{ disabled }}
      disabled={disabled}
      hitSlop={wide ? 0 : 4}
      onPress={() => void press()}
      style={[
        themed.button,
        wide && themed.wide,
        tight && themed.tight,
        themed[kind],
        !!color && { borderColor: color, backgroundColor: color },
        disabled && themed.disabled,
      ]}
    >
      {Icon && <Icon size={20} color={words.color} />}
      <Text
        style={[themed.text, words, wide && themed.wideText, kind === 'plain' && themed.light]}
        numberOfLines={wide ? 2 : 1}
      >
        {text}
      </Text>
    </Pressable>
  );
}

/** Answers side by side, or one above the other where a phone is too narrow for their words. */
export const ButtonRow = ({ children }: { children: ReactNode }) => (
  <View style={styles.row}>
    {Children.toArray(children).map((button, at) => (
      // biome-ignore lint/suspicious/noArrayIndexKey: answers have no other name
      <View key={at} style={styles.share}>
        {button}
      </View>
    ))}
  </View>
);

interface AddButtonProps {
  text: string;
  press(): void;
  icon?: Icon;
}

/** Offers to make something new, where a list ends. */
export function AddButton({ text, press, icon: Icon = Plus }: AddButtonProps) {
  const themed = useButtonStyles();
  const { ink } = usePalette();
  return (
    <Pressable accessibilityRole="button" onPress={press} style={themed.add}>
      <Icon size={20} color={ink} />
      <Text style={themed.addText}>{text}</Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', flexWrap: 'wrap', gap: 12 },
  share: { flexGrow: 1, flexBasis: 'auto', minWidth: '34%' },
});

const useButtonStyles = themedStyles(({ ink }) => ({
  button: {
    height: 36,
    minWidth: 64,
    paddingHorizontal: 15,
    borderRadius: 18,
    borderWidth: 1,
    flexDirection: 'row',
    gap: 6,
    alignItems: 'center',
    justifyContent: 'center',
  },
  wide: { height: 48, borderRadius: 24, alignSelf: 'stretch' },
  tight: { minWidth: 48, paddingHorizontal: 6 },
  plain: { borderColor: colors.border, backgroundColor: colors.card },
  chosen: { borderColor: ink, backgroundColor: colors.card },
  main: { borderColor: ink, backgroundColor: ink },
  danger: { borderColor: colors.border, backgroundColor: colors.card },
  quiet: { borderColor: '#EEF0F2', backgroundColor: '#EEF0F2' },
  disabled: { opacity: 0.4 },
  text: { fontSize: 14 },
  wideText: { fontSize: 17, lineHeight: 21, fontWeight: '600', textAlign: 'center' },
  light: { fontWeight: '400' },
  plainText: { color: colors.text },
  chosenText: { color: ink, fontWeight: '500' },
  quietText: { color: colors.third },
  dangerText: { color: colors.error },
  mainText: { color: '#FFFFFF', fontWeight: '600' },
  add: {
    minHeight: 50,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    borderRadius: 12,
    borderWidth: 1,
    borderStyle: 'dashed',
    borderColor: ink,
    backgroundColor: colors.card,
  },
  addText: { fontSize: 16, fontWeight: '600', color: ink },
}));
