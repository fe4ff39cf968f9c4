import { useEffect, useRef, useState } from 'react';
import { type MemberInfo, receivedRecordOf } from '../../patients';
import { type Result, success } from '../../trelliskit/request';
import { getCurrentTimestamp } from '../../trelliskit/rules/dates';
import { type Fields, fieldsOf } from '../../trelliskit/rules/json';
import { useLoad } from '../../trelliskit/screens/load';
import { useNavigate } from '../../trelliskit/screens/navigation';
import { useService } from '../../trelliskit/service';
import { consultOperations } from '../operations';
import { hasPrefilledQuestionnaire, parsePurposes, type QuestionnaireResult } from './purposes';

/** Reads the patient's location. The platform sends either a plain string or an object with a `place` field. */
const parsePlace = (raw: unknown) => (typeof raw === 'string' ? raw : fieldsOf(raw).place);

/**
 * Manages the selected visit purpose and its questionnaire. While the consultation form is open, each patient has a
 * separate questionnaire result for each purpose.
 */
export function usePurposeSelection(member: MemberInfo | undefined) {
  const { launch, launchText, call, showError, busy } = useService();
  const navigate = useNavigate();
  const purposes = useLoad(
    () => call(consultOperations.NucleicPurpose, { hospitalNo: launch.hospitalNo }, { parse: parsePurposes }),
    [],
  );
  const { loading } = purposes;
  const resolveWait = useRef<(result: Result<unknown>) => void>(undefined);
  useEffect(() => {
    if (!loading) resolveWait.current?.(success());
  }, [loading]);
  /** Waits for the visit purposes if they are still loading. Returns false if the user stops waiting. */
  const waitUntilLoaded = async () => {
    if (purposes.data || !loading) return true;
    const loadPromise = new Promise<Result<unknown>>(resolve => {
      resolveWait.current = resolve;
    });
    return (await busy(loadPromise)).ok;
  };
  const [selectedPurposeName, selectPurpose] = useState('');
  const [questionnaireResults, setQuestionnaireResults] = useState<
    Readonly<Record<string, QuestionnaireResult>>
  >({});
  /** A timestamp that is added to the questionnaire's URL to identify this consultation request. */
  const [requestTimestamp] = useState(getCurrentTimestamp);
  const purpose =
    purposes.data?.find(({ visitPurpose }) => visitPurpose === selectedPurposeName) ?? purposes.data?.[0];
  const resultKey = `${member?.pid} ${purpose?.visitPurpose}`;
  const questionnaireResult: QuestionnaireResult | undefined = questionnaireResults[resultKey];

  /** The member's details for a prefilled questionnaire. Without them, the questionnaire opens empty. */
  const [patientInfo, setPatientInfo] = useState<Fields>();
  const loadPatientInfo = async (selectedMember?: MemberInfo) => {
    setPatientInfo(undefined);
    if (!selectedMember) return;
    const { hospitalNo, mobile } = launch;
    // Unlike other operations, this one expects the member's ID as `patientId`.
    const fields = { hospitalNo, patientId: selectedMember.pid };
    const place = await busy(call(consultOperations.SelectPatientList, fields, { parse: parsePlace }));
    if (place.ok) setPatientInfo({ ...receivedRecordOf(selectedMember), place: place.data, mobile });
    else showError(place, '无法连接网络，请稍候重试');
  };

  const openQuestionnaire = () => {
    if (!purpose || !member) return;
    const { questionUrl, questionName } = purpose;
    const encodedName = encodeURIComponent(questionName);
    const url = `${questionUrl}${member.pid}/${launchText('app')}/1/${encodedName}/${requestTimestamp}`;
    navigate('Questionnaire', {
      title: questionName,
      url,
      filled: !!questionnaireResult,
      patientInfo: hasPrefilledQuestionnaire(purpose) ? patientInfo : undefined,
      done({ functionName, value }) {
        const result = { questionStatus: '已填写', questionUrl: url } as const;
        setQuestionnaireResults(previous => ({
          ...previous,
          [resultKey]: functionName ? { ...result, rowDatas: value } : result,
        }));
      },
    });
  };
  return {
    purposes,
    waitUntilLoaded,
    selectedPurposeName,
    selectPurpose,
    purpose,
    questionnaireResult,
    loadPatientInfo,
    openQuestionnaire,
  };
}
