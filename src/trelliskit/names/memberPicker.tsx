import ChevronRight from 'lucide-react-native/icons/chevron-right';
import { FlatList, StyleSheet } from 'react-native';
import { listParser, recordParser, textOf } from '../rules/json';
import { useHeader } from '../screens/header';
import { useLoad } from '../screens/load';
import { EmptyView, Loaded } from '../screens/states';
import { type Service, useService } from '../service';
import { defineEndpoints, operationsOf } from '../service/endpoints';
import { Pressable } from '../views/pressable';
import { Text } from '../views/text';
import { colors } from '../views/theme';

/** `bindCardFlag` is "0" if the member has no hospital card. */
const parseMember = recordParser({ pid: textOf, name: textOf, bindCardFlag: textOf });
type Member = ReturnType<typeof parseMember>;

const { GetMemberList } = operationsOf(
  defineEndpoints({ rows: { GetMemberList: ['/patientuser/patient/querypatientlist', '2.0.0'] } }),
);

const loadMembers = ({ launch, call }: Service) => {
  const { userId, app } = launch;
  return call(GetMemberList, { userId, app }, { parse: listParser(parseMember) });
};

/**
 * A screen for picking one of the account's members. If the tapped member has no hospital card, the screen shows a
 * toast instead of selecting the member.
 */
export function SelectMemberRN({ choose }: { choose?(member: Member): void }) {
  const { service, toast } = useService();
  useHeader({ title: '选择成员' });
  const members = useLoad(() => loadMembers(service), []);
  const selectMember = (member: Member) => {
    if (member.bindCardFlag === '0') toast('请绑定医疗卡后使用该功能');
    else choose?.(member);
  };
  return (
    <Loaded load={members}>
      {loadedMembers => (
        <FlatList
          style={styles.page}
          contentContainerStyle={styles.list}
          data={loadedMembers}
          keyExtractor={({ pid, name }) => pid || name}
          ListEmptyComponent={<EmptyView />}
          renderItem={({ item }) => (
            <Pressable style={styles.card} onPress={() => selectMember(item)} accessibilityRole="button">
              <Text style={styles.name} numberOfLines={1}>
                {item.name}
              </Text>
              <ChevronRight size={18} color={colors.arrow} />
            </Pressable>
          )}
        />
      )}
    </Loaded>
  );
}

const styles = StyleSheet.create({
  page: { backgroundColor: 'rgba(249, 249, 249, 1)' },
  list: { padding: 16, gap: 16 },
  card: {
    height: 51,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingHorizontal: 16,
    borderRadius: 12,
    backgroundColor: colors.card,
  },
  name: { flex: 1, color: 'rgba(51, 51, 51, 1)' },
});
