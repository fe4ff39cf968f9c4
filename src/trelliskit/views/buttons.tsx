import Plus from 'lucide-react-native/icons/plus';
import { Children, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import type { Icon } from './icon';
import { Pressable } from './pressable';
import { Text } from './text';
import { colors, themedStyles, usePalette } from './theme';

interface ButtonProps {
  text: string;
  onPress(): void;
  /**
   * The button's style:
   * - `main`: filled, for a primary action.
   * - `outlined`: outlined in the edition's colour, for a highlighted action.
   * - `plain`: outlined in grey. This is the default.
   * - `danger`: red text, for an action that can't be undone.
   * - `muted`: filled in grey, for an action that is currently unavailable. `onPress` should tell the user why.
   */
  kind?: 'main' | 'outlined' | 'plain' | 'danger' | 'muted';
  /** Overrides the button's background and border colour. */
  color?: string;
  /** Makes the button large and full width, as at the bottom of a form. */
  wide?: boolean;
  /** Reduces the padding, so that four buttons fit in a row. */
  compact?: boolean;
  disabled?: boolean;
  icon?: Icon;
}

export function Button({
  text,
  onPress,
  kind = 'plain',
  color,
  wide,
  compact,
  disabled,
  icon: Icon,
}: ButtonProps) {
  const themed = useButtonStyles();
  const textStyle = themed[`${kind}Text`];
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityState={{ disabled }}
      disabled={disabled}
      hitSlop={wide ? 0 : 4}
      onPress={() => void onPress()}
      style={[
        themed.button,
        wide && themed.wide,
        compact && themed.compact,
        themed[kind],
        !!color && { borderColor: color, backgroundColor: color },
        disabled && themed.disabled,
      ]}
    >
      {Icon && <Icon size={20} color={textStyle.color} />}
      <Text
        style={[themed.text, textStyle, wide && themed.wideText, kind === 'plain' && themed.normalWeight]}
        numberOfLines={wide ? 2 : 1}
      >
        {text}
      </Text>
    </Pressable>
  );
}

/** Lays out buttons side by side and wraps them onto further lines as needed. A line holds at most two buttons. */
export const ButtonRow = ({ children }: { children: ReactNode }) => (
  <View style={styles.row}>
    {Children.toArray(children).map((button, index) => (
      // biome-ignore lint/suspicious/noArrayIndexKey: the buttons have no IDs
      <View key={index} style={styles.cell}>
        {button}
      </View>
    ))}
  </View>
);

interface AddButtonProps {
  text: string;
  onPress(): void;
  icon?: Icon;
}

/** A button with a dashed border, typically for adding an item to a list. */
export function AddButton({ text, onPress, icon: Icon = Plus }: AddButtonProps) {
  const themed = useButtonStyles();
  const { primary } = usePalette();
  return (
    <Pressable accessibilityRole="button" onPress={onPress} style={themed.addButton}>
      <Icon size={20} color={primary} />
      <Text style={themed.addText}>{text}</Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', flexWrap: 'wrap', gap: 12 },
  cell: { flexGrow: 1, flexBasis: 'auto', minWidth: '34%' },
});

const useButtonStyles = themedStyles(({ primary }) => ({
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
  compact: { minWidth: 48, paddingHorizontal: 6 },
  plain: { borderColor: colors.border, backgroundColor: colors.card },
  outlined: { borderColor: primary, backgroundColor: colors.card },
  main: { borderColor: primary, backgroundColor: primary },
  danger: { borderColor: colors.border, backgroundColor: colors.card },
  muted: { borderColor: '#EEF0F2', backgroundColor: '#EEF0F2' },
  disabled: { opacity: 0.4 },
  text: { fontSize: 14 },
  wideText: { fontSize: 17, lineHeight: 21, fontWeight: '600', textAlign: 'center' },
  normalWeight: { fontWeight: '400' },
  plainText: { color: colors.text },
  outlinedText: { color: primary, fontWeight: '500' },
  mutedText: { color: colors.tertiaryText },
  dangerText: { color: colors.error },
  mainText: { color: '#FFFFFF', fontWeight: '600' },
  addButton: {
    minHeight: 50,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    borderRadius: 12,
    borderWidth: 1,
    borderStyle: 'dashed',
    borderColor: primary,
    backgroundColor: colors.card,
  },
  addText: { fontSize: 16, fontWeight: '600', color: primary },
}));
