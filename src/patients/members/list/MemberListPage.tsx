import { useEffect, useState } from 'react';
import { useHeader } from '../../../trelliskit/screens/header';
import { useNavigate } from '../../../trelliskit/screens/navigation';
import { Loaded } from '../../../trelliskit/screens/states';
import { useService } from '../../../trelliskit/service';
import { useMount } from '../../../trelliskit/service/hooks';
import { AddButton, Notice, ScrollPage } from '../../../trelliskit/views';
import { addMemberText, explainsMemberList, memberTitle, sharesRecords } from '../../rules';
import { useFaceCheck } from '../faceCheck';
import { MemberListSpace, useMemberList } from '../MemberListSpace';
import type { MemberInfo } from '../member';
import { BindingHint, NoMembers, SharingNotice } from './ListTexts';
import { MemberRow } from './MemberRow';

const isOn = (value: unknown) => value === true || String(value) === '1';

export function MemberListPage() {
  const { service, launch, launchText, host, showDialog } = useService();
  const navigate = useNavigate();
  const checkFace = useFaceCheck();
  const list = useMemberList();
  // The list has two special modes: selecting a member and verifying a member's face. Launch parameters turn them on.
  // `useState` keeps the mode fixed while the screen is open.
  const [selecting] = useState(() => launchText('mineBarCode') === '1');
  const [verifying] = useState(() => launchText('isFace') === '1');
  useHeader({ title: verifying ? '实人认证' : `${memberTitle(service)}列表` });

  const createMember = () => navigate('CreateMemberPage');
  const bindCard = (patient: MemberInfo) => navigate('CardList', { patient });

  useMount(() => {
    MemberListSpace.actionsFor(service).load();
  });
  const loaded = !!list.data;
  // biome-ignore lint/correctness/useExhaustiveDependencies: open these screens after the first load, not on reloads
  useEffect(() => {
    const asked = list.data?.find(({ pid }) => pid === launchText('currentPid'));
    if (asked) bindCard(asked);
    if (loaded && isOn(launch.isCreateNewMember)) createMember();
  }, [loaded]);

  const verify = async (member: MemberInfo) => {
    if (member.bindCardFlag !== '1') {
      const pressed = await showDialog({ text: '您还未绑卡，请先绑卡', buttons: ['取消', '立即绑卡'] });
      if (pressed === 1) bindCard(member);
    } else await checkFace(member);
  };

  const withHint = explainsMemberList(service);
  const createText = addMemberText(service);
  const create = !selecting && <AddButton text={createText} onPress={createMember} />;
  return (
    <Loaded load={list} refused={create ? <ScrollPage>{create}</ScrollPage> : undefined}>
      {members => (
        <ScrollPage load={list}>
          {withHint && !selecting && !verifying && <BindingHint />}
          {!members.length && (
            <NoMembers createText={createText} create={selecting ? undefined : createMember} />
          )}
          {members.length > 0 && selecting && <Notice>{`请选择一位已绑卡的${memberTitle(service)}`}</Notice>}
          {members.length > 0 && !selecting && sharesRecords(service) && <SharingNotice />}
          {members.length > 0 && withHint && create}
          {members.map(member => (
            <MemberRow
              key={member.pid + member.name}
              member={member}
              select={selecting ? () => host.send('selectedOne', { ...member }) : undefined}
              verifying={verifying}
              openDetail={
                selecting || verifying ? undefined : () => navigate('MemberDetailPage', { item: member })
              }
              bindCard={selecting || verifying ? undefined : () => bindCard(member)}
              verify={() => verify(member)}
              share={() => navigate('MRAuthorizationPage', member)}
            />
          ))}
          {members.length > 0 && !withHint && create}
        </ScrollPage>
      )}
    </Loaded>
  );
}
