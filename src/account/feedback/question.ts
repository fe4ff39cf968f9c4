import { listParser, numberOf, recordParser, textOf } from '../../trelliskit/rules/json';

const keepRaw = (raw: unknown) => raw;

export const parseCategories = listParser(recordParser({ classId: keepRaw, className: textOf }));
/** A question category, used both for frequently asked questions and for the user's own feedback. */
export type QuestionCategory = ReturnType<typeof parseCategories>[number];

const questionFields = {
  questionId: keepRaw,
  orderNo: textOf,
  questionStatus: numberOf,
  content: textOf,
  createTime: textOf,
  score: keepRaw,
  /** The platform's display text for the rating. */
  appraiseText: textOf,
};
export const parseQuestions = listParser(recordParser(questionFields));
export type FeedbackQuestion = ReturnType<typeof parseQuestions>[number];

const parsePictureUrls = (raw: unknown) =>
  listParser(recordParser({ attachUrl: textOf }))(raw)
    .map(({ attachUrl }) => attachUrl)
    .filter(Boolean);

const parseReply = recordParser({
  /** The author: 1 is the user, 2 is customer service. */
  type: numberOf,
  content: textOf,
  attachs: parsePictureUrls,
  createTime: textOf,
});
/** A reply to a feedback question, from the user or from customer service. */
export type FeedbackReply = ReturnType<typeof parseReply>;

export const parseQuestionDetail = recordParser({
  ...questionFields,
  className: textOf,
  hospitalName: textOf,
  cartNum: textOf,
  contcat: textOf,
  attachs: parsePictureUrls,
  answers: listParser(parseReply),
});
export type FeedbackQuestionDetail = ReturnType<typeof parseQuestionDetail>;

/** The values of `questionStatus`. */
export const QuestionStatus = { AwaitingReply: 1, Answered: 2, Closed: 3 } as const;

export const questionStatusTags = {
  [QuestionStatus.AwaitingReply]: ['待回复', 'orange'],
  [QuestionStatus.Answered]: ['已回复', 'green'],
  [QuestionStatus.Closed]: ['已关闭', 'grey'],
} as const;

export const canReplyTo = ({ questionStatus }: FeedbackQuestion) => questionStatus !== QuestionStatus.Closed;

export const ratingText = ({ appraiseText }: FeedbackQuestion) =>
  appraiseText ? `已评价：${appraiseText}` : '已评价';

/**
 * Returns a question's rating status: "rated", "unrated" (not rated yet), or `undefined` (no reply to rate yet). A
 * `score` of "" or 0 means that the user has not rated the reply.
 */
export function ratingStatusOf({ questionStatus, score }: FeedbackQuestion): 'rated' | 'unrated' | undefined {
  if (questionStatus === QuestionStatus.AwaitingReply) return undefined;
  return score === '' || numberOf(score) === 0 ? 'unrated' : 'rated';
}
