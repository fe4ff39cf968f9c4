import { dischargeEndpoints, medicationGuideEndpoints } from '../../src/hospital/endpoints';
import type { Account } from './account';
import { readBase64File } from './file';
import type { PlatformHandlers } from './handlers';
import { guideOf } from './medicineGuides';
import { pageOf } from './pages';

const dischargeMedicines = [
  {
    drugName: '阿司匹林肠溶片',
    drugSpec: '100mg×30片',
    usageQuantity: '每次1片，每日1次，早餐前',
    drugCode: 'H1',
  },
  { drugName: '硫酸氢氯吡格雷片', drugSpec: '75mg×7片', usageQuantity: '每次1片，每日1次', drugCode: 'H2' },
  { drugName: '阿托伐他汀钙片', drugSpec: '20mg×7片', usageQuantity: '每次1片，每晚1次', drugCode: 'H3' },
  {
    drugName: '硝酸甘油片',
    drugSpec: '0.5mg×100片',
    usageQuantity: '每次1片',
    shieldfalg: '1',
    tips: '胸痛时舌下含服1片，5分钟不缓解立即拨打120',
    drugCode: 'H4',
  },
  {
    drugName: '重组甘精胰岛素注射液（预填充笔式注射器，附一次性针头）',
    drugSpec: '3ml:300单位',
    drugCode: 'H5',
  },
].map((drug, index) => ({
  pharmacyWayName: '饭后',
  duration: 14,
  tips: '请按时服药，不要自行停药或加减药量。',
  outpatientFlag: '',
  shieldfalg: index ? '' : '2',
  usageQuantity: '每次12单位，每晚皮下注射',
  ...drug,
}));

export const hospitalStays = Array.from({ length: 3 }, (_, index) => ({
  startDateTime: `202${6 - index}-11-03 09:12:00`,
  endDateTime: `202${6 - index}-11-18 10:00:00`,
  visitType: '1',
  visitDept: ['心脏大血管外科', '骨科', '消化内科'][index],
  diagnosis: ['冠状动脉粥样硬化性心脏病', '右膝半月板损伤', '上消化道出血'][index],
  hospitalName: '示范医院东院区',
  hospitalNo: 'H1',
  patientId: '00328817',
  visitId: `stay-${index}`,
  pdfFileIsExist: index ? '0' : '1',
}));

/**
 * Returns whether the member has discharge records. Only the sample member p-1001 has records. In the "empty" scenario,
 * the account has no members and therefore no records.
 */
const hasDischargeRecords = ({ pid }: Record<string, unknown>, { members }: Account) =>
  pid === 'p-1001' && members.length > 0;

export const dischargeHandlers: PlatformHandlers = {
  endpoints: dischargeEndpoints,
  operations: {
    OutHospiHistory: (fields, account) =>
      pageOf(hasDischargeRecords(fields, account) ? hospitalStays : [], fields),
    OutHospiInfo: ({ visitId }) => (visitId === 'stay-2' ? [] : dischargeMedicines),
    Saveoutmedicinehits: () => '',
    PdfSendmail: () => 'sent',
    PdfDownloadpdf: () => readBase64File('report.pdf'),
  },
};

const recentMedicines = [
  '华法林钠片',
  '重组甘精胰岛素注射液（预填充笔）',
  '硝酸甘油片',
  '布地奈德福莫特罗吸入粉雾剂',
  '阿仑膦酸钠片',
];
const insulins = [
  '门冬胰岛素30注射液',
  '门冬胰岛素注射液',
  '德谷胰岛素注射液',
  '地特胰岛素注射液',
  '精蛋白重组人胰岛素混合注射液（30/70）',
  '生物合成人胰岛素注射液',
];
export const guideHandlers: PlatformHandlers = {
  endpoints: medicationGuideEndpoints,
  operations: {
    kGetlatelyspecialdrug: (fields, account) =>
      hasDischargeRecords(fields, account) ? recentMedicines.map(guideOf) : [],
    kSerachspecialdrug: fields =>
      pageOf(
        [...recentMedicines, ...insulins].filter(name => name.includes(String(fields.criteria))).map(guideOf),
        fields,
      ),
  },
};
