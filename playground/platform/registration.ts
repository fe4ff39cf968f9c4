import { registrationEndpoints } from '../../src/registration/endpoints';
import type { Fields } from '../../src/trelliskit/rules/json';
import { HospitalNo } from '../../src/trelliskit/service/editions';
import { currentTimeText } from './days';
import type { PlatformHandlers } from './handlers';
import { perAccount } from './perAccount';
import { refuse } from './refuse';
import { findPicture, keepPicture } from './uploads';

/** Instructions for triggering different outcomes of first-visit registration in manual testing. */
export const registrationTestCases: readonly { title: string; instruction: string }[] = [
  { title: '证件照片模糊', instruction: '正反面选同一张照片' },
  { title: '拍了别人的证件', instruction: '为林知夏以外的成员建档' },
  { title: '已经在医院办过卡', instruction: '姓名“已办卡”' },
  { title: '审核未通过', instruction: '过敏史或工作单位“未通过”' },
  { title: '审核通过，ID稍后生成', instruction: '过敏史或工作单位“已通过”' },
  { title: '医院没有设置证件、照片和须知', instruction: 'DORAV' },
];

const dictionaryEntries = (type: string, names: readonly string[]) =>
  names.map((dictName, index) => ({ dictCode: `${type}${index}`, dictName }));

const certificateConfig = (documentType: string, frontCallOcrFalg: string, documentBack: string) => ({
  documentType,
  frontCallOcrFalg,
  ocrShow: '请拍摄证件原件，四角完整、文字清晰。<br>避免反光和遮挡，证件须在有效期内。',
  documentFront: '1',
  documentBack,
});

const config = {
  homepageShow:
    '<p>1. 仅限<b>从未在本院就诊</b>的患者；</p><p>2. 请按证件如实填写，提交后无法修改；</p><p>3. 审核通过后生成患者ID，可直接挂号。</p>',
  buildCount: 5,
  certificateDtos: [
    { certificateType: '1', certificateName: '身份证' },
    { certificateType: '6', certificateName: '护照' },
    { certificateType: '8', certificateName: '出生证明' },
  ],
  firstVisitConfigTwoLevelCommonVos: [
    {
      recordPatternType: '1',
      homepageButton: '成人建档',
      uploadDocumentFlag: '1',
      firstVisitConfigTwoLevelVos: [certificateConfig('1', '1', '1'), certificateConfig('6', '0', '0')],
    },
    {
      recordPatternType: '2',
      homepageButton: '儿童建档',
      uploadDocumentFlag: '0',
      firstVisitConfigTwoLevelVos: [certificateConfig('1', '0', '1'), certificateConfig('6', '0', '0')],
    },
    {
      recordPatternType: '3',
      homepageButton: '新生儿建档',
      uploadDocumentFlag: '1',
      firstVisitConfigTwoLevelVos: [certificateConfig('8', '0', '0')],
    },
  ],
  identityInformationShowFlag: '1',
  identityInformationShow:
    '请确认以上为患者本人信息。提交后不能在手机上修改，如有错误须携带原件到建卡窗口更正。',
  informationTopShowFlag: '1',
  informationTopShow: JSON.stringify([
    { recordPatternType: '1', topContent: '请对照证件核对，<b>提交后无法修改</b>' },
    { recordPatternType: '2', topContent: '请填写<b>儿童本人</b>的信息，提交后无法修改' },
  ]),
  buildCommitShowFlag: '0',
  saveTemporarilyFlag: '1',
  patientRecordedShow: '<p>您已在本院办理过就诊卡，无需再次建档，请返回选择“就诊卡”绑定。</p>',
  guideFlag: '2',
  checkedGuidShowFlag: '1',
  checkedGuidShow:
    '一般<b>1个工作日内</b>完成审核，结果会通过短信告知。急需就诊时，请携带身份证原件到门诊一楼建卡窗口办理。',
  rejectGuidShowFlag: '1',
  rejectGuidShow:
    '请携带<b>患者身份证原件</b>，到<b>门诊一楼建卡窗口</b>办理建档。<br>窗口时间：周一至周日 7:30-17:00',
};

/** A minimal hospital configuration: no required photos, no ID document types and no guidance texts. */
const bareConfig = {
  firstVisitConfigTwoLevelCommonVos: [{ recordPatternType: '1', homepageButton: '成人建档' }],
  informationTopShowFlag: '1',
};

const registrationsOf = perAccount((): Map<string, Fields> => new Map());
let lastNumber = 0;

/**
 * Returns a registration's review result. A tester chooses the result by entering "未通过" (rejected) or "已通过" (approved)
 * as the allergy history or employer.
 */
const reviewOf = ({ allergicHistory, organizationName }: Fields) => {
  const inputs = [allergicHistory, organizationName];
  if (inputs.includes('未通过')) return { status: '7', rejectReason: '身份证人像面反光，证件号码无法辨认' };
  return { status: inputs.includes('已通过') ? '6' : '5', rejectReason: '' };
};

export const registrationHandlers: PlatformHandlers = {
  endpoints: registrationEndpoints,
  operations: {
    queryfirstvisitconfig: ({ hospitalNo }) => (hospitalNo === HospitalNo.DORAV ? bareConfig : config),
    Judgefirstvisitnumber: () => '',
    GetfirstvisitByIdcard: () => '',
    gettodayusercallnum: () => '',
    idcardocr: ({ patientCredentFront, patientCredentBack }) =>
      patientCredentFront === patientCredentBack
        ? refuse('照片模糊，未能识别证件，请重新拍摄')
        : {
            patientCredentFront,
            patientName: '林知夏',
            sex: '2',
            identityCard: '110101199203140029',
            birth: '1992-03-14',
            nation: '汉族',
            familyAddress: '云溪市城东区春和街道云栖路88号3幢1802室',
            patientHead: patientCredentFront,
          },
    Whetherregisterorbinding: ({ patientName }) =>
      patientName === '已办卡' ? refuse('该患者已办卡', '3505') : '',
    Getrealtimedict: ({ dictType }) =>
      dictType === '6'
        ? dictionaryEntries('N', ['回族', '汉族', '维吾尔族', '满族'])
        : dictionaryEntries('P', ['教师', '医务人员', '工人', '退休']),
    Uploadfirstvisitpicture: ({ pictureBase64 }, account) => keepPicture(account, pictureBase64),
    Downloadfirstvisitpicture: ({ pictureUrl }, account) =>
      findPicture(account, pictureUrl) ?? refuse('未找到该照片'),
    Insertpatientinformation(fields, account) {
      const firstVisitId = String(fields.firstVisitId || `first-visit-${++lastNumber}`);
      const review = fields.insertType === '1' ? { status: '1' } : reviewOf(fields);
      const lastEditTime = currentTimeText();
      registrationsOf(account).set(firstVisitId, {
        ...fields,
        ...{ firstVisitId, lastEditTime, patientId: '' },
        ...review,
      });
      return firstVisitId;
    },
    Getfirstvisitlist: (_, account) => [...registrationsOf(account).values()].reverse(),
    Getfirstvisitdetail: ({ firstVisitId }, account) =>
      registrationsOf(account).get(String(firstVisitId)) ?? refuse('未找到该登记'),
    Deletefirstvisit({ firstVisitId }, account) {
      registrationsOf(account).delete(String(firstVisitId));
      return '';
    },
    Cancelfirstvisit({ firstVisitId }, account) {
      const registration = registrationsOf(account).get(String(firstVisitId));
      if (!registration) return refuse('未找到该登记');
      registration.status = '3';
      return '';
    },
    /** Simulates a delay in issuing the patient ID: only the second and later requests return the ID. */
    getpatientId({ firstVisitId }, account) {
      const registration = registrationsOf(account).get(String(firstVisitId));
      if (!registration) return refuse('未找到该登记');
      if (registration.wasAsked) registration.patientId = '0008812345';
      registration.wasAsked = true;
      return registration.patientId;
    },
  },
};
