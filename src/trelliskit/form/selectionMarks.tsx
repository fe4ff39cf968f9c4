import Check from 'lucide-react-native/icons/check';
import { StyleSheet, View } from 'react-native';
import { Pressable } from '../views/pressable';
import { Text } from '../views/text';
import { colors, usePalette } from '../views/theme';

interface MarkProps {
  selected: boolean;
  /** Shows a square checkbox instead of a round mark. */
  isSquare?: boolean;
  /** Shows a round mark with a tick, for lists that allow several selections. */
  isRoundCheckbox?: boolean;
}

/** A radio or checkbox mark that shows whether an item is selected. */
export function SelectionMark({ selected, isSquare, isRoundCheckbox }: MarkProps) {
  const { primary } = usePalette();
  return (
    <View
      style={[
        styles.mark,
        isSquare && styles.square,
        isRoundCheckbox && styles.largeMark,
        selected && { borderColor: primary, backgroundColor: primary },
      ]}
    >
      {selected &&
        (isSquare || isRoundCheckbox ? (
          <Check size={16} color="#FFFFFF" strokeWidth={3} />
        ) : (
          <View style={styles.dot} />
        ))}
    </View>
  );
}

interface SelectableRowProps extends MarkProps {
  text: string;
  description?: string;
  /** Shows the option as an independent checkbox. By default, the option is part of a radio group. */
  isCheckbox?: boolean;
  onSelect(): void;
}

export const SelectableRow = ({
  text,
  description,
  selected,
  isSquare,
  isCheckbox,
  onSelect,
}: SelectableRowProps) => (
  <Pressable
    style={styles.row}
    onPress={onSelect}
    accessibilityRole={isCheckbox ? 'checkbox' : 'radio'}
    accessibilityState={{ checked: selected }}
  >
    <SelectionMark selected={selected} isSquare={isSquare || isCheckbox} />
    <View style={styles.texts}>
      <Text style={[styles.text, !!description && styles.boldText]}>{text}</Text>
      {!!description && <Text style={styles.description}>{description}</Text>}
    </View>
  </Pressable>
);

const styles = StyleSheet.create({
  mark: {
    width: 22,
    height: 22,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 11,
    borderWidth: 1.5,
    borderColor: colors.hint,
    backgroundColor: colors.card,
  },
  square: { borderRadius: 5 },
  largeMark: { width: 26, height: 26, borderRadius: 13, borderWidth: 1, borderColor: colors.arrow },
  dot: { width: 8, height: 8, borderRadius: 4, backgroundColor: colors.card },
  row: { minHeight: 52, flexDirection: 'row', alignItems: 'center', gap: 12, paddingVertical: 10 },
  texts: { flex: 1, gap: 2 },
  text: { fontSize: 16, lineHeight: 22 },
  boldText: { fontWeight: '600' },
  description: { fontSize: 14, lineHeight: 20, color: colors.secondaryText },
});
