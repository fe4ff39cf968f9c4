import { cardEndpoints } from '../../src/patients/endpoints';
import type { Fields } from '../../src/trelliskit/rules/json';
import { themeOf } from '../../src/trelliskit/service/editions';
import { settingEndpoints } from '../../src/trelliskit/service/kitEndpoints';
import { type Account, bindCard } from './account';
import { createSvgUrl } from './drawing';
import type { PlatformHandlers } from './handlers';
import { refuse } from './refuse';

/** Instructions for triggering different outcomes of card binding in manual testing. */
export const cardTestCases: readonly { title: string; instruction: string }[] = [
  { title: '短信验证码', instruction: '任何一步都用 123456，其他视为错误' },
  { title: '医院未开通绑卡', instruction: '更换医院时选择北院区' },
  { title: '医院没有可绑定的卡', instruction: '更换医院时选择体检中心' },
  { title: '初诊建档未开放', instruction: '更换到东院区，再选初诊建档' },
  { title: '医院查不到此卡', instruction: '卡号以 015 结尾' },
  { title: '卡已被其他账号绑定', instruction: '卡号以 074 结尾；PAVEK 以 077 结尾时可以继续绑定' },
  { title: '预留手机号有误', instruction: 'PAVEK 卡号以 000（没有）、104（座机）、069（资料不符）结尾' },
  { title: '医院没有预留手机号', instruction: '为陈立绑定就诊卡（VOMAR）或身份证' },
  { title: '身份问题', instruction: 'NAPEL 身份证：消化内科、周明；陈立的就诊记录查不到' },
  { title: '预留手机号校验', instruction: 'VOMAR 就诊卡：13800001234；18612345678 收不到短信' },
];

export const SMS_CODE = '123456';
const PHONES = ['13800001234', '18612345678', '15400001111'];

const textIcon = (text: string, color: string, width = 80, height = 80) =>
  createSvgUrl(
    width,
    height,
    `<rect width="100%" height="100%" rx="16" fill="${color}"/><text x="50%" y="50%" dy=".35em" text-anchor="middle" font-size="${height / 2}" fill="#fff" font-family="sans-serif">${text}</text>`,
  );

const createCardType = (
  cardType: string,
  cardName: string,
  iconText: string,
  color: string,
  cardSample = '',
) => ({
  cardType,
  cardName,
  cardIcon: textIcon(iconText, color),
  cardSample,
});

const visitCard = createCardType('1', '就诊卡', '诊', '#3B7DD8', textIcon('0012345678', '#3B7DD8', 640, 200));
const firstVisit = createCardType('8', '初诊建档', '初', '#8A6FD1');
const allCards = [
  visitCard,
  createCardType('2', '医保卡', '保', '#2E9E6B'),
  createCardType('4', '区域就诊卡', '区', '#2A9AA8'),
  createCardType('5', '身份证', '证', '#D08A2E'),
  createCardType('6', '体检卡', '检', '#C75C7A'),
  createCardType('7', '健康码', '码', '#3FA34D'),
  firstVisit,
];

/** Returns the sites of an edition's hospital. */
export function hospitalsOf(app: string) {
  const appHospitalNo = app.split('_')[0];
  const name = themeOf(app).HospitalName || '示范医院';
  const hospital = (
    suffix: string,
    campusName: string,
    suportCardTypes: typeof allCards,
    isOpenService = '1',
  ) => ({
    hospitalNo: `${appHospitalNo}${suffix}`,
    hospitalName: `${name}${campusName}`,
    hospitalIcon: '',
    isOpenService,
    suportCardTypes,
  });
  return [
    hospital('', '', allCards),
    hospital('-EAST', '东院区', [visitCard, firstVisit]),
    hospital('-EXAM', '体检中心', []),
    hospital('-NORTH', '北院区', allCards, '0'),
  ];
}

const identityQuestions = [
  {
    questionNo: '4',
    title: '您最近一次在本院就诊的科室是？',
    questionSelectes: ['眼科', '消化内科', '骨科', '以上都不是'],
  },
  {
    questionNo: '7',
    title: '最近一次为您看诊的医生是？',
    questionSelectes: ['周明', '陈思远', '李若兰', '以上都不是'],
  },
];
const correctAnswers = '消化内科 周明';

function bind({ app, pid, cardNo, cardType, hospitalNo, mobile, code, forceFlag }: Fields, account: Account) {
  const cardNumber = String(cardNo);
  const person = account.members.find(entry => entry.pid === pid);
  if (!person) return refuse('未找到该成员', '37');
  if (mobile && code !== SMS_CODE) return refuse('验证码错误，请重新输入', '20');
  if (cardNumber.endsWith('015')) return refuse('未查询到该卡的就诊信息，请核对后重试', '15');
  if (cardNumber.endsWith('074')) return refuse('该卡已被绑定', '74');
  if (cardNumber.endsWith('077') && forceFlag !== '1') {
    return refuse('该卡已被手机号 139****6620 的账号绑定，继续绑定将解除原绑定，是否继续？', '77');
  }
  const { hospitalName = '' } = hospitalsOf(String(app)).find(entry => entry.hospitalNo === hospitalNo) ?? {};
  const { cardName = '身份证' } = allCards.find(entry => entry.cardType === cardType) ?? {};
  bindCard(person, { cardNo: cardNumber, cardName, hospitalName });
  return {};
}

export const cardHandlers: PlatformHandlers = {
  endpoints: cardEndpoints,
  operations: {
    GetHospitalcards: ({ app }) => ({ list: hospitalsOf(String(app)) }),
    BindCard: bind,
    BindCardRILOM: bind,

    GetBindPhone: ({ cardNo, name }) => {
      const number = String(cardNo ?? '');
      if (number.endsWith('000') || name === '陈立') return [];
      if (number.endsWith('104')) return refuse('预留号码不是手机号码', '3104', { mobile: '01088206104' });
      if (number.endsWith('069')) return refuse('资料不符', '69');
      return { mobile: PHONES[0], patPhones: PHONES };
    },
    GetSendcode: ({ mobile }) =>
      mobile === PHONES[1] ? refuse('请由客户端发送短信', '906', { mobile, content: '验证码' }) : '',
    GetValidcode: ({ code }) => (code === SMS_CODE ? 1 : 0),
    Getpatientinhospitalinfo: () => [{ cardNo: '00428710936' }, { cardNo: '00428710999' }],

    Getrandomverifyqs: ({ patientName }) =>
      patientName === '陈立' ? refuse('未查询到就诊记录', '25') : identityQuestions,
    BindIdentity: (fields, account) => {
      const answers = fields.questionAnswers as { questionAnswer: string }[];
      const selectedAnswers = answers.map(({ questionAnswer }) => questionAnswer).join(' ');
      return selectedAnswers === correctAnswers
        ? bind({ ...fields, cardNo: fields.idNo }, account)
        : refuse('回答有误', '50');
    },
  },
};

/** The stand-in platform's responses for `settingEndpoints`: two hospital settings and the list of family members. */
export const settingHandlers: PlatformHandlers = {
  endpoints: settingEndpoints,
  operations: {
    checkhospitalappservice: ({ hospitalNo }) => (String(hospitalNo).endsWith('-EAST') ? 0 : 1),
    gethospbindmode: () => ({ bindMode: '1' }),
    querypatientinfolist: (_, { members }) => members,
  },
};
