import { useNavigation } from '@react-navigation/native';
import SquarePen from 'lucide-react-native/icons/square-pen';
import { useEffect, useState } from 'react';
import { FormGroup, SwitchRow } from '../../../trelliskit/form';
import { host } from '../../../trelliskit/host';
import { ask, busy, toast } from '../../../trelliskit/overlay';
import { call, tell } from '../../../trelliskit/request';
import { useHeader } from '../../../trelliskit/screens/header';
import { useHostEvent, useSubmit } from '../../../trelliskit/screens/hooks';
import { useLoad } from '../../../trelliskit/screens/load';
import type { ScreenProps } from '../../../trelliskit/screens/navigation';
import { useOpen } from '../../../trelliskit/screens/navigation';
import { memberTitle, variables } from '../../../trelliskit/session';
import { AddButton, ScrollPage } from '../../../trelliskit/views';
import { Loaded } from '../../../trelliskit/views/states';
import { members } from '../../operations';
import { editsBelowCards, hasDefaultPatient, namesWhatIsDeleted } from '../../rules';
import { useFaceCheck } from '../faceCheck';
import { MemberListSpace } from '../MemberListSpace';
import type { MemberInfo } from '../member';
import { CardRow, EditStrip, IdentityCard, VerifyBanner } from './DetailViews';
import { type BoundCard, listedPart, loadDetail, withoutCards } from './detailRecord';

const confirmed = async (text: string) => (await ask({ text, buttons: ['取消', '确定'], outside: 0 })) === 1;

export function MemberDetailPage({ route }: ScreenProps<'MemberDetailPage'>) {
  const { item } = route.params;
  const { pid } = item;
  const member = MemberListSpace.use().dataSource?.find(known => known.pid === pid) ?? item;
  const navigation = useNavigation();
  const open = useOpen();
  const checkFace = useFaceCheck();
  const [deleted, setDeleted] = useState<readonly string[]>([]);
  const title = memberTitle();

  const detail = useLoad(() => loadDetail(pid), [pid]);
  const { data } = detail;
  useHostEvent('emitterMemberDetail', detail.reload);
  useEffect(() => {
    if (data) MemberListSpace.change(pid, listedPart(withoutCards(data, deleted)));
  }, [pid, data, deleted]);

  const changed = () => {
    toast('删除成功!');
    MemberListSpace.reload();
  };

  const deleteMember = useSubmit(async () => {
    const text = `删除${title}后，将无法查看该${title}的病历信息，删除后将无法恢复，确定要删除吗？`;
    if (!(await confirmed(text))) return;
    const fields = { userId: variables.userId, pids: [pid], ...(namesWhatIsDeleted() && { pid }) };
    const answer = await busy(call(members.DeletePatient, fields));
    if (!answer.ok) return tell(answer);
    MemberListSpace.remove(pid);
    changed();
    const { cardNo } = member;
    host.send('changeMemberInfoList', namesWhatIsDeleted() ? { cardNo, deleteMember: true } : 'deleteMember');
    navigation.goBack();
  });
  useHeader({ title: `${title}详情`, right: [`删除${title}`, deleteMember] });

  const deleteCard = useSubmit(async ({ id, cardNo }: BoundCard) => {
    const text = '删除该卡后，将会删除手机上所有和该卡相关的就诊信息。确定要删除吗？';
    if (!(await confirmed(text))) return;
    const { app, plat } = variables;
    const answer = await busy(
      call(members.DeleteCard, { app, plat, bindCardId: id, ...(namesWhatIsDeleted() && { pid }) }),
    );
    if (!answer.ok) return tell(answer);
    setDeleted(before => [...before, id]);
    changed();
    detail.reload();
    host.send('addOrDeleteCard', namesWhatIsDeleted() ? { cardNo } : '删除医疗卡');
  });

  const verify = async () => {
    const lapsed = member.authoritySwitch !== '1';
    const check = await checkFace(member, lapsed ? 'RENEW' : 'AUDIT');
    if (check?.ok && check.auditState === '2')
      MemberListSpace.change(pid, lapsed ? { authoritySwitch: '1' } : { identityStatus: '1' });
  };

  return (
    <Loaded load={detail}>
      {record => {
        const { listCardVos: cards } = withoutCards(record, deleted);
        const edit = () => open('EditPersonDataPage', { item: member, detail: record });
        return (
          <ScrollPage>
            {cards.length > 0 && <VerifyBanner member={member} verify={verify} />}
            <IdentityCard member={member} record={record} cardCount={cards.length}>
              {!editsBelowCards() && <EditStrip press={edit} />}
            </IdentityCard>
            {cards.map(card => (
              <CardRow key={card.id} card={card} remove={() => deleteCard(card)} />
            ))}
            {editsBelowCards() && <AddButton icon={SquarePen} text={`查看/修改${title}信息`} press={edit} />}
            <AddButton text="绑定医疗卡" press={() => open('CardList', { patient: member })} />
            {hasDefaultPatient() && <DefaultPatient member={member} />}
          </ScrollPage>
        );
      }}
    </Loaded>
  );
}

/** Makes the member the one for whom consultations are booked unless another is chosen. */
function DefaultPatient({ member }: { member: MemberInfo }) {
  const [asked, setAsked] = useState<boolean>();
  const change = useSubmit(async (on: boolean) => {
    setAsked(on);
    const { app, userId } = variables;
    const isDefault = on ? '1' : '0';
    const answer = await busy(call(members.Editdefaultpatient, { app, userId, pid: member.pid, isDefault }));
    const done = answer.ok && !!Number(answer.data);
    if (answer.ok) toast(done ? '设置成功' : '设置失败');
    else tell(answer, '设置默认成员接口异常', []);
    if (done) {
      MemberListSpace.change(member.pid, { isDefault });
      MemberListSpace.reload();
      host.send('resetDefaultPatient', { ...member, isDefault });
    }
    setAsked(undefined);
  });
  return (
    <FormGroup>
      <SwitchRow
        label="设置为默认就诊患者"
        hint="每次在线复诊申请默认选择该患者"
        on={asked ?? member.isDefault === '1'}
        change={change}
      />
    </FormGroup>
  );
}
