import { useState } from 'react';
import { timeStamp } from '../../trelliskit/rules/dates';
import type { QuestionnaireResult } from './purposes';

/**
 * The questionnaires that were filled in for an application, by the patient and the purpose: who goes back to an
 * earlier choice finds its answers again. Nothing of them is kept beyond the form.
 */
export function useQuestionnaires() {
  const [cacheQuestionId] = useState(timeStamp);
  const [results, setResults] = useState<Readonly<Record<string, QuestionnaireResult>>>({});
  const keyOf = (pid: string, purpose: string) => JSON.stringify([pid, purpose]);
  return {
    /** Tells the platform's page which application it is for. */
    cacheQuestionId,
    of: (pid: string, purpose: string) => results[keyOf(pid, purpose)],
    keep: (pid: string, purpose: string, result: QuestionnaireResult) =>
      setResults(known => ({ ...known, [keyOf(pid, purpose)]: result })),
  };
}
