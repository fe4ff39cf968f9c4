import type { ReportKind } from '../../src/reports/pages/page/page';
import { checkupOf } from './checkup';
import { drugs, herbs, requestedTests, testResults } from './lists';
import { hostileMarkup } from './markup';

// Sample reports of a made-up patient. The code in sentFields.ts removes the fields that a particular hospital does not
// send.

const signature =
  'iVBORw0KGgoAAAANSUhEUgAAAHgAAAAyCAMAAACgee/qAAAABGdBTUEAALGPC/xhBQAAACBjSFJNAAB6JgAAgIQAAPoAAACA6AAAdTAAAOpgAAA6mAAAF3CculE8AAAABlBMVEX///8AAABVwtN+AAAAAXRSTlMAQObYZgAAAAFiS0dEAIgFHUgAAAAHdElNRQfqDBkHLxcHasx/AAAA+ElEQVRYw+2YyQ7DIAxEmf//6V7SCINt1qlVyXOK2J6HxaCUkkqlUtFCFBdBZC4YMMengvHIqGRyHWtUcMX/IfgF6mQmWGFAqWYZrj+hRsMyLGad7lgubA8+PsfWSZVlTxPcA8NIEm3J90ybDTa4RUuNaiQwwOsxiO0KtUJOTRsZ3KzqgQ2Wvuqyda1tw41pb6gzpOoL1YrPILf3l7WQI+7b95LhavRxe/fGrPtMGV4OejSEYeKI697VPvdE1vlvsdcvEpGz7a14G9vmzp7AwSpXV5eJWFx0BTcS2jK3Q1Ow3kubCC3HT4DkznMjwEHYMG7cf4/Uf+gDaPMBs0rrY4YAAAAldEVYdGRhdGU6Y3JlYXRlADIwMjYtMTItMjVUMDc6NDc6MjIrMDA6MDA7FzTjAAAAJXRFWHRkYXRlOm1vZGlmeQAyMDI2LTEyLTI1VDA3OjQ3OjIyKzAwOjAwSkqMXwAAAABJRU5ErkJggg==';

const baseReport = {
  hospitalNo: '100000001',
  hospitalName: '云溪市第一人民医院',
  hospitalAllName: '云溪市第一人民医院',
  hospitalNameCn: '云溪市第一人民医院',
  patientId: '00328817',
  patientName: '林知夏',
  name: '林知夏',
  visitPatientName: '林知夏',
  sex: '女',
  visitSex: '2',
  patientAge: '34',
  age: '34',
  visitAge: '34',
  dateOfBirth: '1992-03-14',
  nation: '汉族',
  phoneNumberHome: '139****2087',
  mailingAddress: '云溪市清江区柳荫路18号3栋502室',
  serviceAgency: '云溪市清江区柳荫路小学',
  chargeType: '城镇职工医保',
  electronicHealthCard: '10288400177X',
  reportNo: '20261220003157',
  recipeNo: '20261220003157',
  reportName: '血常规+C反应蛋白+生化全套',
  serialNo: '2612203157',
  checkNo: 'US26122031_01',
  pathologyNo: 'B26-10482',
  admissionNo: '0418846',
  inpNo: '0418846',
  visitNo: 'M0418846',
  visitId: 'V202612200088',
  visitType: '0',
  visitDept: '消化内科门诊',
  visitDate: '2026-12-20 09:12:30',
  visitDateTime: '2026-12-20 10:05:00',
  orderingDept: '消化内科门诊',
  reqDept: '消化内科',
  billDept: '消化内科门诊',
  deptName: '消化内科',
  district: '',
  bedLabel: '',
  bedNo: '',
  partFirstClassCode: '0317',
  partFirstClassName: '上腹部',
  requestDoctor: '周明远',
  reportDoctor: '沈嘉禾',
  reviewDoctor: '顾清扬',
  performedDoctorName: '沈嘉禾',
  sampleNurseName: '许若兰',
  billDoctor: '周明远',
  verifiedBy: '程亦凡',
  createBy: '陆小曼',
  doctorUserName: '周明远',
  doctorCode: '2047',
  auditPharmacistName: '程亦凡',
  distributePharmacistName: '陆小曼',
  kdsj: '2026-12-20 09:20:11',
  sampDateTime: '2026-12-20 09:41:00',
  spcmReceivedDateTime: '2026-12-20 09:58:27',
  labPerformedTime: '2026-12-20 10:14:52',
  reportDateTime: '2026-12-20 10:52:06',
  billDateTime: '2026-12-20 11:03:45',
  recipeBillTime: '2026-12-20 11:03:45',
  diagnosis: '慢性胃炎',
  clinicDiagnosis: '慢性胃炎',
  clinSymp: '上腹部隐痛伴反酸两周',
  examMethodName: 'XN-9000',
  remark: '',
  recipeAmount: '273.55',
  priceTotal: 273.55,
  recipeSignImg: `data:image/png;base64,${signature}`,
  doctorSignImg: signature,
  billDoctorSignImg: signature,
  imgBase64: signature,
  orderId: 'SQ202612200031',
  createTime: '2026-12-20 11:03:45',
  complaint: '上腹部隐痛伴反酸两周。',
  hpi: '餐后明显，伴嗳气，无恶心呕吐，无黑便。',
  allergicHistory: '否认药物过敏史。',
  suggest: '规律饮食，忌辛辣、浓茶与咖啡；按医嘱服药，两周后复诊。',
  other: '',
  feeType: 2,
  recipeValidDay: 3,
  specialDrugCount: 2,
};

const abdomenUltrasound = {
  reportName: '上腹部彩色多普勒超声',
  reportClass: '超声',
  reportImpression:
    '肝脏大小形态正常，包膜光整，实质回声均匀，肝内管道结构清晰，门静脉主干内径约1.1cm。胆囊大小约6.2cm×2.4cm，壁不厚，腔内可见一枚强回声，大小约0.8cm，后方伴声影，随体位移动。胆总管不扩张。胰腺大小形态正常，实质回声均匀，主胰管不扩张。脾脏不大，实质回声均匀。',
  reportResult: '1、胆囊结石。2、肝脏、胰腺、脾脏未见明显异常。',
  noteInfo: '低脂饮食，六个月后复查超声；如有右上腹疼痛或发热请及时就诊。',
};

const chestScan = {
  reportName: '胸部CT平扫',
  reportClass: 'CT',
  partFirstClassName: '胸部',
  examMethodName: '平扫',
  reportImpression:
    '两侧胸廓对称，气管居中。两肺纹理清晰，右肺上叶后段见一实性小结节，大小约5mm×4mm，边界清。两肺门不大，纵隔内未见肿大淋巴结，双侧胸腔未见积液。',
  reportResult: '1、右肺上叶实性小结节，考虑良性。2、两肺未见其他异常。',
  noteInfo: '建议12个月后复查胸部CT。',
};

const biopsy = {
  reportName: '胃窦黏膜活检',
  reportClass: '病理',
  partFirstClassName: '胃窦黏膜组织',
  visitType: '门诊',
  reportImpression: '（胃窦）黏膜轻度慢性炎症',
  reportResult: '未见肠上皮化生，未见异型增生。幽门螺杆菌：阴性。',
};

const visitRecord = {
  titleName: '门诊病历',
  firstFlag: '1',
  contagFlag: '0',
  cardinalSymptom: '上腹部隐痛伴反酸两周。',
  symptomHistory:
    '患者两周前饮食不规律后出现上腹部隐痛，餐后明显，伴反酸、嗳气，无恶心呕吐，无黑便，体重无明显变化。',
  anamnesis: '既往体健，否认高血压、糖尿病病史。',
  alergyDrugs: '否认药物过敏史。',
  familialDisease: '父亲有胃溃疡病史。',
  pathology: '月经规律。',
  medicalExamination: '腹软，剑突下轻压痛，无反跳痛及肌紧张，肝脾肋下未触及，肠鸣音正常。',
  auxiliaryExamination: '胃镜：慢性浅表性胃炎。',
  preliminaryDiagnosis: '慢性胃炎',
  treatment: '规律饮食，忌辛辣、浓茶与咖啡；按医嘱服药，两周后复诊。',
  tz: '奥美拉唑肠溶胶囊 20mg 每日一次；铝碳酸镁咀嚼片 1g 每日三次。',
  adviceRecure: '两周后消化内科门诊复诊。',
};

const fieldsByKind: Record<ReportKind, object> = {
  laboratory: {
    reportClass: '静脉血',
    reportResult: '慢性胃炎',
    projectName: '大肠埃希菌',
    rangeValue: '阳性',
  },
  examination: chestScan,
  ultrasound: abdomenUltrasound,
  pathology: biopsy,
  prescription: { reportClass: '西药', reportName: '门诊处方' },
  herbs: { reportClass: '中草药', reportName: '门诊处方', recipeType: '2' },
  record: visitRecord,
  checkup: {},
  order: {},
  request: {},
};

export const sampleTitles = {
  short: '一般',
  long: '四十项',
  herbal: '四十味草药',
  sparse: '缺少内容',
  wordy: '很长的内容',
  odd: '异常内容',
};
export type SampleName = keyof typeof sampleTitles;

const longTexts = {
  hospitalName: '云溪市清江区第一人民医院暨云溪医科大学附属第三临床医学院',
  hospitalAllName: '云溪市清江区第一人民医院暨云溪医科大学附属第三临床医学院',
  patientName: '阿依古丽·买买提江·阿卜杜热西提·吐尔逊古丽·努尔麦麦提江',
  name: '阿依古丽·买买提江·阿卜杜热西提·吐尔逊古丽·努尔麦麦提江',
  visitPatientName: '阿依古丽·买买提江·阿卜杜热西提·吐尔逊古丽·努尔麦麦提江',
  patientId: '002026122000000328817002026122000000328817',
  reportNo: '20261220003157202612200031572026122000315',
  visitDept: '消化内科与内镜中心联合门诊（清江院区三号楼四层东侧）',
  reqDept: '消化内科与内镜中心联合门诊（清江院区三号楼四层东侧）',
  deptName: '消化内科与内镜中心联合门诊（清江院区三号楼四层东侧）',
  diagnosis: '慢性萎缩性胃炎伴糜烂，幽门螺杆菌感染，反流性食管炎，缺铁性贫血待查，高血压病2级，2型糖尿病。',
  clinicDiagnosis: '慢性萎缩性胃炎伴糜烂，幽门螺杆菌感染，反流性食管炎，缺铁性贫血待查，高血压病2级。',
  reportImpression: `${abdomenUltrasound.reportImpression}${chestScan.reportImpression}`.repeat(4),
  reportResult:
    '1、胆囊结石。2、肝脏、胰腺、脾脏未见明显异常。3、右肺上叶实性小结节，考虑良性，建议随访。'.repeat(6),
  reportDoctor: '阿依古丽·买买提江·阿卜杜热西提',
  reportName: 'Immunoelectrophoresis and Electroencephalographically',
  reportClass: 'Electroencephalographically',
  symptomHistory: visitRecord.symptomHistory.repeat(6),
  treatment: `1、${visitRecord.treatment}2、${visitRecord.adviceRecure}`.repeat(3),
};

const longEntryTexts = {
  projectName: '抗环瓜氨酸肽抗体 Immunoelectrophoresis 与类风湿因子联合测定（化学发光微粒子免疫分析法）',
  englishName: 'Anti-CCP+RF-IgA/IgG/IgM',
  resultValue: '检出大量革兰氏阴性杆菌，菌落计数大于10万CFU/ml',
  rangeValue: '成人：0.0-17.0；儿童：0.0-12.0；孕妇：0.0-20.0',
  unit: 'mIU/mL/1.73m²',
  tips: '↑',
  drugName: '注射用重组人粒细胞巨噬细胞集落刺激因子（长效缓释微球制剂）',
  drugStandard: '150μg:1ml*10支（预充式注射器，附针头）/盒',
  drugUsage: '餐前半小时用200毫升温开水送服，服后半小时内不要平卧',
  drugFrequency: '每日三次，症状消失后改为每日一次',
  drugFrequencyDesc: '每日三次，症状消失后改为每日一次',
};

const oddValues = {
  patientName: hostileMarkup,
  name: hostileMarkup,
  visitPatientName: hostileMarkup,
  complaint: hostileMarkup,
  hospitalAllName: '"云溪"\'市\' & <b>第一</b>人民医院</script><script>document.body.remove()</script>',
  patientAge: 34,
  sex: null,
  serialNo: { text: '2612203157' },
  imgBase64: hostileMarkup,
  reqDept: ['消化内科', null, {}],
  bedLabel: true,
  diagnosis: '上腹痛待查，'.repeat(800),
  reportDateTime: '2026-12-20\u202810:52:06',
  inspectItems: [null, { projectName: '葡萄糖<!--<script>', resultValue: 5.1 }, '无'],
  drugs: [null, { drugName: '维生素C片</script>', drugQuantity: 2, totalCost: '未定价' }],
};

const repeatUntil = <T>(list: T[], count: number) =>
  Array.from({ length: count }, (_, index) => list[index % list.length] as T);

/** For each report kind that contains a list: the name of the list's field in the response, and sample entries. */
const listsByKind: { [K in ReportKind]?: [name: string, entries: object[]] } = {
  laboratory: ['inspectItems', testResults],
  prescription: ['drugs', drugs],
  herbs: ['drugs', herbs],
  order: ['recipeDetailVos', drugs],
  request: ['applInsps', requestedTests],
};

function defaultCountOf(kind: ReportKind, sampleName: SampleName): number {
  if (sampleName === 'long' || sampleName === 'herbal') return 40;
  return kind === 'herbs' ? herbs.length : 6;
}

/**
 * Returns sample response data for a report of the given kind. If the report lists tests or drugs, `count` sets the
 * number of entries. If `sampleName` is "sparse", the data has only the patient's name and the report's time.
 */
export function reportData(
  kind: ReportKind,
  sampleName: SampleName,
  count = defaultCountOf(kind, sampleName),
): Record<string, unknown> {
  if (sampleName === 'sparse') {
    const { patientName, name, visitPatientName, reportDateTime } = baseReport;
    return { patientName, name, visitPatientName, reportDateTime, baseInfo: { patientName } };
  }
  const [name = '', standardEntries = []] = listsByKind[kind] ?? [];
  const isHerbal = sampleName === 'herbal' && standardEntries === drugs;
  const entries = isHerbal ? herbs : standardEntries;
  const list = repeatUntil(entries, count).map((entry, index) => ({
    ...entry,
    ...(sampleName === 'wordy' && index % 2 === 0 && longEntryTexts),
  }));
  const data = {
    ...baseReport,
    ...fieldsByKind[kind],
    ...(isHerbal && fieldsByKind.herbs),
    ...(name && { [name]: list }),
    ...(sampleName === 'wordy' && longTexts),
    ...(sampleName === 'odd' && oddValues),
  };
  return kind === 'checkup' ? checkupOf(data, count) : data;
}
