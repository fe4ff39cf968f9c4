import CircleAlert from 'lucide-react-native/icons/circle-alert';
import { useHeader } from '../../../trelliskit/screens/header';
import { useLoad } from '../../../trelliskit/screens/load';
import type { ScreenProps } from '../../../trelliskit/screens/navigation';
import { useLeave, useOpen } from '../../../trelliskit/screens/navigation';
import { Button } from '../../../trelliskit/views';
import { Loaded, StateView } from '../../../trelliskit/views/states';
import { getrandomverifyqs } from '../BindCardService';
import { NOT_BOUND } from './answers';
import { QuestionPage } from './QuestionPage';

/** The first of two questions that only the patient can answer. */
export function VerifyIdentityPage({ route }: ScreenProps<'VerifyIdentityPage'>) {
  const record = route.params.params;
  const open = useOpen();
  const leave = useLeave();
  useHeader({ title: '核实身份信息' });
  const questions = useLoad(() => getrandomverifyqs(record), [record]);

  const refusal = (
    <StateView
      icon={CircleAlert}
      title={NOT_BOUND}
      action={<Button text="好的" kind="main" press={() => leave()} />}
    />
  );
  if (questions.failed?.code) return refusal;
  return (
    <Loaded load={questions}>
      {([first, second]) =>
        first && second ? (
          <QuestionPage
            question={first}
            next="下一步"
            answered={questionAnswer => {
              // The platform knows the first question by its place, the second by its own number.
              const params = {
                questionAnswer: { questionNo: '1', questionAnswer },
                otherParams: record,
                OtherQuestion: second,
              };
              open('QuestionTwoPage', { params });
            }}
          />
        ) : (
          refusal
        )
      }
    </Loaded>
  );
}
