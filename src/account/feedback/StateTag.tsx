import { Tag } from '../../trelliskit/views';
import { type FeedbackQuestion, questionStates } from './question';

/** Shows the status of a feedback question as a tag. */
export function StateTag({ questionStatus }: Pick<FeedbackQuestion, 'questionStatus'>) {
  const state = questionStates[questionStatus as keyof typeof questionStates];
  return state ? <Tag text={state[0]} color={state[1]} /> : null;
}
