import ChevronDown from 'lucide-react-native/icons/chevron-down';
import { StyleSheet, View } from 'react-native';
import { Pressable } from '../../trelliskit/views/pressable';
import { Text } from '../../trelliskit/views/text';
import { colors } from '../../trelliskit/views/theme';

interface FilterBarProps {
  /** One entry per filter: the text that shows the filter's current value, and the press handler. */
  filters: readonly (readonly [title: string, onPress: () => void])[];
}

export const FilterBar = ({ filters }: FilterBarProps) => (
  <View style={styles.bar}>
    {filters.map(([title, onPress], index) => (
      <Pressable
        // biome-ignore lint/suspicious/noArrayIndexKey: filters are identified by their position
        key={index}
        style={[styles.filter, index > 0 && styles.withDivider]}
        onPress={() => void onPress()}
        accessibilityRole="button"
      >
        <Text style={styles.title} numberOfLines={1}>
          {title}
        </Text>
        <ChevronDown size={16} color={colors.arrow} />
      </Pressable>
    ))}
  </View>
);

const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    backgroundColor: colors.card,
    borderTopWidth: 1,
    borderColor: colors.line,
  },
  filter: {
    flex: 1,
    height: 44,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 6,
    paddingHorizontal: 12,
  },
  withDivider: { borderLeftWidth: 1, borderColor: colors.line },
  title: { flexShrink: 1 },
});
