import Star from 'lucide-react-native/icons/star';
import { StyleSheet, View } from 'react-native';
import { Pressable } from './pressable';
import { colors } from './theme';

const GOLD = '#F5A623';
/** The fill and outline colours of the selected stars when the user is choosing a rating. */
const [YELLOW, EDGE] = ['#FFD426', '#D9960A'];

interface StarsProps {
  /** The rating, from 0 to 5. */
  score: number;
  /** Called with the rating that the user picks. Without this prop, the stars are small and read-only. */
  choose?(score: number): void;
}

/** Shows a rating as five stars, for example a doctor's rating. */
export function Stars({ score, choose }: StarsProps) {
  const star = (place: number) => {
    const given = place <= score;
    return (
      <Star
        key={place}
        size={choose ? 38 : 15}
        strokeWidth={choose ? 1.5 : 1}
        color={given ? (choose ? EDGE : GOLD) : choose ? colors.hint : colors.border}
        fill={given ? (choose ? YELLOW : GOLD) : choose ? 'none' : colors.border}
      />
    );
  };
  const places = [1, 2, 3, 4, 5];
  if (!choose)
    return (
      <View style={styles.shown} accessible accessibilityRole="image" accessibilityLabel={`${score}星`}>
        {places.map(star)}
      </View>
    );
  return (
    <View style={styles.chosen} accessibilityRole="radiogroup">
      {places.map(place => (
        <Pressable
          key={place}
          style={styles.star}
          accessibilityRole="radio"
          accessibilityLabel={`${place}星`}
          accessibilityState={{ checked: place === score }}
          onPress={() => choose(place)}
        >
          {star(place)}
        </Pressable>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  shown: { flexDirection: 'row', gap: 2 },
  chosen: { flexDirection: 'row', justifyContent: 'center' },
  star: { width: 48, height: 48, alignItems: 'center', justifyContent: 'center' },
});
