import { Tag } from '../../trelliskit/views';
import { type FeedbackQuestion, questionStatusTags } from './question';

export function StatusTag({ questionStatus }: Pick<FeedbackQuestion, 'questionStatus'>) {
  const statusTag = questionStatusTags[questionStatus as keyof typeof questionStatusTags];
  return statusTag ? <Tag text={statusTag[0]} color={statusTag[1]} /> : null;
}
