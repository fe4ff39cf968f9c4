import { createSvgUrl, textLineShapes } from './drawing';

interface Attachment {
  attachUrl: string;
}

interface Message {
  /** The author: 1 is the user, 2 is the support team. */
  type: number;
  content: string;
  attachs?: Attachment[];
  createTime: string;
}

/** A feedback question that a user has sent to the hospital. */
export interface Question {
  questionId: string;
  orderNo: string;
  /** 1 is awaiting a reply, 2 is answered, 3 is closed. */
  questionStatus: number;
  content: string;
  createTime: string;
  score: number | '';
  appraiseText: string;
  className: string;
  hospitalName: string;
  cartNum: string;
  contcat: string;
  attachs: Attachment[];
  answers: Message[];
}

const createAttachment = (shapes: string): Attachment => ({ attachUrl: createSvgUrl(300, 300, shapes) });

const screenshot = createAttachment(
  `<rect width="300" height="300" fill="#cfdcf0"/><rect x="75" y="24" width="150" height="276" rx="16" fill="#fff"/>
<rect x="100" y="62" width="100" height="22" rx="6" fill="#8fabd9"/><circle cx="150" cy="160" r="36" fill="#dbe5f4"/>
${textLineShapes('#a9bddf', [
  [110, 222, 80],
  [125, 242, 50],
])}`,
);
const paperPhoto = createAttachment(
  `<rect width="300" height="300" fill="#e6dccb"/><g transform="rotate(-9 150 160)"><rect x="70" y="50" width="165" height="215" fill="#fffdf8"/>
${textLineShapes('#c4b28f', [
  [92, 80, 70],
  [92, 110, 120],
  [92, 134, 120],
  [92, 158, 96],
  [92, 182, 120],
  [92, 206, 60],
])}</g>`,
);

/** Sample feedback questions. Every new account starts with these questions, except in the "empty" scenario. */
export const questions: Question[] = [
  {
    questionId: 'q-3',
    orderNo: '202612180000183746',
    questionStatus: 2,
    content: '抽血三天了，手机上还是查不到报告，下周复诊要用。',
    createTime: '2026-12-18 09:26',
    score: '',
    appraiseText: '',
    className: '报告查询',
    hospitalName: '示范医院东院区',
    cartNum: '102****8377X',
    contcat: '',
    attachs: [screenshot, paperPhoto],
    answers: [
      { type: 1, content: '就诊人是我母亲，姓欧阳。', createTime: '2026-12-18 09:40' },
      {
        type: 2,
        content: '您好，报告已补传，请在“就诊记录”里下拉刷新后查看。',
        createTime: '2026-12-18 14:05',
      },
    ],
  },
  {
    questionId: 'q-2',
    orderNo: '202612160000181120',
    questionStatus: 1,
    content:
      '给孩子绑卡时提示“未查询到该卡的就诊信息”，但是上周刚在儿科看过病，医生也用这张卡开了药。请问是不是要等几天才能绑定？',
    createTime: '2026-12-16 20:11',
    score: '',
    appraiseText: '',
    className: '绑卡与就诊人',
    hospitalName: '示范医院',
    cartNum: '',
    contcat: '138****1234',
    attachs: [],
    answers: [],
  },
  {
    questionId: 'q-1',
    orderNo: '202611020000143305',
    questionStatus: 3,
    content: '门诊缴费后没有收到电子发票。',
    createTime: '2026-11-02 10:02',
    score: 4,
    appraiseText: '满意',
    className: '缴费与退费',
    hospitalName: '示范医院',
    cartNum: '003****7',
    contcat: '',
    attachs: [],
    answers: [
      { type: 2, content: '发票已重新发送，请查收。', attachs: [screenshot], createTime: '2026-11-02 15:30' },
    ],
  },
];
