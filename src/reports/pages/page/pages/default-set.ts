import {
  barcode,
  type Column,
  each,
  entry,
  halves,
  heading,
  html,
  type Item,
  nameMark,
  note,
  type Page,
  row,
  rowOf,
  rule,
  section,
  sex,
  signature,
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
  ['项目', item => [item.projectName, ' ', item.englishName]],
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
  text: 0.28,
  height: { ratio: 0.71 },
  mark: nameMark,
  draw: r => [
    row(['条码号：', r.reportNo]),
    title([r.hospitalAllName, '检验报告单'], { size: 0.38 }),
    thirds(['姓名：', r.patientName], ['性别：', r.sex], ['年龄：', r.patientAge]),
    halves(['病人类型：', r.visitType], ['病人号：', r.patientId]),
    halves(['科室：', r.reqDept], ['床号：', r.bedLabel]),
    halves(['标本类型：', r.reportClass], ['标本号：', r.partFirstClassCode]),
    halves(['申请医生：', r.requestDoctor]),
    row(['诊断：', r.clinicDiagnosis]),
    rule('flush'),
    table(r.inspectItems, tests),
    rule(),
    halves(['申请时间：', r.kdsj], ['采样时间：', r.labPerformedTime]),
    halves(['接收时间：', r.spcmReceivedDateTime], ['报告时间：', r.reportDateTime]),
    halves(['检验者：', r.reportDoctor], ['审核者：', r.reviewDoctor]),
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

export const recipeDEF_X: Page = {
  title: '处方',
  takes: 'data',
  sheet: 'open',
  text: 0.24,
  height: { ratio: 0.71 },
  mark: nameMark,
  draw: (r, hosts) => [
    r.hospitalNo === '07385294' ? [barcode(hosts, r.serialNo), note(r.serialNo)] : note(r.reportNo),
    title(r.hospitalAllName, { size: 0.34, right: '普通' }),
    title('门诊处方笺', { size: 0.28 }),
    thirds(['姓名：', r.patientName], ['性别：', sex(r.sex)], ['年龄：', r.patientAge]),
    halves(['科别：', r.billDept || r.deptName], ['费别：', r.chargeType]),
    halves(['卡号：', r.patientId], ['日期：', r.billDateTime]),
    row(['临床诊断：', r.diagnosis]),
    rule(),
    heading('Rp', 0.34),
    each(r.drugs, (drug, position) => [
      rowOf({ look: 'strong spread' })(
        [[position, '、'], drug.drugName],
        ['', drug.drugQuantity, drug.drugQuantityBaseunit],
      ),
      note(
        [
          drug.drugStandard,
          '　每次',
          drug.drugDose,
          drug.baseunit,
          '　',
          drug.drugFrequency,
          '　',
          drug.drugUsage,
        ],
        'usage',
      ),
    ]),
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
  text: 0.26,
  mark: nameMark,
  draw: r => [
    title(r.hospitalAllName, { size: 0.36 }),
    title('门诊病历', { size: 0.3 }),
    thirds(['姓名：', r.name], ['性别：', r.sex], ['年龄：', r.age]),
    halves(['科别：', r.visitDept], ['就诊号：', r.patientId]),
    row(['就诊时间：', r.visitDate]),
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
    rule(),
    r.visitDate && row(['打印日期：', r.visitDate]),
    row(['医师签字：', signature(r.doctorSignImg, 'jpg')]),
  ],
};
