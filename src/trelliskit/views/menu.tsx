import ChevronRight from 'lucide-react-native/icons/chevron-right';
import { StyleSheet } from 'react-native';
import type { Icon } from '.';
import { Pressable } from './pressable';
import { Text } from './text';
import { colors } from './theme';

interface MenuRowProps {
  text: string;
  onPress(): void;
  icon?: Icon;
  /** The current value, shown at the right of the row. */
  value?: string;
}

/** A menu row that opens another screen. Group several rows in a `FormGroup`. */
export const MenuRow = ({ text, onPress, icon: Icon, value }: MenuRowProps) => (
  <Pressable style={[styles.row, Icon && styles.tall]} onPress={onPress} accessibilityRole="button">
    {Icon && <Icon size={24} color={colors.secondaryText} strokeWidth={1.8} />}
    <Text style={styles.text}>{text}</Text>
    {!!value && <Text style={styles.value}>{value}</Text>}
    <ChevronRight size={18} color={colors.arrow} />
  </Pressable>
);

const styles = StyleSheet.create({
  row: { minHeight: 54, flexDirection: 'row', alignItems: 'center', gap: 10, paddingVertical: 14 },
  tall: { minHeight: 60 },
  text: { flex: 1, fontSize: 16, lineHeight: 22 },
  value: { color: colors.tertiaryText },
});
