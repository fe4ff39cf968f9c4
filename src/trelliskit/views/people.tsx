import type { ReactElement } from 'react';
import { StyleSheet } from 'react-native';
import { Text } from './text';
import { colors } from './theme';

interface PeopleProps<P> {
  people: readonly P[];
  suits(person: P): boolean;
  /** The explanation shown above the people who can't be chosen. */
  reason: string;
  row(person: P): ReactElement;
}

/** Lists the people who can be chosen. Anyone who can't be chosen is listed last, below the `reason` text. */
export function People<P>({ people, suits, reason, row }: PeopleProps<P>) {
  const others = people.filter(person => !suits(person));
  return (
    <>
      {people.filter(suits).map(row)}
      {others.length > 0 && <Text style={styles.reason}>{reason}</Text>}
      {others.map(row)}
    </>
  );
}

const styles = StyleSheet.create({
  reason: { marginTop: 4, fontSize: 14, lineHeight: 21, color: colors.second },
});
