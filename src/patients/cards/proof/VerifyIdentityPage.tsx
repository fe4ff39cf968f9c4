import { useHeader } from '../../../trelliskit/screens/header';
import { useLoad } from '../../../trelliskit/screens/load';
import { type ScreenProps, useOpen } from '../../../trelliskit/screens/navigation';
import { FailedView, LoadingCanBack } from '../../../trelliskit/screens/states';
import { useService } from '../../../trelliskit/service';
import { getrandomverifyqs } from '../BindCardService';
import { NOT_BOUND, NOT_FOUND } from './answers';
import { QuestionPage } from './QuestionPage';
import { Refusal } from './Refusal';

/** The first of two questions that only the patient can answer. */
export function VerifyIdentityPage({ route }: ScreenProps<'VerifyIdentityPage'>) {
  const service = useService();
  const record = route.params.params;
  const open = useOpen();
  useHeader({ title: '核实身份信息' });
  const { data, failed, loading, stale, reload } = useLoad(
    () => getrandomverifyqs(service, record),
    [record],
  );

  // After a try the platform asks anew: no question changes while it is being read.
  const isAsking = loading || (stale && !failed);
  const [first, second] = data ?? [];
  if (first && second && !isAsking) {
    const goOn = (questionAnswer: string) => {
      // The platform knows the first question by its place, the second by its own number.
      const answer = { questionNo: '1', questionAnswer };
      open('QuestionTwoPage', {
        params: { questionAnswer: answer, otherParams: record, OtherQuestion: second },
      });
    };
    return <QuestionPage key={first.title} question={first} next="下一步" answered={goOn} />;
  }
  if (isAsking) return <LoadingCanBack />;
  if (failed && !NOT_FOUND.includes(failed.code)) return <FailedView failed={failed} retry={reload} />;
  return <Refusal text={NOT_BOUND} />;
}
