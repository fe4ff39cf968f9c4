import { useWindowDimensions, View } from 'react-native';
import type { Option } from '../overlay/pickers';
import { Pressable } from '../views/pressable';
import { Text } from '../views/text';
import { colors, themedStyles } from '../views/theme';

export interface ChoicesProps<T> {
  /** The accessibility label of the group. */
  label: string;
  options: readonly Option<T>[];
  selected?: T;
  onSelect(value: T): void;
  /** Makes the options taller and stretches them across the full width. */
  wide?: boolean;
  alignRight?: boolean;
}

/** A radio group for a few options, all visible at once. */
export function Choices<T extends string>({
  label,
  options,
  selected,
  onSelect,
  wide,
  alignRight,
}: ChoicesProps<T>) {
  const themed = useChoiceStyles();
  const hasNarrowOptions = options.length > (useWindowDimensions().width < 360 ? 2 : 3);
  return (
    <View
      style={[themed.choices, wide && themed.wideGroup, alignRight && themed.alignRight]}
      accessibilityRole="radiogroup"
      accessibilityLabel={label}
    >
      {options.map(option => {
        const checked = option.value === selected;
        return (
          <Pressable
            key={option.value}
            style={[
              themed.choice,
              hasNarrowOptions && themed.narrow,
              wide && themed.wide,
              checked && themed.checked,
            ]}
            hitSlop={4}
            accessibilityRole="radio"
            accessibilityState={{ checked }}
            onPress={() => onSelect(option.value)}
          >
            <Text style={[themed.text, checked && themed.checkedText]}>{option.label}</Text>
          </Pressable>
        );
      })}
    </View>
  );
}

const useChoiceStyles = themedStyles(({ tint, primary }) => ({
  choices: { flex: 1, flexDirection: 'row', flexWrap: 'wrap', gap: 8, paddingVertical: 9 },
  wideGroup: { flexGrow: 0, flexShrink: 0, flexBasis: 'auto', gap: 12 },
  // `minWidth` keeps two short options (such as yes and no) on one line, even if a long label shares the row.
  alignRight: { minWidth: 128, justifyContent: 'flex-end' },
  choice: {
    minWidth: 60,
    height: 34,
    paddingHorizontal: 16,
    borderRadius: 17,
    borderWidth: 1,
    borderColor: colors.border,
    alignItems: 'center',
    justifyContent: 'center',
  },
  narrow: { minWidth: 48, paddingHorizontal: 8 },
  wide: { flex: 1, height: 44, paddingHorizontal: 4, borderRadius: 22 },
  checked: { borderColor: primary, backgroundColor: tint },
  text: { fontSize: 15 },
  checkedText: { color: primary, fontWeight: '600' },
}));
