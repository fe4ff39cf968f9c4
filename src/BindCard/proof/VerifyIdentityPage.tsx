import { useLoad } from '../../trelliskit/data';
import { ask } from '../../trelliskit/overlay';
import { useHeader, useLeave, useOpen } from '../../trelliskit/service';
import { Loaded, LoadingCanBack } from '../../trelliskit/views';
import { type BindCardRecord, getrandomverifyqs } from '../BindCardService';
import { NOT_BOUND } from './answers';
import { QuestionPage } from './QuestionPage';

/** The first of two questions that only the patient can answer. */
export function VerifyIdentityPage({ route }: { route: { params: { params: BindCardRecord } } }) {
  const record = route.params.params;
  const open = useOpen();
  const leave = useLeave();
  useHeader({ title: '核实身份信息' });
  const questions = useLoad(async () => {
    const answer = await getrandomverifyqs(record);
    const refused = answer.ok ? (answer.data?.length ?? 0) < 2 : answer.code !== '';
    if (refused) ask({ text: NOT_BOUND, buttons: ['好的'] }).then(() => leave());
    return answer;
  }, [record]);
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
          <LoadingCanBack />
        )
      }
    </Loaded>
  );
}
