import Circle from 'lucide-react-native/icons/circle';
import CircleCheck from 'lucide-react-native/icons/circle-check';
import { StyleSheet, View } from 'react-native';
import { noMembersText } from '../../patients';
import { listParser } from '../../trelliskit/rules/json';
import { NO_MEMBERS_CODE, success } from '../../trelliskit/rules/result';
import { useHeader } from '../../trelliskit/screens/header';
import { useLoad } from '../../trelliskit/screens/load';
import { type ScreenProps, useCloseScreen } from '../../trelliskit/screens/navigation';
import { EmptyView, Loaded } from '../../trelliskit/screens/states';
import { useService } from '../../trelliskit/service';
import { Card, ScrollPage, Tag } from '../../trelliskit/views';
import { Text } from '../../trelliskit/views/text';
import { colors, usePalette } from '../../trelliskit/views/theme';
import { costOperations } from '../operations';
import { hasNoCard, maskedIdNumberOf, type Person, parsePerson } from './records';

/**
 * Orders the patients for display: reverses the list, except that patients known to have no hospital card go last, in
 * their original order. All other lists of members keep the platform's order.
 */
const sortPeople = (people: readonly Person[]) => [
  ...people.filter(person => !hasNoCard(person)).reverse(),
  ...people.filter(hasNoCard),
];

export function SelectPersonPage({ route }: ScreenProps<'SelectPersonPage'>) {
  const { service, launch, call } = useService();
  const { data: query, selectedPerson: onSelectPerson } = route.params;
  const closeScreen = useCloseScreen();
  useHeader({ title: '选择就诊人' });
  const people = useLoad(async () => {
    const { app, userId } = launch;
    const result = await call(
      costOperations.GetMemberList,
      { app, userId },
      { parse: listParser(parsePerson) },
    );
    return result.code === NO_MEMBERS_CODE ? success<Person[]>([]) : result;
  }, []);
  const selectPerson = (person: Person) => {
    onSelectPerson(person);
    closeScreen();
  };
  return (
    <Loaded load={people} emptyView={<EmptyView text={noMembersText(service)} />}>
      {loadedPeople => (
        <ScrollPage>
          {sortPeople(loadedPeople).map(person => (
            <PersonRow
              key={person.pid + person.name}
              person={person}
              selected={person.pid === query.pid}
              onPress={() => selectPerson(person)}
            />
          ))}
        </ScrollPage>
      )}
    </Loaded>
  );
}

interface PersonRowProps {
  person: Person;
  selected: boolean;
  onPress(): void;
}

function PersonRow({ person, selected, onPress }: PersonRowProps) {
  const { primary } = usePalette();
  const RadioIcon = selected ? CircleCheck : Circle;
  return (
    <Card
      style={styles.card}
      onPress={onPress}
      accessibilityRole="radio"
      accessibilityState={{ checked: selected }}
    >
      <RadioIcon size={22} color={selected ? primary : colors.hint} />
      <View style={styles.texts}>
        <View style={styles.nameRow}>
          <Text style={styles.name}>{person.name}</Text>
          {hasNoCard(person) ? (
            <Tag text="未绑卡" />
          ) : (
            !!person.bindCardCount && <Tag text={`${person.bindCardCount}张卡`} color="theme" />
          )}
        </View>
        <Text style={styles.idNumber}>{`身份证  ${maskedIdNumberOf(person)}`}</Text>
      </View>
    </Card>
  );
}

const styles = StyleSheet.create({
  card: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  texts: { flex: 1, gap: 6 },
  nameRow: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 8 },
  name: { flexShrink: 1, fontSize: 18, lineHeight: 26, fontWeight: '600' },
  idNumber: { fontSize: 14, lineHeight: 20, color: colors.secondaryText },
});
