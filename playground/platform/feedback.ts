import { feedbackEndpoints } from '../../src/account/endpoints';
import type { Account } from './account';
import { hospitalsOf } from './cards';
import { currentTimeText } from './days';
import type { PlatformHandlers } from './handlers';
import { refuse } from './refuse';

type QuestionAndAnswer = readonly [question: string, answer: string];

/** Frequently asked questions by category. */
const commonQuestions: Readonly<Record<string, readonly QuestionAndAnswer[]>> = {
  报告查询: [
    [
      '为什么查不到我的检验报告？',
      '报告审核后才会显示，血常规约2小时，生化约4小时，病理约5个工作日。\n超过时间仍查不到，请核对绑定的医疗卡是否为抽血时使用的卡。',
    ],
    ['可以查多久以前的报告？', '可以查看近三年的报告，更早的请到医院窗口打印。'],
    [
      '报告上的箭头是什么意思？',
      '向上的箭头表示高于参考范围，向下的表示低于参考范围。请由医生结合病情判断。',
    ],
    ['怎样把报告发给家人或外院医生？', '打开报告后，选择右上角的分享。'],
    ['影像胶片打不开，提示“影像正在归档，请稍后再试”怎么办？', '检查后约半小时可以查看影像，请稍后再打开。'],
  ],
  绑卡与就诊人: [
    ['没有就诊卡，怎样绑卡？', '在“绑定医疗卡”中选择“首次就诊”，填写资料后即可建档。'],
    ['可以添加几位家人？', '每个账号最多添加9位就诊人。'],
  ],
  预约复诊: [
    ['哪些人可以预约线上复诊？', '在本院就诊过、已绑卡，并且是账号本人或家人的就诊人。'],
    ['预约后怎样取消？', '在“我的就诊”中打开预约单，选择取消。接诊后不能取消。'],
  ],
  缴费与退费: [
    ['已经付款，为什么仍显示待支付？', '款项到账需要几分钟，请稍后刷新，不要重复支付。'],
    ['退费多久到账？', '退费原路返回，一般需要1至7个工作日。'],
  ],
  '跨院病历授权、共享与取消授权': [
    ['授权后谁能看到我的病历？', '只有为您接诊的医生。'],
    ['怎样取消授权？', '在成员列表中选择“管理授权”，关闭后立即生效。'],
  ],
  药品配送: [
    ['药品多久送到？', '支付后一般1至3天送达，可以在处方订单中查看进度。'],
    ['可以修改收货地址吗？', '支付前可以修改，支付后请联系药房。'],
  ],
  护理服务: [['护士上门前要准备什么？', '请准备好病历和用药清单，并保证有家属陪同。']],
  登录与账号: [
    ['手机号换了怎么办？', '在“我的账号”中选择“修改手机号”。'],
    ['注销账号后，病历会消失吗？', '医院保存的病历不受影响，只是不能再用这个账号查看。'],
  ],
};
const questionClasses = Object.keys(commonQuestions).map((className, index) => ({
  classId: index + 1,
  className,
}));

const ratingTexts = ['', '非常不满意', '不满意', '一般，需要改善', '满意', '非常满意'];

const attachmentsOf = (photos: unknown) =>
  (photos as string[]).map(content => ({ attachUrl: `data:image/jpeg;base64,${content}` }));
const findQuestion = ({ questions }: Account, id: unknown) =>
  questions.find(({ questionId }) => questionId === id);
const refuseUnknown = () => refuse('未找到该问题');

export const feedbackHandlers: PlatformHandlers = {
  endpoints: feedbackEndpoints,
  operations: {
    QuestionCommonType: (_, { members }) => (members.length ? questionClasses : []),
    QuestionTypeDetail: ({ classId }) =>
      (Object.values(commonQuestions)[Number(classId) - 1] ?? []).map(([questionDescription, content]) => ({
        questionDescription,
        content,
      })),
    QuestionType: (_, { members }) => (members.length ? questionClasses : []),
    GetBackMemberList: (_, { members }) =>
      members.flatMap(({ name, listCardVos = [] }) =>
        listCardVos.map(({ cardName, cardNo, hospitalName }) => ({
          name,
          cardTypeName: cardName,
          cardNo,
          hospitalName,
        })),
      ),
    AddFeedBackQustion: (
      { appCode, hospitalNo, attachs, classId, cartNum, contcat, content },
      { questions },
    ) => {
      const hospital = hospitalsOf(String(appCode)).find(entry => entry.hospitalNo === hospitalNo);
      const time = currentTimeText();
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
        className: questionClasses.find(questionClass => questionClass.classId === classId)?.className ?? '',
        hospitalName: hospital?.hospitalName ?? '示范医院',
        cartNum: String(cartNum),
        contcat: String(contcat),
        attachs: attachmentsOf(attachs),
        answers: [],
      });
      return { orderNo };
    },
    QuestionRecoder: (_, { questions }) => questions.map(({ answers, attachs, ...summary }) => summary),
    QuestionDetail: ({ questionId }, account) => findQuestion(account, questionId) ?? refuseUnknown(),
    QuestionGoOnCommit: ({ questionId, content, attachs }, account) => {
      const question = findQuestion(account, questionId);
      if (!question) return refuseUnknown();
      const followUp = {
        type: 1,
        content: String(content),
        attachs: attachmentsOf(attachs),
        createTime: currentTimeText(),
      };
      question.answers.push(followUp);
      question.questionStatus = 1;
      return {};
    },
    QuestionCommitAss: ({ questionId, score }, account) => {
      const question = findQuestion(account, questionId);
      if (!question) return refuseUnknown();
      question.score = Number(score);
      question.appraiseText = ratingTexts[Number(score)] ?? '';
      return {};
    },
  },
};
