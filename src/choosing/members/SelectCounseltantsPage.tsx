import Pencil from 'lucide-react-native/icons/pencil';
import Plus from 'lucide-react-native/icons/plus';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import {
  idDocumentsOf,
  isAccountHolder,
  type MemberInfo,
  memberOperations,
  memberTerm,
  PreviousPage,
  parseMember,
} from '../../patients';
import { listParser } from '../../trelliskit/rules/json';
import { ageText, sexText } from '../../trelliskit/rules/person';
import { NO_MEMBERS_CODE, type Result, success } from '../../trelliskit/rules/result';
import { useHeader } from '../../trelliskit/screens/header';
import { useLoad } from '../../trelliskit/screens/load';
import { type ScreenProps, useCloseScreen, useNavigate } from '../../trelliskit/screens/navigation';
import { ErrorView, Loaded } from '../../trelliskit/screens/states';
import { type Service, useService } from '../../trelliskit/service';
import { useSubmit } from '../../trelliskit/service/hooks';
import { Button, ScrollPage } from '../../trelliskit/views';
import { Pressable } from '../../trelliskit/views/pressable';
import { Text } from '../../trelliskit/views/text';
import { colors } from '../../trelliskit/views/theme';
import { choosingOperations } from '../operations';
import { highlightsMemberHelp, isConsultationService } from '../rules';
import { warnIfIncomplete } from './missingData';

const MAX_MEMBERS = 9;

interface MemberPickerData {
  members: MemberInfo[];
  /** True if only members with a hospital card can be selected. */
  needsCard: boolean;
}

async function loadMemberPickerData({ launch, call }: Service): Promise<Result<MemberPickerData>> {
  const { app, userId, hospitalNo } = launch;
  const config = await call(choosingOperations.GetBindcardConfig, { hospitalNo });
  if (!config.ok && !config.code) return config;
  const needsCard = ![false, 0, '0', ''].includes(config.data as never);
  const result = await call(
    memberOperations.GetMemberList,
    { app, userId },
    { parse: listParser(parseMember) },
  );
  if (!result.ok && result.code !== NO_MEMBERS_CODE) return result;
  const loadedMembers = result.ok ? result.data : undefined;
  const members = (loadedMembers ?? []).map(member => ({
    ...member,
    authenticatedIdNos: idDocumentsOf(member),
  }));
  return success({ members, needsCard });
}

const isSelfOrFamily = (member: MemberInfo) => isAccountHolder(member) || member.relationship === '家人';
const hasCard = ({ bindCardFlag }: MemberInfo) => bindCardFlag === '1';

/**
 * Lets the user pick the patient for a consultation or nursing visit. Tapping an eligible member selects that member
 * and closes the screen.
 */
export function SelectCounseltantsPage({ route }: ScreenProps<'SelectCounseltantsPage'>) {
  const { service, showDialog } = useService();
  const { callBack } = route.params;
  const navigate = useNavigate();
  const closeScreen = useCloseScreen();
  const [isEditing, setIsEditing] = useState(false);
  const memberPickerData = useLoad(() => loadMemberPickerData(service), []);
  const isConsultation = isConsultationService(service);
  useHeader({
    title: '选择就诊人',
    rightButton: isConsultation
      ? [isEditing ? '取消编辑' : '编辑', () => setIsEditing(!isEditing)]
      : undefined,
  });

  const selectMember = useSubmit(async (member: MemberInfo, needsCard: boolean) => {
    const showReason = (text: string) => showDialog({ title: '提示', text, buttons: ['确定'] });
    if (isConsultation && !isSelfOrFamily(member)) {
      const text =
        '复诊服务仅支持选择已绑卡并且关系为本人或家人的成员，作为复诊的就诊人；如需变更，请点击【编辑】按钮进行修改';
      return highlightsMemberHelp(service) ? showReason(text) : undefined;
    }
    if (needsCard && !hasCard(member))
      return showReason(`需要去“绑定卡号--${memberTerm(service)}列表页面--绑卡“补充就诊卡信息。`);
    await warnIfIncomplete(service, member);
    if (closeScreen()) callBack(member);
  });
  const openMemberForm = (memberCount: number) => {
    if (memberCount >= MAX_MEMBERS)
      showDialog({ text: `最多只能添加${MAX_MEMBERS}个成员`, buttons: ['确定'] });
    else navigate('CreateMemberPage', { previousPage: PreviousPage.SelectConsultMember });
  };

  const renderAddButton = (memberCount: number) => (
    <Button text="添加就诊人" icon={Plus} wide onPress={() => openMemberForm(memberCount)} />
  );
  const { data, failure, loading, reload } = memberPickerData;
  if (failure && !data && !loading)
    return <ErrorView failure={failure} onRetry={reload} extraAction={renderAddButton(0)} />;

  return (
    <Loaded load={memberPickerData}>
      {({ members, needsCard }) => {
        const isSelectable = (member: MemberInfo) =>
          (!isConsultation || isSelfOrFamily(member)) && (!needsCard || hasCard(member));
        return (
          <ScrollPage load={memberPickerData}>
            <Instructions />
            {highlightsMemberHelp(service) && renderAddButton(members.length)}
            {members.map(member => (
              <MemberRow
                key={member.pid}
                member={member}
                isSelectable={isSelectable(member)}
                onPress={() => selectMember(member, needsCard)}
                isStale={memberPickerData.stale}
                onEdit={
                  isConsultation && isEditing
                    ? () => navigate('EditCounseltantInfoPage', { item: member, callBack })
                    : undefined
                }
              />
            ))}
            {!highlightsMemberHelp(service) && renderAddButton(members.length)}
          </ScrollPage>
        );
      }}
    </Loaded>
  );
}

function Instructions() {
  const service = useService();
  if (!isConsultationService(service))
    return <Text style={styles.instruction}>{'请选择就诊人\n（请确保是就诊人本人与医生进行沟通）'}</Text>;
  if (!highlightsMemberHelp(service))
    return (
      <Text style={styles.instruction}>
        请选择本次预约复诊的就诊人，点击右上角【编辑】可进行修改或者点击【添加就诊人】新增
      </Text>
    );
  const renderHighlighted = (text: string) => (
    <Text style={[styles.instruction, styles.highlighted]}>{text}</Text>
  );
  return (
    <Text style={styles.instruction}>
      请选择本次预约复诊的就诊人，点击右上角{renderHighlighted('【编辑】')}和下方
      {renderHighlighted('【添加就诊人】')}
      按钮来对个人信息进行{renderHighlighted('修改')}或{renderHighlighted('新增')}
    </Text>
  );
}

interface MemberRowProps {
  member: MemberInfo;
  isSelectable: boolean;
  /** True while the list may be out of date after a change. The row is disabled until the list reloads. */
  isStale?: boolean;
  onPress(): void;
  onEdit?(): void;
}

function MemberRow({ member, isSelectable, isStale, onPress, onEdit }: MemberRowProps) {
  const service = useService();
  const { name, sex, age, birthday, relationship } = member;
  const personText = [sexText(sex), ageText(age, birthday), relationship && `(${relationship})`]
    .filter(Boolean)
    .join('  ');
  return (
    <View style={[styles.row, !isSelectable && styles.unselectable, isStale && styles.stale]}>
      <Pressable style={styles.member} onPress={onPress} disabled={isStale} accessibilityRole="button">
        <View style={styles.person}>
          <Text style={[styles.name, !isSelectable && styles.unselectableName]}>{name}</Text>
          <Text style={styles.facts}>{personText}</Text>
        </View>
        <Text
          style={[styles.cardStatus, !hasCard(member) && highlightsMemberHelp(service) && styles.highlighted]}
        >
          {hasCard(member) ? '已绑卡' : '未绑卡'}
        </Text>
      </Pressable>
      {onEdit && (
        <Pressable
          style={styles.editButton}
          onPress={onEdit}
          disabled={isStale}
          accessibilityRole="button"
          accessibilityLabel={`修改${name}`}
        >
          <Pencil size={20} color={colors.secondaryText} />
        </Pressable>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  instruction: { fontSize: 13, lineHeight: 21, color: colors.secondaryText },
  highlighted: { color: colors.error },
  row: { flexDirection: 'row', alignItems: 'center', borderRadius: 12, backgroundColor: colors.card },
  unselectable: { backgroundColor: '#E6E8EB' },
  member: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingVertical: 12,
    paddingHorizontal: 16,
  },
  stale: { opacity: 0.6 },
  person: { flex: 1 },
  name: { fontSize: 18, lineHeight: 26, fontWeight: '600' },
  unselectableName: { fontWeight: '400', color: colors.secondaryText },
  facts: { fontSize: 15, lineHeight: 22, color: colors.secondaryText },
  cardStatus: { fontSize: 14, color: colors.tertiaryText },
  editButton: {
    width: 52,
    height: 32,
    alignItems: 'center',
    justifyContent: 'center',
    borderLeftWidth: 1,
    borderColor: colors.border,
  },
});
