import { registrationEndpoints } from '../../src/registration/endpoints';
import type { Account } from './account';
import type { Answers } from './index';
import { refuse } from './refuse';

type Fields = Record<string, unknown>;

/** How to meet each outcome, for those who try it by hand. */
export const registrationCases: readonly { title: string; how: string }[] = [
  { title: '已经在医院办过卡', how: '姓名“已办卡”' },
  { title: '审核未通过', how: '过敏史或工作单位“未通过”' },
];

const entries = (type: string, names: readonly string[]) =>
  names.map((dictName, index) => ({ dictCode: `${type}${index}`, dictName }));

const certificate = (documentType: string, frontCallOcrFalg: string, documentBack: string) => ({
  documentType,
  frontCallOcrFalg,
  ocrShow: '<p>请将证件放平，四角对齐，避免反光。</p>',
  documentFront: '1',
  documentBack,
});

const sent = new WeakMap<Account, Map<string, Fields>>();
const registrationsOf = (account: Account) => {
  const known = sent.get(account) ?? new Map<string, Fields>();
  sent.set(account, known);
  return known;
};
let made = 0;

export const registrationAnswers: Answers = {
  endpoints: registrationEndpoints,
  operations: {
    queryfirstvisitconfig: () => ({
      buildCount: 5,
      certificateDtos: [
        { certificateType: '1', certificateName: '身份证' },
        { certificateType: '6', certificateName: '护照' },
      ],
      firstVisitConfigTwoLevelCommonVos: [
        {
          recordPatternType: '1',
          homepageButton: '成人建档',
          uploadDocumentFlag: '1',
          firstVisitConfigTwoLevelVos: [certificate('1', '1', '1'), certificate('6', '0', '0')],
        },
      ],
      identityInformationShowFlag: '1',
      identityInformationShow: '<p>请核对患者信息，<b>提交后无法修改</b>。</p>',
      informationTopShowFlag: '1',
      informationTopShow: JSON.stringify([
        { recordPatternType: '1', topContent: '请对照证件核对，<b>提交后无法修改</b>' },
      ]),
      buildCommitShowFlag: '0',
      patientRecordedShow: '<p>您已在本院办理过就诊卡，无需再次建档，请返回选择“就诊卡”绑定。</p>',
      guideFlag: '2',
      checkedGuidShowFlag: '1',
      checkedGuidShow: '一般<b>1个工作日内</b>完成审核，结果会通过短信告知。',
    }),
    Judgefirstvisitnumber: () => '',
    gettodayusercallnum: () => '',
    idcardocr: ({ patientCredentFront }) => ({
      patientCredentFront,
      patientName: '林知夏',
      sex: '2',
      identityCard: '110101199203140029',
      birth: '1992-03-14',
      nation: '汉族',
      familyAddress: '云溪市城东区春和街道云栖路88号3幢1802室',
      patientHead: '',
    }),
    Whetherregisterorbinding: ({ patientName }) =>
      patientName === '已办卡' ? refuse('该患者已办卡', '3505') : '',
    Getrealtimedict: ({ dictType }) =>
      dictType === '6'
        ? entries('N', ['回族', '汉族', '维吾尔族', '满族'])
        : entries('P', ['教师', '医务人员', '工人', '退休']),
    Uploadfirstvisitpicture: ({ pictureType }) => `picture-${pictureType}`,
    Downloadfirstvisitpicture: () => '',
    Insertpatientinformation(fields, account) {
      const firstVisitId = `first-visit-${++made}`;
      const isRefused = [fields.allergicHistory, fields.organizationName].includes('未通过');
      registrationsOf(account).set(firstVisitId, {
        ...fields,
        firstVisitId,
        status: isRefused ? '7' : '5',
        rejectReason: isRefused ? '证件照片不清晰，请重新拍摄' : '',
        patientId: '',
      });
      return firstVisitId;
    },
    Getfirstvisitdetail: ({ firstVisitId }, account) =>
      registrationsOf(account).get(String(firstVisitId)) ?? refuse('未找到该登记'),
    getpatientId: () => '',
  },
};
