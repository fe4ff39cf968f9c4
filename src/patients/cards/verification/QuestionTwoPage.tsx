import { useHeader } from '../../../trelliskit/screens/header';
import type { ScreenProps } from '../../../trelliskit/screens/navigation';
import { useService } from '../../../trelliskit/service';
import { useSubmit } from '../../../trelliskit/service/hooks';
import { submitIdentityAnswers } from '../BindCardService';
import { useFinishCardBinding, useOpenMemberDetail } from '../finishCardBinding';
import { showBindingError } from './bindingErrors';
import { QuestionPage } from './QuestionPage';

/** Shows the second identity question and submits both answers. The card is bound if they are correct. */
export function QuestionTwoPage({ route }: ScreenProps<'QuestionTwoPage'>) {
  const service = useService();
  const {
    questionAnswer: firstAnswer,
    otherParams: bindCardRequest,
    OtherQuestion: question,
  } = route.params.params;
  const openMemberDetail = useOpenMemberDetail();
  const finishCardBinding = useFinishCardBinding();
  useHeader({ title: '核实身份信息(二)' });
  const submit = useSubmit(async (questionAnswer: string) => {
    const secondAnswer = { questionNo: question.questionNo, questionAnswer };
    const result = await submitIdentityAnswers(
      service,
      bindCardRequest,
      [firstAnswer, secondAnswer],
      openMemberDetail,
    );
    if (result.ok) finishCardBinding(bindCardRequest.pid, 'opener');
    else await showBindingError(service, result);
  });
  return <QuestionPage question={question} buttonText="提交" onAnswer={submit} />;
}
