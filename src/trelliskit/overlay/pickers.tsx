import Check from 'lucide-react-native/icons/check';
import X from 'lucide-react-native/icons/x';
import type { ReactNode } from 'react';
import { ScrollView, StyleSheet, View, type ViewProps } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { Pressable } from '../views/pressable';
import { Text } from '../views/text';
import { colors, usePalette } from '../views/theme';
import type { Overlay } from '.';

export interface Option<T> {
  label: string;
  value: T;
}

/** Shows a list of options in a bottom sheet. Resolves to the chosen value, or `undefined` if dismissed. */
export function pickOption<T>(
  { showSheet }: Overlay,
  options: readonly Option<T>[],
  selected?: T,
  title = '请选择',
): Promise<T | undefined> {
  return showSheet<T>(close => (
    <ListSheet title={title} onClose={close}>
      <OptionList options={options} selected={selected} onSelect={close} />
    </ListSheet>
  ));
}

interface ListSheetProps {
  title: string;
  onClose(): void;
  /** A text label for the close button, shown instead of the X icon. */
  closeText?: string;
  style?: ViewProps['style'];
  children: ReactNode;
}

/** A bottom sheet with a title and a close button. It has no confirm button of its own. */
export function ListSheet({ title, onClose, closeText, style, children }: ListSheetProps) {
  const { bottom } = useSafeAreaInsets();
  return (
    <View
      style={[styles.panel, styles.list, { paddingBottom: bottom }, style]}
      role="dialog"
      accessibilityLabel={title}
    >
      <View style={[styles.header, !!closeText && styles.headerWithCloseText]}>
        <Text style={[styles.title, !!closeText && styles.alignLeft]} accessibilityRole="header">
          {title}
        </Text>
        <Pressable
          style={[styles.close, !!closeText && styles.closeTextButton]}
          onPress={() => onClose()}
          accessibilityRole="button"
          accessibilityLabel={closeText ?? '关闭'}
        >
          {closeText ? (
            <Text style={styles.closeText}>{closeText}</Text>
          ) : (
            <X size={22} color={colors.tertiaryText} />
          )}
        </Pressable>
      </View>
      {children}
    </View>
  );
}

interface OptionListProps<T> {
  options: readonly Option<T>[];
  selected?: T;
  onSelect(value: T): void;
  /** The list's accessibility label, for when the sheet's title doesn't describe it. */
  label?: string;
  /** The colour of the selected option and its tick. Defaults to the theme colour. */
  color?: string;
}

export function OptionList<T>({ options, selected, onSelect, label, color }: OptionListProps<T>) {
  const { primary } = usePalette();
  return (
    <ScrollView accessibilityRole="radiogroup" accessibilityLabel={label}>
      {options.map((option, index) => {
        const checked = option.value === selected;
        return (
          <Pressable
            key={option.label}
            style={[styles.option, index > 0 && styles.divider]}
            onPress={() => onSelect(option.value)}
            accessibilityRole="radio"
            accessibilityState={{ checked }}
          >
            <Text style={[styles.optionText, checked && [styles.selected, { color: color ?? primary }]]}>
              {option.label}
            </Text>
            {checked && <Check size={20} color={color ?? primary} />}
          </Pressable>
        );
      })}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  panel: { backgroundColor: colors.card, borderTopLeftRadius: 14, borderTopRightRadius: 14 },
  list: { maxHeight: '75%' },
  header: { height: 50, flexDirection: 'row', alignItems: 'center', paddingLeft: 54 },
  title: { flex: 1, fontSize: 17, fontWeight: '600', textAlign: 'center' },
  headerWithCloseText: { paddingLeft: 16 },
  alignLeft: { textAlign: 'left' },
  closeTextButton: { width: 64 },
  close: { width: 54, height: 50, alignItems: 'center', justifyContent: 'center' },
  closeText: { fontSize: 16, color: colors.secondaryText },
  option: { minHeight: 48, flexDirection: 'row', alignItems: 'center', marginHorizontal: 16, gap: 12 },
  divider: { borderTopWidth: 1, borderColor: colors.line },
  selected: { fontWeight: '600' },
  optionText: { flex: 1, paddingVertical: 12, fontSize: 16, lineHeight: 22 },
});
