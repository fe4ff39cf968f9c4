import { useEffect, useState } from 'react';
import { useHeader } from '../../../trelliskit/screens/header';
import { useNavigate } from '../../../trelliskit/screens/navigation';
import { Loaded } from '../../../trelliskit/screens/states';
import { useService } from '../../../trelliskit/service';
import { useMount } from '../../../trelliskit/service/hooks';
import { AddButton, Notice, ScrollPage } from '../../../trelliskit/views';
import { addMemberText, canShareRecords, hasMemberListHint, memberTerm } from '../../rules';
import { useFaceCheck } from '../faceCheck';
import { type MemberInfo, receivedRecordOf } from '../member';
import { memberListStore, useMemberList } from '../memberListStore';
import { MemberListHint, NoMembers, SharingNotice } from './ListTexts';
import { MemberRow } from './MemberRow';

const isFlagSet = (value: unknown) => value === true || String(value) === '1';

export function MemberListPage() {
  const { service, launch, launchText, host, showDialog } = useService();
  const navigate = useNavigate();
  const checkFace = useFaceCheck();
  const memberList = useMemberList();
  // The list has two special modes: selecting a member and verifying a member's face. Launch parameters turn them on.
  // `useState` keeps the mode fixed while the screen is open.
  const [isForSelection] = useState(() => launchText('mineBarCode') === '1');
  const [isForVerification] = useState(() => launchText('isFace') === '1');
  const isForManagement = !isForSelection && !isForVerification;
  useHeader({ title: isForVerification ? '实人认证' : `${memberTerm(service)}列表` });

  const openCreateForm = () => navigate('CreateMemberPage');
  const openCardList = (patient: MemberInfo) => navigate('CardList', { patient });

  useMount(() => {
    memberListStore.actionsFor(service).load();
  });
  const isLoaded = !!memberList.data;
  // biome-ignore lint/correctness/useExhaustiveDependencies: open these screens after the first load, not on reloads
  useEffect(() => {
    const requestedMember = memberList.data?.find(({ pid }) => pid === launchText('currentPid'));
    if (requestedMember) openCardList(requestedMember);
    if (isLoaded && isFlagSet(launch.isCreateNewMember)) openCreateForm();
  }, [isLoaded]);

  const verify = async (member: MemberInfo) => {
    if (member.bindCardFlag === '1') return checkFace(member);
    const buttonIndex = await showDialog({ text: '您还未绑卡，请先绑卡', buttons: ['取消', '立即绑卡'] });
    if (buttonIndex === 1) openCardList(member);
  };

  const hasHint = hasMemberListHint(service);
  const buttonText = addMemberText(service);
  const addButton = !isForSelection && <AddButton text={buttonText} onPress={openCreateForm} />;
  return (
    <Loaded load={memberList} refusedContent={addButton ? <ScrollPage>{addButton}</ScrollPage> : undefined}>
      {members => (
        <ScrollPage load={memberList}>
          {hasHint && isForManagement && <MemberListHint />}
          {members.length === 0 && (
            <NoMembers buttonText={buttonText} onCreate={isForSelection ? undefined : openCreateForm} />
          )}
          {members.length > 0 && (
            <>
              {isForSelection && <Notice>{`请选择一位已绑卡的${memberTerm(service)}`}</Notice>}
              {!isForSelection && canShareRecords(service) && <SharingNotice />}
              {hasHint && addButton}
              {members.map(member => (
                <MemberRow
                  key={member.pid + member.name}
                  member={member}
                  onSelect={
                    isForSelection ? () => host.send('selectedOne', receivedRecordOf(member)) : undefined
                  }
                  isForVerification={isForVerification}
                  onOpenDetail={
                    isForManagement ? () => navigate('MemberDetailPage', { item: member }) : undefined
                  }
                  onBindCard={isForManagement ? () => openCardList(member) : undefined}
                  onVerify={() => verify(member)}
                  onShare={() => navigate('MRAuthorizationPage', member)}
                />
              ))}
              {!hasHint && addButton}
            </>
          )}
        </ScrollPage>
      )}
    </Loaded>
  );
}
