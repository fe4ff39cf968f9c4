import ChevronRight from 'lucide-react-native/icons/chevron-right';
import { StyleSheet } from 'react-native';
import type { Icon } from '.';
import { Pressable } from './pressable';
import { Text } from './text';
import { colors } from './theme';

interface MenuRowProps {
  text: string;
  press(): void;
  icon?: Icon;
  /** The current value, shown at the right of the row. */
  value?: string;
}

/** A menu row that opens another screen. Group several rows in a `FormGroup`. */
export const MenuRow = ({ text, press, icon: Icon, value }: MenuRowProps) => (
  <Pressable style={[styles.row, Icon && styles.tall]} onPress={press} accessibilityRole="button">
    {Icon && <Icon size={24} color={colors.second} strokeWidth={1.8} />}
    <Text style={styles.text}>{text}</Text>
    {!!value && <Text style={styles.value}>{value}</Text>}
    <ChevronRight size={18} color={colors.arrow} />
  </Pressable>
);

const styles = StyleSheet.create({
  row: { minHeight: 54, flexDirection: 'row', alignItems: 'center', gap: 10, paddingVertical: 14 },
  tall: { minHeight: 60 },
  text: { flex: 1, fontSize: 16, lineHeight: 22 },
  value: { color: colors.third },
});
