import { useState } from 'react';
import { toRelatedRecords } from '../../choosing';
import { isAccountHolder, type MemberInfo, memberOperations, parseMember } from '../../patients';
import { useHostEvent } from '../../trelliskit/host/useHostEvent';
import { usePhotos } from '../../trelliskit/photos';
import { isSameValue, listParser } from '../../trelliskit/rules/json';
import { UNSAVED_WARNING, useHeader } from '../../trelliskit/screens/header';
import { useService } from '../../trelliskit/service';
import { useMount } from '../../trelliskit/service/hooks';
import type { HomeVisitForm, PatientCondition, VisitDetails } from './order';
import { useQuestionnaires } from './useQuestionnaires';

const MAX_PHOTOS = 10;

const EMPTY_CONDITION: PatientCondition = {
  clearMind: '',
  accompanied: '',
  illnessDesc: '',
  hospitalVisits: [],
};

/**
 * Holds what the user enters in the application form for a nurse's home visit. Preselects the account holder as the
 * patient, if the account holder has a hospital card. Also sets the screen's header, which asks for confirmation before
 * the user leaves unsaved input.
 */
export function useApplicationInput(title: string) {
  const { launch, call, showError } = useService();
  const [accountHolder, setAccountHolder] = useState<MemberInfo>();
  const [member, setMember] = useState<MemberInfo>();
  const [patientCondition, setPatientCondition] = useState(EMPTY_CONDITION);
  const photos = usePhotos(MAX_PHOTOS);
  const questionnaires = useQuestionnaires(member);
  const [visitDetails, setVisitDetails] = useState<VisitDetails>({ time: '' });
  const [agreed, setAgreed] = useState(false);

  const form: HomeVisitForm = { ...visitDetails, ...patientCondition, member };
  const changeVisitDetails = (changes: Partial<VisitDetails>) =>
    setVisitDetails(previous => ({ ...previous, ...changes }));
  const changeCondition = (changes: Partial<PatientCondition>) =>
    setPatientCondition(previous => ({ ...previous, ...changes }));
  const selectMember = (selectedMember: MemberInfo) => {
    setMember(selectedMember);
    // The attached assessment and hospital visits are the previous member's records.
    if (selectedMember.pid !== member?.pid) changeCondition({ assessment: undefined, hospitalVisits: [] });
  };

  const hasConditionInput = photos.photos.length > 0 || !isSameValue(patientCondition, EMPTY_CONDITION);
  const hasVisitInput = !!(form.address || form.time || form.optionalConsumables?.consumableArr.length);
  // `questionnaires.list` lacks the answers given for previously selected members, so a change of member also counts as
  // input.
  const hasChangedMember = member !== accountHolder;
  const hasInput =
    hasConditionInput ||
    hasChangedMember ||
    hasVisitInput ||
    questionnaires.list.some(({ answer }) => answer);
  useHeader({ title, leaveWarning: hasInput && UNSAVED_WARNING });

  useMount(() => {
    let isCancelled = false;
    const { app, userId } = launch;
    call(memberOperations.GetMemberList, { app, userId }, { parse: listParser(parseMember) }).then(result => {
      if (isCancelled) return;
      if (!result.ok) return showError(result, '无法连接网络，请稍候重试');
      const holder = result.data
        ?.filter(candidate => isAccountHolder(candidate) && candidate.bindCardFlag === '1')
        .at(-1);
      setAccountHolder(holder);
      setMember(previous => previous ?? holder);
    });
    return () => {
      isCancelled = true;
    };
  });
  // Receives the hospital visits to attach. Currently, no button of this form opens the list of visits (`RootRecord`).
  useHostEvent('接收病历', selection => {
    const selectedVisits = toRelatedRecords(selection).filter(({ isVisit }) => isVisit);
    changeCondition({ hospitalVisits: selectedVisits.map(({ requestFields }) => requestFields) });
  });

  return {
    form,
    selectMember,
    changeVisitDetails,
    changeCondition,
    photos,
    questionnaires,
    agreed,
    setAgreed,
  };
}
