import {
  barcode,
  type Column,
  type Drug,
  entry,
  halves,
  heading,
  html,
  type Item,
  nameMark,
  note,
  type Page,
  quarters,
  row,
  rowOf,
  rule,
  section,
  sex,
  signature,
  splitTable,
  table,
  thirds,
  title,
} from '../kit';

// Pages of the hospitals that have none of their own.

const boldQuarters = rowOf({ width: 24, look: 'bold' });

/** A result out of its range stands out, whichever way the hospital marks it. */
const result = ({ tips, resultValue }: Item) => {
  const high = /[↑H高]/i.test(String(tips));
  return high || /[↓L低]/i.test(String(tips))
    ? html`<b class="${high ? 'high' : 'low'}">${resultValue}</b>`
    : resultValue;
};

const tests: Column<Item>[] = [
  ['序', (_, position) => position],
  ['代号', item => item.englishName],
  ['名称', item => item.projectName, 28],
  ['结果', result],
  ['提示', item => item.tips],
  ['参考范围', item => item.rangeValue],
  ['单位', item => item.unit],
];

export const examineDEF: Page = {
  title: '检验报告',
  takes: 'data',
  root: 'fixed',
  sheet: 'open px900',
  text: 0.15,
  height: { ratio: 0.71 },
  mark: nameMark,
  draw: r => [
    row(['条码号：', r.reportNo]),
    title([r.hospitalAllName, '检验报告单'], { size: 0.24 }),
    quarters(
      ['姓名：', r.patientName],
      ['病人类型：', r.visitType],
      ['标本类型：', r.reportClass],
      ['标本号：', r.partFirstClassCode],
    ),
    quarters(
      ['性别：', r.sex],
      ['病人号：', r.patientId],
      ['床号：', r.bedLabel],
      ['申请医生：', r.requestDoctor],
    ),
    rowOf({ width: [24, 24, 49] })(
      ['年龄：', r.patientAge],
      ['科室：', r.reqDept],
      ['诊断：', r.clinicDiagnosis],
    ),
    rule('flush'),
    splitTable(r.inspectItems, 'half', tests),
    rule(),
    quarters(
      ['申请时间：', r.kdsj],
      ['接收时间：', r.spcmReceivedDateTime],
      ['检验者：', r.reportDoctor],
      ['审核者：', r.reviewDoctor],
    ),
    quarters(['采样时间：', r.labPerformedTime], ['报告时间：', r.reportDateTime]),
    row(['备注：']),
    note('注：该检验结果仅对此标本负责！如对结果有异议，请于一个工作日内与本科室联系。'),
  ],
};

export const inspectDEF: Page = {
  title: '检查',
  takes: 'data',
  sheet: 'open px900',
  text: 0.14,
  height: { ratio: 0.71 },
  mark: nameMark,
  draw: r => [
    title(r.hospitalAllName, { size: 0.24 }),
    title([r.reportClass, '诊断报告单'], { size: 0.18 }),
    rowOf({ look: 'end' })(['影像号：', r.reportClass, r.reportNo]),
    rule(),
    boldQuarters(
      ['姓名：', r.patientName],
      ['性别：', r.sex],
      ['住院号：', r.visitNo],
      ['申请科室：', r.reqDept],
    ),
    boldQuarters(
      ['检查类别：', r.reportClass],
      ['年龄：', r.patientAge],
      ['床号：', r.bedNo],
      ['检查项目：', r.reportName],
    ),
    rule(),
    section('影像所见：', r.reportImpression),
    section('影像诊断：', r.reportResult),
    halves(['报告医师：', r.reportDoctor], ['审核医师：', r.reviewDoctor]),
    rule(),
    rowOf({ width: [29, 69] })(
      ['报告日期：', r.reportDateTime],
      ['此报告仅供本院医生参考，不做其他证明之用，报告审核签字后生效'],
    ),
  ],
};

const drugs: Column<Drug>[] = [
  ['药品名称', drug => drug.drugName],
  ['规格', drug => drug.drugStandard],
  ['数量', drug => [drug.drugQuantity, drug.drugQuantityBaseunit]],
  ['单次用量', drug => [drug.drugDose, drug.baseunit]],
  ['次数', drug => drug.drugFrequency],
  ['用法', drug => drug.drugUsage],
];

export const recipeDEF_X: Page = {
  title: '处方',
  takes: 'data',
  sheet: 'open',
  text: 0.16,
  height: { ratio: 0.71 },
  mark: nameMark,
  draw: (r, hosts) => [
    r.hospitalNo === '07385294' ? [barcode(hosts, r.serialNo), note(r.serialNo)] : note(r.reportNo),
    title(r.hospitalAllName, { size: 0.24, right: '普通' }),
    title('门诊处方笺', { size: 0.18 }),
    boldQuarters(
      ['科别：', r.billDept || r.deptName],
      ['费别：', r.chargeType],
      ['卡号：', r.patientId],
      ['日期：', r.billDateTime],
    ),
    boldQuarters(['姓名：', r.patientName], ['性别：', sex(r.sex)], ['年龄：', r.patientAge]),
    rowOf({ look: 'bold' })(['临床诊断：', r.diagnosis]),
    rule(),
    heading('Rp', 0.24),
    table(r.drugs, drugs),
    rule(),
    thirds(['医师：', r.billDoctor], ['审核：', r.verifiedBy], ['金额：', r.priceTotal]),
    thirds(['调配：', r.sampleNurseName], ['核对：', r.performedDoctorName], ['发药：', r.createBy]),
    note('备注：1.处方开具后24小时有效。'),
  ],
};

export const medicalDEF: Page = {
  title: '门诊病历',
  takes: 'data',
  sheet: 'open',
  text: 0.17,
  mark: nameMark,
  draw: r => [
    title(r.hospitalAllName, { size: 0.28 }),
    title('门诊病历', { size: 0.22 }),
    thirds(['姓名：', r.name], ['性别：', r.sex], ['年龄：', r.age]),
    thirds(['科别：', r.visitDept], ['就诊号：', r.patientId], ['就诊时间：', r.visitDate]),
    rule(),
    entry('主述：', r.cardinalSymptom),
    entry('现病史：', r.symptomHistory),
    entry('既往史：', r.anamnesis),
    entry('过敏史：', r.alergyDrugs),
    entry('体格检查：', r.medicalExamination),
    entry('辅助检查：', r.auxiliaryExamination || r.pathology),
    entry('诊断：', r.preliminaryDiagnosis),
    entry('处方：', r.tz),
    entry('治疗：', r.adviceRecure),
    entry('医嘱：', r.treatment),
    rowOf({ look: 'spread' })(...(r.visitDate ? [['打印日期：', r.visitDate] as const] : []), [
      '医师签字：',
      signature(r.doctorSignImg, 'jpg'),
    ]),
  ],
};
