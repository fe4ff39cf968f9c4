import type { ReactElement } from 'react';
import { StyleSheet } from 'react-native';
import { Text } from './text';
import { colors } from './theme';

interface SelectablePeopleProps<P> {
  people: readonly P[];
  isSelectable(person: P): boolean;
  /** The explanation shown above the people who can't be chosen. */
  unselectableReason: string;
  renderRow(person: P): ReactElement;
}

/** Lists the people who can be chosen. Anyone who can't be chosen is listed last, below the `unselectableReason` text. */
export function SelectablePeople<P>({
  people,
  isSelectable,
  unselectableReason,
  renderRow,
}: SelectablePeopleProps<P>) {
  const unselectablePeople = people.filter(person => !isSelectable(person));
  return (
    <>
      {people.filter(isSelectable).map(renderRow)}
      {unselectablePeople.length > 0 && <Text style={styles.reason}>{unselectableReason}</Text>}
      {unselectablePeople.map(renderRow)}
    </>
  );
}

const styles = StyleSheet.create({
  reason: { marginTop: 4, fontSize: 14, lineHeight: 21, color: colors.secondaryText },
});
