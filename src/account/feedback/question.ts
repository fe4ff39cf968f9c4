import { listParser, numberOf, recordParser, textOf } from '../../trelliskit/rules/json';

const asSent = (raw: unknown) => raw;

export const readClasses = listParser(recordParser({ classId: asSent, className: textOf }));
/** A question category, used both for frequently asked questions and for the user's own feedback. */
export type CommonClass = ReturnType<typeof readClasses>[number];

const question = {
  questionId: asSent,
  orderNo: textOf,
  questionStatus: numberOf,
  content: textOf,
  createTime: textOf,
  score: asSent,
  /** The platform's display text for the rating. */
  appraiseText: textOf,
};
export const readQuestions = listParser(recordParser(question));
/** A feedback question submitted by the user. */
export type FeedbackQuestion = ReturnType<typeof readQuestions>[number];

const readPictures = (raw: unknown) =>
  listParser(recordParser({ attachUrl: textOf }))(raw)
    .map(({ attachUrl }) => attachUrl)
    .filter(Boolean);

const readAnswer = recordParser({
  type: numberOf,
  content: textOf,
  attachs: readPictures,
  createTime: textOf,
});
/** A reply to a feedback question, from the user or from customer service. */
export type FeedbackAnswer = ReturnType<typeof readAnswer>;

export const readDetail = recordParser({
  ...question,
  className: textOf,
  hospitalName: textOf,
  cartNum: textOf,
  contcat: textOf,
  attachs: readPictures,
  answers: listParser(readAnswer),
});
export type FeedbackQuestionDetail = ReturnType<typeof readDetail>;

const WAITING = 1;
export const CLOSED = 3;

export const questionStates = {
  [WAITING]: ['待回复', 'orange'],
  2: ['已回复', 'green'],
  [CLOSED]: ['已关闭', 'grey'],
} as const;

export const ratedText = ({ appraiseText }: FeedbackQuestion) =>
  appraiseText ? `已评价：${appraiseText}` : '已评价';

/**
 * Returns a question's rating state: "rated", "open" (not rated yet), or `undefined` (no reply to rate yet). An empty
 * or zero `score` means that the user has not rated the reply.
 */
export function ratingOf({ questionStatus, score }: FeedbackQuestion): 'rated' | 'open' | undefined {
  if (questionStatus === WAITING) return undefined;
  return score === '' || score === 0 ? 'open' : 'rated';
}
