import { StyleSheet } from 'react-native';
import { noMembersText, useMemberList, useSelectedMember } from '../../patients';
import { useHeader } from '../../trelliskit/screens/header';
import { EmptyView, Loaded } from '../../trelliskit/screens/states';
import { useService } from '../../trelliskit/service';
import { NameChips } from '../../trelliskit/views/tabs';
import { Text } from '../../trelliskit/views/text';
import { colors } from '../../trelliskit/views/theme';
import { LatestValues } from './LatestValues';

/** Shows a member's latest measurements, with links for adding new ones and viewing older ones. */
export function HealthRecordPage() {
  const service = useService();
  useHeader({ title: '健康记录' });
  const memberList = useMemberList();
  const { member, selectMember } = useSelectedMember(memberList.data);
  return (
    <Loaded load={memberList}>
      {members => {
        if (!member) return <EmptyView text={noMembersText(service)} />;
        return (
          <>
            {members.length > 1 ? (
              <NameChips
                labels={members.map(({ name }) => name)}
                selectedIndex={members.indexOf(member)}
                onSelect={selectMember}
              />
            ) : (
              <Text style={styles.onlyMemberName}>{member.name}</Text>
            )}
            <LatestValues member={member} />
          </>
        );
      }}
    </Loaded>
  );
}

const styles = StyleSheet.create({
  onlyMemberName: {
    paddingHorizontal: 16,
    paddingBottom: 12,
    fontSize: 18,
    fontWeight: '600',
    textAlign: 'center',
    backgroundColor: colors.card,
  },
});
