import type { ReactElement } from 'react';
import { StyleSheet } from 'react-native';
import { Text } from './text';
import { colors } from './theme';

interface PeopleProps<P> {
  people: readonly P[];
  suits(person: P): boolean;
  /** Why the others can't be chosen. */
  reason: string;
  row(person: P): ReactElement;
}

/** People to choose from: who can be chosen comes first, the others stand below the reason why not. */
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
