import SquarePen from 'lucide-react-native/icons/square-pen';
import { useEffect, useState } from 'react';
import { deleteAllFiles } from '../../../trelliskit/device/files';
import { FormGroup, SwitchRow } from '../../../trelliskit/form';
import { numberOf } from '../../../trelliskit/rules/json';
import { failWithoutData, isOutcomeUnknown, success } from '../../../trelliskit/rules/result';
import { useHeader } from '../../../trelliskit/screens/header';
import { useLoad } from '../../../trelliskit/screens/load';
import { type ScreenProps, useCloseScreen, useNavigate } from '../../../trelliskit/screens/navigation';
import { Loaded } from '../../../trelliskit/screens/states';
import { type Service, useService } from '../../../trelliskit/service';
import { useSubmit } from '../../../trelliskit/service/hooks';
import { AddButton, ScrollPage } from '../../../trelliskit/views';
import { memberOperations } from '../../operations';
import {
  hasEditButtonBelowCards,
  memberTerm,
  sendsDeletionDetails,
  supportsDefaultPatient,
} from '../../rules';
import { useFaceCheck } from '../faceCheck';
import { createDeletionHandler } from '../hostNotifications';
import { type MemberInfo, receivedRecordOf, withDocumentsFrom } from '../member';
import { memberListStore, reconcileIfOutcomeUnknown, useMemberList } from '../memberListStore';
import { BoundCardRow, EditButton, IdentityPanel, VerifyBanner } from './DetailViews';
import {
  type BoundCard,
  loadMemberDetail,
  type MemberDetail,
  memberListFieldsOf,
  withoutDeletedCards,
} from './detailRecord';

const confirmDeletion = async ({ showDialog }: Service, text: string, title?: string) =>
  (await showDialog({ title, text, buttons: ['取消', '确定'], outsidePressButtonIndex: 0 })) === 1;

export function MemberDetailPage({ route }: ScreenProps<'MemberDetailPage'>) {
  const { service, launch, send, showError, host, busy, toast } = useService();
  const { item } = route.params;
  const { pid } = item;
  const { data: memberList } = useMemberList();
  const listedMember = memberList?.find(entry => entry.pid === pid);
  const member = listedMember ?? item;
  const closeScreen = useCloseScreen();
  const navigate = useNavigate();
  const checkFace = useFaceCheck();
  const [deletedCardIds, setDeletedCardIds] = useState<readonly string[]>([]);
  const termForMember = memberTerm(service);
  const extraDeletionFields = sendsDeletionDetails(service) ? { pid } : {};

  const detail = useLoad(async () => failWithoutData(await loadMemberDetail(service, pid)), [pid]);
  const { data: loadedDetail } = detail;
  useEffect(() => {
    if (loadedDetail)
      memberListStore
        .actionsFor(service)
        .updateMember(pid, memberListFieldsOf(withoutDeletedCards(loadedDetail, deletedCardIds)));
  }, [service, pid, loadedDetail, deletedCardIds]);

  // A member who is missing from the list has been deleted. This check works even if the delete response was lost.
  const isDeleted = !!memberList && !listedMember;
  // biome-ignore lint/correctness/useExhaustiveDependencies: leave the screen only once
  useEffect(() => {
    if (isDeleted) closeScreen();
  }, [isDeleted]);

  const deleteMember = useSubmit(async () => {
    const text = `删除${termForMember}后，将无法查看该${termForMember}的病历信息，删除后将无法恢复，确定要删除吗？`;
    if (!(await confirmDeletion(service, text, member.name))) return;
    const fields = { userId: launch.userId, pids: [pid], ...extraDeletionFields };
    const onSuccess = createDeletionHandler(service, member);
    const result = await reconcileIfOutcomeUnknown(
      service,
      send(memberOperations.DeletePatient, fields, { onSuccess }),
    );
    if (!result.ok) return showError(result);
    toast('删除成功!');
    memberListStore.actionsFor(service).remove(pid);
  });
  useHeader({ title: `${termForMember}详情`, rightButton: [`删除${termForMember}`, deleteMember] });

  const deleteCard = useSubmit(async ({ id, cardNo }: BoundCard) => {
    const text = '删除该卡后，将会删除手机上所有和该卡相关的就诊信息。确定要删除吗？';
    if (!(await confirmDeletion(service, text))) return;
    const { app, plat } = launch;
    const fields = { app, plat, bindCardId: id, ...extraDeletionFields };
    const payload = sendsDeletionDetails(service) ? { cardNo } : '删除医疗卡';
    const onSuccess = () => {
      deleteAllFiles();
      host.send('addOrDeleteCard', payload);
    };
    const result = await reconcileIfOutcomeUnknown(
      service,
      send(memberOperations.DeleteCard, fields, { onSuccess }),
      onSuccess,
    );
    // Deleting a card must also delete all reports saved on the phone. If the request's outcome is unknown, the card
    // may have been deleted, so delete the reports to be safe.
    if (isOutcomeUnknown(result)) deleteAllFiles();
    if (!result.ok) return showError(result);
    toast('删除成功!');
    setDeletedCardIds(previous => [...previous, id]);
  });

  const editMember = useSubmit(async (memberDetail?: MemberDetail) => {
    // The form sends the health details back. Load them again after a change, or saving would restore the old ones.
    const result = detail.stale ? await busy(loadMemberDetail(service, pid)) : success(memberDetail);
    if (!result.ok && isOutcomeUnknown(result)) return showError(result);
    const latestDetail = result.ok ? result.data : undefined;
    navigate('EditPersonDataPage', { item: withDocumentsFrom(latestDetail, member), detail: latestDetail });
  });

  const renderPage = (memberDetail?: MemberDetail) => {
    const cards = memberDetail && withoutDeletedCards(memberDetail, deletedCardIds).listCardVos;
    const openEditForm = () => editMember(memberDetail);
    return (
      <ScrollPage>
        {!!cards?.length && <VerifyBanner member={member} onVerify={() => checkFace(member)} />}
        <IdentityPanel member={member} cardCount={cards ? cards.length : numberOf(member.bindCardCount)}>
          {!hasEditButtonBelowCards(service) && <EditButton onPress={openEditForm} />}
        </IdentityPanel>
        {cards?.map(card => (
          <BoundCardRow key={card.id} card={card} onDelete={() => deleteCard(card)} />
        ))}
        {hasEditButtonBelowCards(service) && (
          <AddButton icon={SquarePen} text={`查看/修改${termForMember}信息`} onPress={openEditForm} />
        )}
        <AddButton text="绑定医疗卡" onPress={() => navigate('CardList', { patient: member })} />
        {supportsDefaultPatient(service) && <DefaultPatientSwitch member={member} />}
      </ScrollPage>
    );
  };
  return (
    <Loaded load={detail} refusedContent={renderPage()}>
      {renderPage}
    </Loaded>
  );
}

/** The switch that makes the member the default patient for booking consultations. */
function DefaultPatientSwitch({ member }: { member: MemberInfo }) {
  const { service, launch, send, showError, host, toast } = useService();
  const [pendingValue, setPendingValue] = useState<boolean>();
  const changeDefaultPatient = useSubmit(async (isSelected: boolean) => {
    setPendingValue(isSelected);
    const { app, userId } = launch;
    const isDefault = isSelected ? '1' : '0';
    const fields = { app, userId, pid: member.pid, isDefault };
    const onSuccess = (data: unknown) => {
      if (Number(data)) host.send('resetDefaultPatient', { ...receivedRecordOf(member), isDefault });
    };
    const result = await reconcileIfOutcomeUnknown(
      service,
      send(memberOperations.Editdefaultpatient, fields, { onSuccess }),
    );
    const isSaved = result.ok && !!Number(result.data);
    if (result.ok) toast(isSaved ? '设置成功' : '设置失败');
    else showError(result, undefined, []);
    if (isSaved) memberListStore.actionsFor(service).updateMember(member.pid, { isDefault });
    setPendingValue(undefined);
  });
  return (
    <FormGroup>
      <SwitchRow
        label="设置为默认就诊患者"
        description="每次在线复诊申请默认选择该患者"
        value={pendingValue ?? member.isDefault === '1'}
        onChange={changeDefaultPatient}
      />
    </FormGroup>
  );
}
