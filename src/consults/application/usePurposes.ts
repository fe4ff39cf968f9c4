import { useState } from 'react';
import type { MemberInfo } from '../../patients';
import { busy, toast } from '../../trelliskit/overlay';
import { call, tell } from '../../trelliskit/request';
import { timeStamp } from '../../trelliskit/rules/dates';
import { useSubmit } from '../../trelliskit/screens/hooks';
import { useLoad } from '../../trelliskit/screens/load';
import { useOpen } from '../../trelliskit/screens/navigation';
import { launchText, variables } from '../../trelliskit/session';
import { consults } from '../operations';
import { knowsPatient, type QuestionnaireResult, readPurposes } from './purposes';

/**
 * What a patient comes for, and the questionnaire that goes with it. Its answers are kept by the patient and the
 * purpose: who goes back to an earlier choice finds them again. Nothing of them is kept beyond the form.
 */
export function usePurposes(member?: MemberInfo) {
  const open = useOpen();
  const load = useLoad(
    () => call(consults.NucleicPurpose, { hospitalNo: variables.hospitalNo }, { read: readPurposes }),
    [],
  );
  const [chosen, choose] = useState(0);
  const [answers, setAnswers] = useState<Readonly<Record<string, QuestionnaireResult>>>({});
  /** Tells the platform's page which application it is for. */
  const [cacheQuestionId] = useState(timeStamp);
  const purpose = load.data?.[chosen];
  const key = JSON.stringify([member?.pid, purpose?.visitPurpose]);
  const questionnaire = answers[key];

  const fillIn = useSubmit(async () => {
    if (!purpose) return;
    if (!member) return toast('请选择咨询人');
    const { pid } = member;
    const { hospitalNo, mobile } = variables;
    const place = knowsPatient(purpose)
      ? await busy(call(consults.SelectPatientList, { hospitalNo, patientId: pid }))
      : undefined;
    if (place && !place.ok) tell(place);
    const { questionUrl, questionName } = purpose;
    const name = encodeURIComponent(questionName);
    const address = `${questionUrl}${pid}/${launchText('app')}/1/${name}/${cacheQuestionId}`;
    open('Questionnaire', {
      title: questionName,
      address,
      filled: !!questionnaire,
      patientInfo: place?.ok ? { ...member, place: place.data, mobile } : undefined,
      done({ functionName, value }) {
        const result = { questionStatus: '已填写', questionUrl: address } as const;
        setAnswers(known => ({ ...known, [key]: functionName ? { ...result, rowDatas: value } : result }));
      },
    });
  });
  return { load, chosen, choose, purpose, questionnaire, fillIn };
}
