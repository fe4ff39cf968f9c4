import { ScrollView, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { Pressable } from '../views/pressable';
import { Text } from '../views/text';
import { colors } from '../views/theme';
import type { Overlay } from '.';

interface ActionSheetOptions {
  title?: string;
  /**
   * If true, the back key and `dismissModals` do not close the action sheet. The user must tap an action, the cancel
   * button or the backdrop.
   */
  mustAnswer?: boolean;
}

/** Shows an action sheet. Resolves to the chosen action's label, or `undefined` if the user cancels. */
export function pickAction<A extends string>(
  { showSheet }: Overlay,
  actions: readonly A[],
  { title, mustAnswer }: ActionSheetOptions = {},
): Promise<A | undefined> {
  return showSheet<A>(close => <ActionSheet title={title} actions={actions} onSelect={close} />, {
    mustAnswer,
  });
}

interface ActionSheetProps<A> {
  title?: string;
  actions: readonly A[];
  onSelect(action?: A): void;
}

function ActionSheet<A extends string>({ title, actions, onSelect }: ActionSheetProps<A>) {
  const { bottom } = useSafeAreaInsets();
  const renderRow = (text: string, action?: A) => (
    <Pressable
      key={text}
      accessibilityRole="button"
      onPress={() => onSelect(action)}
      style={[styles.row, !!action && styles.divider]}
    >
      <Text style={action ? styles.action : styles.cancel}>{text}</Text>
    </Pressable>
  );
  return (
    <View style={[styles.panel, { paddingBottom: bottom }]}>
      {!!title && <Text style={styles.title}>{title}</Text>}
      <ScrollView style={styles.list}>{actions.map(action => renderRow(action, action))}</ScrollView>
      <View style={styles.spacer} />
      {renderRow('取消')}
    </View>
  );
}

const styles = StyleSheet.create({
  panel: {
    maxHeight: '80%',
    overflow: 'hidden',
    backgroundColor: colors.card,
    borderTopLeftRadius: 14,
    borderTopRightRadius: 14,
  },
  title: { paddingVertical: 14, fontSize: 14, color: colors.tertiaryText, textAlign: 'center' },
  list: { flexGrow: 0 },
  row: { minHeight: 52, alignItems: 'center', justifyContent: 'center', paddingHorizontal: 16 },
  divider: { borderTopWidth: 1, borderColor: colors.line },
  spacer: { height: 8, backgroundColor: colors.page },
  action: { fontSize: 17 },
  cancel: { fontSize: 17, color: colors.secondaryText },
});
