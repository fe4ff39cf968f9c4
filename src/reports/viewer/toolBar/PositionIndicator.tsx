import ChevronLeft from 'lucide-react-native/icons/chevron-left';
import ChevronRight from 'lucide-react-native/icons/chevron-right';
import { StyleSheet, View } from 'react-native';
import type { Icon } from '../../../trelliskit/views';
import { Pressable } from '../../../trelliskit/views/pressable';
import { Text } from '../../../trelliskit/views/text';
import { colors } from '../../../trelliskit/views/theme';

export interface PositionProps {
  /** The zero-based index of the report on screen. */
  index: number;
  total: number;
  onStep(step: 1 | -1): void;
}

/**
 * Shows the current report's position, such as "3/12". If there are several reports, also shows previous and next
 * buttons.
 */
export function PositionIndicator({ index, total, onStep }: PositionProps) {
  return (
    <View style={styles.container}>
      {total > 1 && (
        <StepButton
          icon={ChevronLeft}
          label="上一份报告"
          onPress={() => onStep(-1)}
          isDisabled={index === 0}
        />
      )}
      <Text style={styles.text} role="status" accessibilityLabel={`第${index + 1}份报告，共${total}份`}>
        {`${index + 1}/${total}`}
      </Text>
      {total > 1 && (
        <StepButton
          icon={ChevronRight}
          label="下一份报告"
          onPress={() => onStep(1)}
          isDisabled={index === total - 1}
        />
      )}
    </View>
  );
}

interface StepButtonProps {
  icon: Icon;
  label: string;
  onPress(): void;
  isDisabled: boolean;
}

const StepButton = ({ icon: Icon, label, onPress, isDisabled }: StepButtonProps) => (
  <Pressable
    style={styles.stepButton}
    onPress={onPress}
    disabled={isDisabled}
    accessibilityRole="button"
    accessibilityLabel={label}
    accessibilityState={{ disabled: isDisabled }}
  >
    <Icon size={22} color={isDisabled ? colors.border : colors.text} />
  </Pressable>
);

const styles = StyleSheet.create({
  container: {
    minHeight: 60,
    minWidth: 60,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
  },
  text: { fontSize: 15, lineHeight: 44, color: colors.tertiaryText, fontVariant: ['tabular-nums'] },
  stepButton: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
});
