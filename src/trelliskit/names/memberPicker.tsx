import ChevronRight from 'lucide-react-native/icons/chevron-right';
import { FlatList, Pressable, StyleSheet } from 'react-native';
import { toast } from '../overlay';
import { addressAt, call } from '../request';
import { useLoad } from '../screens/data';
import { useHeader } from '../screens/service';
import { variables } from '../session';
import { EmptyView, Loaded } from '../views';
import { Text } from '../views/text';
import { colors } from '../views/theme';

interface Member {
  pid?: string;
  name: string;
  /** "0" without a hospital card. */
  bindCardFlag?: string | number;
}

const members = () => {
  const { userId, app } = variables;
  const address = addressAt(['/patientuser/patient/querypatientlist', '2.0.0']);
  return call<Member[]>(address, { userId, app });
};

/** The account's members, to pick one who has a hospital card. */
export function SelectMemberRN({ choose }: { choose?(member: Member): void }) {
  useHeader({ title: '选择成员' });
  const list = useLoad(members, []);
  const press = (member: Member) => {
    if (String(member.bindCardFlag) === '0') toast('请绑定医疗卡后使用该功能');
    else choose?.(member);
  };
  return (
    <Loaded load={list}>
      {data => (
        <FlatList
          style={styles.page}
          contentContainerStyle={styles.list}
          data={data}
          keyExtractor={({ pid, name }) => pid ?? name}
          ListEmptyComponent={<EmptyView />}
          renderItem={({ item }) => (
            <Pressable
              style={({ pressed }) => [styles.card, pressed && styles.pressed]}
              onPress={() => press(item)}
              accessibilityRole="button"
            >
              <Text style={styles.name} numberOfLines={1}>
                {item.name}
              </Text>
              <ChevronRight size={18} color={colors.hint} />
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
  pressed: { opacity: 0.6 },
  name: { flex: 1, color: 'rgba(51, 51, 51, 1)' },
});
