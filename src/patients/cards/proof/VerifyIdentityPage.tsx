import { useRef } from 'react';
import type { Result } from '../../../trelliskit/request';
import { useHeader } from '../../../trelliskit/screens/header';
import { useLoad } from '../../../trelliskit/screens/load';
import { type ScreenProps, useNavigate } from '../../../trelliskit/screens/navigation';
import { ErrorView, LoadingCanBack } from '../../../trelliskit/screens/states';
import { useService } from '../../../trelliskit/service';
import { getrandomverifyqs, type Question } from '../BindCardService';
import { NOT_BOUND, NOT_FOUND } from './answers';
import { QuestionPage } from './QuestionPage';
import { Refusal } from './Refusal';

/** Shows the first of two questions that verify the patient's identity. */
export function VerifyIdentityPage({ route }: ScreenProps<'VerifyIdentityPage'>) {
  const service = useService();
  const record = route.params.params;
  const navigate = useNavigate();
  useHeader({ title: '核实身份信息' });
  /** Caches the questions so that they stay the same after a reload. The platform picks them at random. */
  const drawn = useRef<Result<Question[]>>(undefined);
  const { data, failure, loading, reload } = useLoad(async () => {
    const result = drawn.current ?? (await getrandomverifyqs(service, record));
    if (result.ok) drawn.current = result;
    return result;
  }, [record]);

  const [first, second] = data ?? [];
  if (first && second) {
    const goOn = (questionAnswer: string) => {
      // Pass the first answer to `QuestionTwoPage`, which submits both answers. This question is always number "1".
      const answer = { questionNo: '1', questionAnswer };
      navigate('QuestionTwoPage', {
        params: { questionAnswer: answer, otherParams: record, OtherQuestion: second },
      });
    };
    return <QuestionPage question={first} next="下一步" answered={goOn} />;
  }
  if (loading) return <LoadingCanBack />;
  if (failure && !NOT_FOUND.includes(failure.code)) return <ErrorView failure={failure} onRetry={reload} />;
  return <Refusal text={NOT_BOUND} />;
}
