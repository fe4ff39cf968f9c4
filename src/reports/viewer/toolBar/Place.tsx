import ChevronLeft from 'lucide-react-native/icons/chevron-left';
import ChevronRight from 'lucide-react-native/icons/chevron-right';
import { StyleSheet, View } from 'react-native';
import type { Icon } from '../../../trelliskit/views';
import { Pressable } from '../../../trelliskit/views/pressable';
import { Text } from '../../../trelliskit/views/text';
import { colors } from '../../../trelliskit/views/theme';

export interface PlaceProps {
  /** The zero-based index of the report on screen. */
  index: number;
  total: number;
  turn(step: 1 | -1): void;
}

/**
 * Shows the current report's position, such as "3/12". If there are several reports, also shows previous and next
 * buttons.
 */
export function Place({ index, total, turn }: PlaceProps) {
  return (
    <View style={styles.place}>
      {total > 1 && (
        <Turn icon={ChevronLeft} label="上一份报告" onPress={() => turn(-1)} isEnd={index === 0} />
      )}
      <Text style={styles.text} role="status" accessibilityLabel={`第${index + 1}份报告，共${total}份`}>
        {`${index + 1}/${total}`}
      </Text>
      {total > 1 && (
        <Turn icon={ChevronRight} label="下一份报告" onPress={() => turn(1)} isEnd={index === total - 1} />
      )}
    </View>
  );
}

interface TurnProps {
  icon: Icon;
  label: string;
  onPress(): void;
  isEnd: boolean;
}

const Turn = ({ icon: Icon, label, onPress, isEnd }: TurnProps) => (
  <Pressable
    style={styles.turn}
    onPress={onPress}
    disabled={isEnd}
    accessibilityRole="button"
    accessibilityLabel={label}
    accessibilityState={{ disabled: isEnd }}
  >
    <Icon size={22} color={isEnd ? colors.border : colors.text} />
  </Pressable>
);

const styles = StyleSheet.create({
  place: {
    minHeight: 60,
    minWidth: 60,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
  },
  text: { fontSize: 15, lineHeight: 44, color: colors.tertiaryText, fontVariant: ['tabular-nums'] },
  turn: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
});
