import { useHeader } from '../../../trelliskit/screens/header';
import type { ScreenProps } from '../../../trelliskit/screens/navigation';
import { useService } from '../../../trelliskit/service';
import { useSubmit } from '../../../trelliskit/service/hooks';
import { bindIdentity } from '../BindCardService';
import { useCardBound, useLookForCard } from '../cardBound';
import { tellWrongAnswers } from './answers';
import { QuestionPage } from './QuestionPage';

/** Shows the second identity question and submits both answers. The card is bound if they are correct. */
export function QuestionTwoPage({ route }: ScreenProps<'QuestionTwoPage'>) {
  const service = useService();
  const { questionAnswer: first, otherParams: record, OtherQuestion: question } = route.params.params;
  const look = useLookForCard();
  const cardBound = useCardBound();
  useHeader({ title: '核实身份信息(二)' });
  const submit = useSubmit(async (questionAnswer: string) => {
    const second = { questionNo: question.questionNo, questionAnswer };
    const result = await bindIdentity(service, record, [first, second], look);
    if (result.ok) cardBound(record.pid, 'opener');
    else await tellWrongAnswers(service, result);
  });
  return <QuestionPage question={question} next="提交" answered={submit} />;
}
