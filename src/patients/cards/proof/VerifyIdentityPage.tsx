import { useRef } from 'react';
import type { Answer } from '../../../trelliskit/request';
import { useHeader } from '../../../trelliskit/screens/header';
import { useLoad } from '../../../trelliskit/screens/load';
import { type ScreenProps, useOpen } from '../../../trelliskit/screens/navigation';
import { FailedView, LoadingCanBack } from '../../../trelliskit/screens/states';
import { useService } from '../../../trelliskit/service';
import { getrandomverifyqs, type Question } from '../BindCardService';
import { NOT_BOUND, NOT_FOUND } from './answers';
import { QuestionPage } from './QuestionPage';
import { Refusal } from './Refusal';

/** Shows the first of two identity questions that only the patient can answer. */
export function VerifyIdentityPage({ route }: ScreenProps<'VerifyIdentityPage'>) {
  const service = useService();
  const record = route.params.params;
  const open = useOpen();
  useHeader({ title: '核实身份信息' });
  /** The random questions, cached while the page is open so that going back shows the same question and answer. */
  const drawn = useRef<Answer<Question[]>>(undefined);
  const { data, failed, loading, reload } = useLoad(async () => {
    const answer = drawn.current ?? (await getrandomverifyqs(service, record));
    if (answer.ok) drawn.current = answer;
    return answer;
  }, [record]);

  const [first, second] = data ?? [];
  if (first && second) {
    const goOn = (questionAnswer: string) => {
      // The platform identifies the first question by its position, and the second by its own `questionNo`.
      const answer = { questionNo: '1', questionAnswer };
      open('QuestionTwoPage', {
        params: { questionAnswer: answer, otherParams: record, OtherQuestion: second },
      });
    };
    return <QuestionPage question={first} next="下一步" answered={goOn} />;
  }
  if (loading) return <LoadingCanBack />;
  if (failed && !NOT_FOUND.includes(failed.code)) return <FailedView failed={failed} retry={reload} />;
  return <Refusal text={NOT_BOUND} />;
}
