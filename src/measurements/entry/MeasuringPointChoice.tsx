import { StyleSheet, View } from 'react-native';
import { Pressable } from '../../trelliskit/views/pressable';
import { Text } from '../../trelliskit/views/text';
import { colors, themedStyles } from '../../trelliskit/views/theme';
import { MeasuringPointNames } from '../times';

interface MeasuringPointChoiceProps {
  selected?: number;
  onSelect(point: number): void;
}

/** Lets the user choose when blood sugar was measured, for example before breakfast. */
export function MeasuringPointChoice({ selected, onSelect }: MeasuringPointChoiceProps) {
  const themed = usePointStyles();
  return (
    <View style={styles.container} accessibilityRole="radiogroup" accessibilityLabel="测量点">
      <Text style={styles.label}>测量点</Text>
      <View style={styles.points}>
        {MeasuringPointNames.map((name, point) => {
          const checked = point === selected;
          return (
            <Pressable
              key={name}
              style={[themed.point, checked && themed.checked]}
              hitSlop={4}
              onPress={() => onSelect(point)}
              accessibilityRole="radio"
              accessibilityState={{ checked }}
            >
              <Text style={checked && themed.checkedText}>{name}</Text>
            </Pressable>
          );
        })}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  container: { paddingTop: 14, paddingBottom: 16, gap: 10 },
  label: { lineHeight: 22, color: colors.secondaryText },
  points: { flexDirection: 'row', flexWrap: 'wrap', columnGap: 8, rowGap: 10 },
});

const usePointStyles = themedStyles(({ primary, tint }) => ({
  point: {
    flexBasis: '22%',
    flexGrow: 1,
    height: 42,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 21,
    borderWidth: 1,
    borderColor: colors.border,
  },
  checked: { borderColor: primary, backgroundColor: tint },
  checkedText: { color: primary, fontWeight: '600' },
}));
