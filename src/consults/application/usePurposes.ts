import { useEffect, useRef, useState } from 'react';
import { type Result, success } from '../../trelliskit/request';
import { isOutcomeUnknown } from '../../trelliskit/rules/answer';
import { timeStamp } from '../../trelliskit/rules/dates';
import { fieldsOf } from '../../trelliskit/rules/json';
import { useLoad } from '../../trelliskit/screens/load';
import { useNavigate } from '../../trelliskit/screens/navigation';
import { useService } from '../../trelliskit/service';
import { type FormOwner, useStatePerOwner, useSubmit } from '../../trelliskit/service/hooks';
import { consults } from '../operations';
import type { Patient } from './order';
import { knowsPatient, type QuestionnaireResult, readPurposes } from './purposes';

/** Reads the patient's location. The platform sends either a plain string or an object with a `place` field. */
const readPlace = (sent: unknown) => (typeof sent === 'string' ? sent : fieldsOf(sent).place);

/**
 * Manages the selected visit purpose and its questionnaire. While the consultation form is open, each patient has a
 * separate questionnaire result for each purpose. `before` is the purpose to preselect.
 */
export function usePurposes({ member }: Patient, whose: FormOwner, before = '') {
  const { launch, launchText, call, showError, busy } = useService();
  const open = useNavigate();
  const load = useLoad(
    () => call(consults.NucleicPurpose, { hospitalNo: launch.hospitalNo }, { parse: readPurposes }),
    [],
  );
  const { loading, failure } = load;
  const waiting = useRef<(answer: Result<unknown>) => void>(undefined);
  useEffect(() => {
    if (!loading) waiting.current?.(failure ?? success());
  }, [loading, failure]);
  /** Waits for the visit purposes if they are still loading. Returns false if that load fails or the user cancels. */
  const arrive = async () => {
    if (!loading || load.data) return true;
    const arrival = new Promise<Result<unknown>>(done => {
      waiting.current = done;
    });
    return (await busy(arrival)).ok;
  };
  const [chosen, choose] = useStatePerOwner(whose, before);
  const [answers, setAnswers] = useStatePerOwner<Readonly<Record<string, QuestionnaireResult>>>(whose, {});
  /** A timestamp that is added to the questionnaire's URL to identify this consultation request. */
  const [cacheQuestionId] = useState(timeStamp);
  const purpose = load.data?.find(({ visitPurpose }) => visitPurpose === chosen) ?? load.data?.[0];
  const questionnaire = purpose && answers[purpose.visitPurpose];

  const fillIn = useSubmit(async () => {
    if (!purpose || !member) return;
    const { hospitalNo, mobile } = launch;
    const place = knowsPatient(purpose)
      ? await busy(
          call(consults.SelectPatientList, { hospitalNo, patientId: member.pid }, { parse: readPlace }),
        )
      : undefined;
    // Some questionnaires are prefilled with the patient's details, including the location (`place`). If the request
    // for the location gets no answer, the user can try again. If the platform refuses it, leave the location out.
    if (place && !place.ok && isOutcomeUnknown(place)) return showError(place, '无法连接网络，请稍候重试');
    const { questionUrl, questionName, visitPurpose } = purpose;
    const name = encodeURIComponent(questionName);
    const address = `${questionUrl}${member.pid}/${launchText('app')}/1/${name}/${cacheQuestionId}`;
    open('Questionnaire', {
      title: questionName,
      address,
      filled: !!questionnaire,
      patientInfo: place ? { ...member, place: place.ok ? place.data : undefined, mobile } : undefined,
      done({ functionName, value }) {
        const result = { questionStatus: '已填写', questionUrl: address } as const;
        setAnswers(known => ({
          ...known,
          [visitPurpose]: functionName ? { ...result, rowDatas: value } : result,
        }));
      },
    });
  });
  return { load, arrive, chosen, choose, purpose, questionnaire, fillIn };
}
