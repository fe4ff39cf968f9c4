import ChevronRight from 'lucide-react-native/icons/chevron-right';
import Stethoscope from 'lucide-react-native/icons/stethoscope';
import { useCallback } from 'react';
import { StyleSheet, View } from 'react-native';
import { memberOperations, useSelectedMember } from '../../patients';
import { success } from '../../trelliskit/request';
import { type Fields, fieldsOf } from '../../trelliskit/rules/json';
import { useHeader } from '../../trelliskit/screens/header';
import { pageParser, useLoad, usePages } from '../../trelliskit/screens/load';
import { useNavigate } from '../../trelliskit/screens/navigation';
import { PageList } from '../../trelliskit/screens/pageList';
import { EmptyView, Loaded } from '../../trelliskit/screens/states';
import { useService } from '../../trelliskit/service';
import { Card, Tag } from '../../trelliskit/views';
import { RoundAvatar } from '../../trelliskit/views/avatar';
import { TabbedPages } from '../../trelliskit/views/tabs';
import { Text } from '../../trelliskit/views/text';
import { colors } from '../../trelliskit/views/theme';
import { type Doctor, parseDoctor } from './doctor';
import { loadAccountMembers, type Person } from './members';

const emptyContent = <EmptyView icon={Stethoscope} title="暂无医生" />;

/** Lists the doctors who have treated each member of the account. */
export function MyDoctorPage() {
  const service = useService();
  useHeader({ title: '我的医生' });
  const people = useLoad(() => loadAccountMembers(service), []);
  return <Loaded load={people}>{loadedPeople => <DoctorsByMember people={loadedPeople} />}</Loaded>;
}

function DoctorsByMember({ people }: { people: readonly Person[] }) {
  const { member, selectMember } = useSelectedMember(people);
  if (!member) return emptyContent;
  if (people.length === 1) return <DoctorList person={member} />;
  return (
    <TabbedPages
      labels={people.map(({ name }) => name)}
      selectedIndex={people.indexOf(member)}
      onSelect={selectMember}
    >
      {people.map(person => (
        <DoctorList key={person.pid || person.name} person={person} />
      ))}
    </TabbedPages>
  );
}

function DoctorList({ person: { pid, name } }: { person: Person }) {
  const { launch, call } = useService();
  const navigate = useNavigate();
  const doctors = usePages(
    async pageNum => {
      // The request needs the member's ID (`pid`), so return an empty list if the member has no ID.
      if (!pid) return success({ rows: [] });
      const { app, userId } = launch;
      const fields = { app, userId, pid, pageNum, pageSize: 40 };
      return call(memberOperations.DoctorList, fields, { parse: pageParser(fieldsOf) });
    },
    [pid],
  );
  const renderDoctor = useCallback(
    (rawDoctor: Fields) => (
      <DoctorCard
        doctor={parseDoctor(rawDoctor)}
        onPress={() => navigate('VisitListPage', { ...rawDoctor, pid, patientName: name })}
      />
    ),
    [navigate, pid, name],
  );
  return <PageList pages={doctors} renderRow={renderDoctor} emptyView={emptyContent} />;
}

const DoctorCard = ({ doctor, onPress }: { doctor: Doctor; onPress(): void }) => (
  <Card style={styles.card} onPress={onPress}>
    <RoundAvatar height={50} />
    <View style={styles.texts}>
      <View style={styles.row}>
        <Text style={styles.name}>{doctor.doctorName}</Text>
        {!!doctor.visitTimes && <Text style={styles.visitCount}>{`${doctor.visitTimes}次`}</Text>}
      </View>
      <View style={styles.row}>
        <View style={styles.hospital}>
          <View style={styles.dept}>
            {!!doctor.eduationTitle && <Tag text={doctor.eduationTitle} color="theme" />}
            <Text style={styles.text}>{doctor.dept}</Text>
          </View>
          <Text style={styles.text}>{doctor.hospitalName}</Text>
        </View>
        <ChevronRight size={18} color={colors.arrow} />
      </View>
    </View>
  </Card>
);

const styles = StyleSheet.create({
  card: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  texts: { flex: 1, gap: 2 },
  row: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  name: { flex: 1, fontSize: 18, lineHeight: 26, fontWeight: '600' },
  visitCount: {
    paddingHorizontal: 8,
    borderWidth: 1,
    borderColor: colors.border,
    borderRadius: 6,
    fontSize: 14,
    lineHeight: 22,
    color: colors.secondaryText,
  },
  hospital: { flex: 1, gap: 2 },
  dept: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 8 },
  text: { flexShrink: 1, fontSize: 14, lineHeight: 20, color: colors.secondaryText },
});
