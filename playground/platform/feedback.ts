import { feedbackEndpoints } from '../../src/account/endpoints';
import { momentOf, momentText } from '../../src/trelliskit/rules/dates';
import type { Account } from './account';
import type { Answers } from './answers';
import { refuse } from './refuse';

const classes = [
  '报告查询',
  '绑卡与就诊人',
  '预约复诊',
  '缴费与退费',
  '跨院病历授权、共享与取消授权',
  '药品配送',
  '护理服务',
  '登录与账号',
].map((className, at) => ({ classId: at + 1, className }));

const common = [
  [
    '为什么查不到我的检验报告？',
    '报告审核后才会显示，血常规约2小时，生化约4小时，病理约5个工作日。\n超过时间仍查不到，请核对绑定的医疗卡是否为抽血时使用的卡。',
  ],
  ['可以查多久以前的报告？', '可以查看近三年的报告，更早的请到医院窗口打印。'],
  ['报告上的箭头是什么意思？', '向上的箭头表示高于参考范围，向下的表示低于参考范围。请由医生结合病情判断。'],
  ['怎样把报告发给家人或外院医生？', '打开报告后，选择右上角的分享。'],
  ['影像胶片打不开，提示“影像正在归档，请稍后再试”怎么办？', '检查后约半小时可以查看影像，请稍后再打开。'],
].map(([questionDescription, content]) => ({ questionDescription, content }));

const opinions = ['', '非常不满意', '不满意', '一般，需要改善', '满意', '非常满意'];

const now = () => momentText(momentOf(new Date()));
const pictures = (sent: unknown) =>
  (sent as string[]).map(content => ({ attachUrl: `data:image/jpeg;base64,${content}` }));
const find = ({ questions }: Account, id: unknown) => questions.find(({ questionId }) => questionId === id);
const unknown = () => refuse('未找到该问题');

export const feedbackAnswers: Answers = {
  endpoints: feedbackEndpoints,
  operations: {
    QuestionCommonType: (_, { members }) => (members.length ? classes : []),
    QuestionTypeDetail: ({ classId }) => (classId === 1 ? common : []),
    QuestionType: (_, { members }) => (members.length ? classes : []),
    GetBackMemberList: (_, { members }) =>
      members.flatMap(({ name, listCardVos = [] }) =>
        listCardVos.map(({ cardName, cardNo, hospitalName }) => ({
          name,
          cardTypeName: cardName,
          cardNo,
          hospitalName,
        })),
      ),
    AddFeedBackQustion: ({ attachs, classId, cartNum, contcat, content }, { questions }) => {
      const time = now();
      const orderNo =
        time.replace(/\D/g, '').padEnd(18 - String(questions.length).length, '0') + questions.length;
      questions.unshift({
        questionId: `q-${orderNo}`,
        orderNo,
        questionStatus: 1,
        content: String(content),
        createTime: time,
        score: '',
        appraiseText: '',
        className: classes.find(known => known.classId === classId)?.className ?? '',
        hospitalName: '示范医院',
        cartNum: String(cartNum),
        contcat: String(contcat),
        attachs: pictures(attachs),
        answers: [],
      });
      return { orderNo };
    },
    QuestionRecoder: (_, { questions }) => questions.map(({ answers, attachs, ...listed }) => listed),
    QuestionDetail: ({ questionId }, account) => find(account, questionId) ?? unknown(),
    QuestionGoOnCommit: ({ questionId, content, attachs }, account) => {
      const question = find(account, questionId);
      if (!question) return unknown();
      const said = { type: 1, content: String(content), attachs: pictures(attachs), createTime: now() };
      question.answers.push(said);
      question.questionStatus = 1;
      return {};
    },
    QuestionCommitAss: ({ questionId, score }, account) => {
      const question = find(account, questionId);
      if (!question) return unknown();
      question.score = Number(score);
      question.appraiseText = opinions[Number(score)] ?? '';
      return {};
    },
  },
};
