import { Tag } from '../../trelliskit/views';
import { type FeedbackQuestion, questionStatusTags } from './question';

/** Shows the status of a feedback question as a tag. */
export function StatusTag({ questionStatus }: Pick<FeedbackQuestion, 'questionStatus'>) {
  const statusTag = questionStatusTags[questionStatus as keyof typeof questionStatusTags];
  return statusTag ? <Tag text={statusTag[0]} color={statusTag[1]} /> : null;
}
