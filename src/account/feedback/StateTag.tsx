import { Tag } from '../../trelliskit/views';
import { type FeedbackQuestion, questionStates } from './question';

/** How far a question has come. */
export function StateTag({ questionStatus }: Pick<FeedbackQuestion, 'questionStatus'>) {
  const state = questionStates[questionStatus as keyof typeof questionStates];
  return state ? <Tag text={state[0]} color={state[1]} /> : null;
}
