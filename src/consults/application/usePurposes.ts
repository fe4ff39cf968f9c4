import { useEffect, useRef, useState } from 'react';
import { type Result, success } from '../../trelliskit/request';
import { timeStamp } from '../../trelliskit/rules/dates';
import { type Fields, fieldsOf } from '../../trelliskit/rules/json';
import { isOutcomeUnknown } from '../../trelliskit/rules/result';
import { useLoad } from '../../trelliskit/screens/load';
import { useNavigate } from '../../trelliskit/screens/navigation';
import { useService } from '../../trelliskit/service';
import { type FormOwner, useStatePerOwner, useSubmit } from '../../trelliskit/service/hooks';
import { consults } from '../operations';
import type { Patient } from './form';
import { isPrefilled, parsePurposes, type QuestionnaireResult } from './purposes';

/** Reads the patient's location. The platform sends either a plain string or an object with a `place` field. */
const parsePlace = (raw: unknown) => (typeof raw === 'string' ? raw : fieldsOf(raw).place);

/**
 * Manages the selected visit purpose and its questionnaire. While the consultation form is open, each patient has a
 * separate questionnaire result for each purpose. `initialPurpose` is the purpose to preselect.
 */
export function usePurposes({ member }: Patient, owner: FormOwner, initialPurpose = '') {
  const { launch, launchText, call, showError, busy } = useService();
  const navigate = useNavigate();
  const load = useLoad(
    () => call(consults.NucleicPurpose, { hospitalNo: launch.hospitalNo }, { parse: parsePurposes }),
    [],
  );
  const { loading, failure } = load;
  const resolveWait = useRef<(result: Result<unknown>) => void>(undefined);
  useEffect(() => {
    if (!loading) resolveWait.current?.(failure ?? success());
  }, [loading, failure]);
  /** Waits for the visit purposes if they are still loading. Returns false if that load fails or the user cancels. */
  const waitUntilLoaded = async () => {
    if (!loading || load.data) return true;
    const loaded = new Promise<Result<unknown>>(resolve => {
      resolveWait.current = resolve;
    });
    return (await busy(loaded)).ok;
  };
  const [selectedPurpose, selectPurpose] = useStatePerOwner(owner, initialPurpose);
  const [questionnaires, setQuestionnaires] = useStatePerOwner<Readonly<Record<string, QuestionnaireResult>>>(
    owner,
    {},
  );
  /** A timestamp that is added to the questionnaire's URL to identify this consultation request. */
  const [requestTimestamp] = useState(timeStamp);
  const purpose = load.data?.find(({ visitPurpose }) => visitPurpose === selectedPurpose) ?? load.data?.[0];
  const questionnaire = purpose && questionnaires[purpose.visitPurpose];

  const openQuestionnaire = useSubmit(async () => {
    if (!purpose || !member) return;
    let patientInfo: Fields | undefined;
    if (isPrefilled(purpose)) {
      const { hospitalNo, mobile } = launch;
      const place = await busy(
        call(consults.SelectPatientList, { hospitalNo, patientId: member.pid }, { parse: parsePlace }),
      );
      // If the request for the location gets no response, the user can try again. If the platform refuses it, leave the
      // location out.
      if (!place.ok && isOutcomeUnknown(place)) return showError(place, '无法连接网络，请稍候重试');
      patientInfo = { ...member, place: place.ok ? place.data : undefined, mobile };
    }
    const { questionUrl, questionName, visitPurpose } = purpose;
    const name = encodeURIComponent(questionName);
    const url = `${questionUrl}${member.pid}/${launchText('app')}/1/${name}/${requestTimestamp}`;
    navigate('Questionnaire', {
      title: questionName,
      address: url,
      filled: !!questionnaire,
      patientInfo,
      done({ functionName, value }) {
        const result = { questionStatus: '已填写', questionUrl: url } as const;
        setQuestionnaires(previous => ({
          ...previous,
          [visitPurpose]: functionName ? { ...result, rowDatas: value } : result,
        }));
      },
    });
  });
  return { load, waitUntilLoaded, selectedPurpose, selectPurpose, purpose, questionnaire, openQuestionnaire };
}
