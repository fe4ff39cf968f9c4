import SquarePen from 'lucide-react-native/icons/square-pen';
import { useEffect, useState } from 'react';
import { deleteAllFiles } from '../../../trelliskit/device/files';
import { FormGroup, SwitchRow } from '../../../trelliskit/form';
import { isOutcomeUnknown, withData } from '../../../trelliskit/rules/answer';
import { numberOf } from '../../../trelliskit/rules/json';
import { useHeader } from '../../../trelliskit/screens/header';
import { useLoad } from '../../../trelliskit/screens/load';
import { type ScreenProps, useCloseScreen, useNavigate } from '../../../trelliskit/screens/navigation';
import { Loaded } from '../../../trelliskit/screens/states';
import { type Service, useService } from '../../../trelliskit/service';
import { useSubmit } from '../../../trelliskit/service/hooks';
import { AddButton, ScrollPage } from '../../../trelliskit/views';
import { members } from '../../operations';
import { editsBelowCards, hasDefaultPatient, memberTitle, namesWhatIsDeleted } from '../../rules';
import { useFaceCheck } from '../faceCheck';
import { newsOfDeleted } from '../hostNews';
import { clearedUp, MemberListSpace, useMemberList } from '../MemberListSpace';
import type { MemberInfo } from '../member';
import { CardRow, EditStrip, IdentityCard, VerifyBanner } from './DetailViews';
import { type BoundCard, type DetailRecord, listedPart, loadDetail, withoutCards } from './detailRecord';

const confirmed = async ({ showDialog }: Service, text: string) =>
  (await showDialog({ text, buttons: ['取消', '确定'], outsideButton: 0 })) === 1;

export function MemberDetailPage({ route }: ScreenProps<'MemberDetailPage'>) {
  const { service, launch, send, showError, host, toast } = useService();
  const { item } = route.params;
  const { pid } = item;
  const { data: list } = useMemberList();
  const listed = list?.find(known => known.pid === pid);
  const member = listed ?? item;
  const closeScreen = useCloseScreen();
  const navigate = useNavigate();
  const checkFace = useFaceCheck();
  const [deleted, setDeleted] = useState<readonly string[]>([]);
  const title = memberTitle(service);

  const detail = useLoad(async () => withData(await loadDetail(service, pid)), [pid]);
  const { data } = detail;
  useEffect(() => {
    if (data) MemberListSpace.actionsFor(service).change(pid, listedPart(withoutCards(data, deleted)));
  }, [service, pid, data, deleted]);

  // A member who is missing from the list has been deleted. This check works even if the delete response was lost.
  const isDeleted = !!list && !listed;
  // biome-ignore lint/correctness/useExhaustiveDependencies: leave the screen only once
  useEffect(() => {
    if (isDeleted) closeScreen();
  }, [isDeleted]);

  const deleteMember = useSubmit(async () => {
    const text = `删除${title}后，将无法查看该${title}的病历信息，删除后将无法恢复，确定要删除吗？`;
    if (!(await confirmed(service, text))) return;
    const fields = { userId: launch.userId, pids: [pid], ...(namesWhatIsDeleted(service) && { pid }) };
    const onSuccess = newsOfDeleted(service, member);
    const result = await clearedUp(service, send(members.DeletePatient, fields, { onSuccess }));
    if (!result.ok) return showError(result);
    toast('删除成功!');
    MemberListSpace.actionsFor(service).remove(pid);
  });
  useHeader({ title: `${title}详情`, rightButton: [`删除${title}`, deleteMember] });

  const deleteCard = useSubmit(async ({ id, cardNo }: BoundCard) => {
    const text = '删除该卡后，将会删除手机上所有和该卡相关的就诊信息。确定要删除吗？';
    if (!(await confirmed(service, text))) return;
    const { app, plat } = launch;
    const fields = { app, plat, bindCardId: id, ...(namesWhatIsDeleted(service) && { pid }) };
    const card = namesWhatIsDeleted(service) ? { cardNo } : '删除医疗卡';
    const onSuccess = () => {
      deleteAllFiles();
      host.send('addOrDeleteCard', card);
    };
    const result = await clearedUp(service, send(members.DeleteCard, fields, { onSuccess }), onSuccess);
    // Deleting a card must also delete all reports saved on the phone. If the request's outcome is unknown, the card
    // may have been deleted, so delete the reports to be safe.
    if (isOutcomeUnknown(result)) deleteAllFiles();
    if (!result.ok) return showError(result);
    toast('删除成功!');
    setDeleted(before => [...before, id]);
  });

  const page = (record?: DetailRecord) => {
    const cards = record && withoutCards(record, deleted).listCardVos;
    const edit = () => navigate('EditPersonDataPage', { item: member, detail: record });
    return (
      <ScrollPage>
        {!!cards?.length && <VerifyBanner member={member} verify={() => checkFace(member)} />}
        <IdentityCard member={member} cardCount={cards ? cards.length : numberOf(member.bindCardCount)}>
          {!editsBelowCards(service) && <EditStrip onPress={edit} />}
        </IdentityCard>
        {cards?.map(card => (
          <CardRow key={card.id} card={card} remove={() => deleteCard(card)} />
        ))}
        {editsBelowCards(service) && (
          <AddButton icon={SquarePen} text={`查看/修改${title}信息`} onPress={edit} />
        )}
        <AddButton text="绑定医疗卡" onPress={() => navigate('CardList', { patient: member })} />
        {hasDefaultPatient(service) && <DefaultPatient member={member} />}
      </ScrollPage>
    );
  };
  return (
    <Loaded load={detail} refused={page()}>
      {page}
    </Loaded>
  );
}

/** The switch that makes the member the default patient for booking consultations. */
function DefaultPatient({ member }: { member: MemberInfo }) {
  const { service, launch, send, showError, host, toast } = useService();
  const [asked, setAsked] = useState<boolean>();
  const change = useSubmit(async (on: boolean) => {
    setAsked(on);
    const { app, userId } = launch;
    const isDefault = on ? '1' : '0';
    const fields = { app, userId, pid: member.pid, isDefault };
    const onSuccess = (done: unknown) => {
      if (Number(done)) host.send('resetDefaultPatient', { ...member, isDefault });
    };
    const result = await clearedUp(service, send(members.Editdefaultpatient, fields, { onSuccess }));
    const done = result.ok && !!Number(result.data);
    if (result.ok) toast(done ? '设置成功' : '设置失败');
    else showError(result, undefined, []);
    if (done) MemberListSpace.actionsFor(service).change(member.pid, { isDefault });
    setAsked(undefined);
  });
  return (
    <FormGroup>
      <SwitchRow
        label="设置为默认就诊患者"
        description="每次在线复诊申请默认选择该患者"
        value={asked ?? member.isDefault === '1'}
        onChange={change}
      />
    </FormGroup>
  );
}
