import { useState } from 'react';
import type { MemberInfo } from '../../patients';
import { getCurrentTimestamp } from '../../trelliskit/rules/dates';
import { fieldsOf, textOf } from '../../trelliskit/rules/json';
import { useLoad } from '../../trelliskit/screens/load';
import { useNavigate } from '../../trelliskit/screens/navigation';
import { useService } from '../../trelliskit/service';
import { loadQuestionnaires, type QuestionnaireAnswer, questionnaireUrlOf } from './questionnaires';

/**
 * Loads the questionnaires for a home nursing application and stores the answers separately for each member. Each
 * questionnaire opens as a web page.
 */
export function useQuestionnaires(member: MemberInfo | undefined) {
  const service = useService();
  const navigate = useNavigate();
  const [applicationTimestamp] = useState(getCurrentTimestamp);
  const [answers, setAnswers] = useState<Readonly<Record<string, QuestionnaireAnswer>>>({});
  const answerKeyOf = (index: number) => `${member?.pid} ${index}`;
  const { data, failure, loading, reload } = useLoad(() => loadQuestionnaires(service), []);
  /** True while the list loads. If it fails to load, the user can submit the application without questionnaires. */
  const isAwaitingList = !data && loading;

  const list = (data ?? []).map((definition, index) => ({ definition, answer: answers[answerKeyOf(index)] }));
  const open = (index: number, { pid }: MemberInfo) => {
    const questionnaire = list[index];
    if (!questionnaire) return;
    const { definition, answer } = questionnaire;
    const questionUrl =
      answer?.questionUrl ?? questionnaireUrlOf(service, definition, index, pid, applicationTimestamp);
    navigate('Questionnaire', {
      title: definition.questionTitle,
      url: questionUrl,
      filled: !!answer,
      done: message => {
        const surveyResultId = textOf(fieldsOf(message.data).surveyResultId) || answer?.surveyResultId || '';
        setAnswers(previous => ({ ...previous, [answerKeyOf(index)]: { questionUrl, surveyResultId } }));
      },
    });
  };
  return { list, isAwaitingList, hasLoadingFailed: !data && !loading && !!failure, reload, open };
}
