import Star from 'lucide-react-native/icons/star';
import { StyleSheet, View } from 'react-native';
import { Pressable } from './pressable';
import { colors } from './theme';

const readOnlyColors = {
  filled: { color: '#F5A623', fill: '#F5A623' },
  empty: { color: colors.border, fill: colors.border },
};
const selectableColors = {
  filled: { color: '#D9960A', fill: '#FFD426' },
  empty: { color: colors.hint, fill: 'none' },
};

interface StarsProps {
  /** The rating, from 0 to 5. */
  score: number;
  /** Called with the rating that the user picks. Without this prop, the stars are small and read-only. */
  onSelect?(score: number): void;
}

/** Shows a rating as five stars, for example a doctor's rating. */
export function Stars({ score, onSelect }: StarsProps) {
  const starColors = onSelect ? selectableColors : readOnlyColors;
  const renderStar = (value: number) => (
    <Star
      key={value}
      size={onSelect ? 38 : 15}
      strokeWidth={onSelect ? 1.5 : 1}
      {...starColors[value <= score ? 'filled' : 'empty']}
    />
  );
  const values = [1, 2, 3, 4, 5];
  if (!onSelect)
    return (
      <View style={styles.readOnlyRow} accessible accessibilityRole="image" accessibilityLabel={`${score}星`}>
        {values.map(renderStar)}
      </View>
    );
  return (
    <View style={styles.selectableRow} accessibilityRole="radiogroup">
      {values.map(value => (
        <Pressable
          key={value}
          style={styles.star}
          accessibilityRole="radio"
          accessibilityLabel={`${value}星`}
          accessibilityState={{ checked: value === score }}
          onPress={() => onSelect(value)}
        >
          {renderStar(value)}
        </Pressable>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  readOnlyRow: { flexDirection: 'row', gap: 2 },
  selectableRow: { flexDirection: 'row', justifyContent: 'center' },
  star: { width: 48, height: 48, alignItems: 'center', justifyContent: 'center' },
});
