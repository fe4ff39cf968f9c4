import { useRef } from 'react';
import type { Result } from '../../../trelliskit/request';
import { useHeader } from '../../../trelliskit/screens/header';
import { useLoad } from '../../../trelliskit/screens/load';
import { type ScreenProps, useNavigate } from '../../../trelliskit/screens/navigation';
import { ErrorView, LoadingCanBack } from '../../../trelliskit/screens/states';
import { useService } from '../../../trelliskit/service';
import { loadIdentityQuestions, type Question } from '../BindCardService';
import { NOT_BOUND_MESSAGE, PATIENT_NOT_FOUND_ERROR_CODES } from './bindingErrors';
import { CannotBindView } from './CannotBindView';
import { QuestionPage } from './QuestionPage';

/** Shows the first of two questions that verify the patient's identity. */
export function VerifyIdentityPage({ route }: ScreenProps<'VerifyIdentityPage'>) {
  const service = useService();
  const request = route.params.params;
  const navigate = useNavigate();
  useHeader({ title: '核实身份信息' });
  /** Caches the questions so that they stay the same after a reload. The platform picks them at random. */
  const cachedResult = useRef<Result<Question[]>>(undefined);
  const {
    data: questions,
    failure,
    loading,
    reload,
  } = useLoad(async () => {
    const result = cachedResult.current ?? (await loadIdentityQuestions(service, request));
    if (result.ok) cachedResult.current = result;
    return result;
  }, [request]);

  const [firstQuestion, secondQuestion] = questions ?? [];
  if (firstQuestion && secondQuestion) {
    const openSecondQuestion = (questionAnswer: string) => {
      // Pass the first answer to `QuestionTwoPage`, which submits both answers. The first answer always has the number
      // "1", whatever the question's own `questionNo` is.
      const firstAnswer = { questionNo: '1', questionAnswer };
      navigate('QuestionTwoPage', {
        params: { questionAnswer: firstAnswer, otherParams: request, OtherQuestion: secondQuestion },
      });
    };
    return <QuestionPage question={firstQuestion} buttonText="下一步" onAnswer={openSecondQuestion} />;
  }
  if (loading) return <LoadingCanBack />;
  if (failure && !PATIENT_NOT_FOUND_ERROR_CODES.includes(failure.code))
    return <ErrorView failure={failure} onRetry={reload} />;
  return <CannotBindView reason={NOT_BOUND_MESSAGE} />;
}
