import {
  atLeast,
  type Column,
  halves,
  html,
  type Item,
  note,
  type Page,
  quarters,
  type Report,
  rowOf,
  rule,
  splitTable,
  table,
  thirds,
  title,
  toMinute,
} from '../kit';

const tests: Column<Item>[] = [
  ['序号', (_, position) => position],
  ['检验项目', item => [item.englishName, item.projectName]],
  ['检验结果', item => item.resultValue],
  ['单位', item => item.unit],
  ['提示', item => item.tips],
  ['提示参考范围', item => item.rangeValue],
  ['检测方法', () => ''],
  ['试剂品牌', () => ''],
];

/** One upright sheet with every result, of hospitals that differ in their names and one notice. */
const uprightLab = (hospital: string, notice = '声明★为区域互认项目。'): Page => ({
  title: '检验',
  takes: 'data',
  sheet: 'bordered',
  text: 0.12,
  height: { ratio: 1.41 },
  draw: r => [
    title(hospital, { size: 0.28 }),
    title('检验报告单', { size: 0.22 }),
    quarters(
      ['ID号:', r.patientId],
      ['病案号:', r.visitNo],
      ['检验编号:', r.reportNo],
      ['电话:', r.phoneNumberHome],
    ),
    rule(),
    atLeast(
      7,
      thirds(['患者姓名：', r.patientName], ['性　　别：', r.sex], ['出生日期：', r.dateOfBirth]),
      thirds(['床　　号：', r.bedLabel], ['科　　别：', r.orderingDept]),
      thirds(['标本种类：', r.reportClass], ['检验科：', r.reqDept], ['申请医师：', r.requestDoctor]),
      thirds(['采样时间：', r.sampDateTime], ['申请日期：', r.kdsj], ['初步诊断：', r.clinicDiagnosis]),
      rule('flush'),
      table(r.inspectItems, tests, { look: 'headed' }),
    ),
    rule(),
    halves(['标本接受时间：', r.spcmReceivedDateTime], ['报告时间：', r.reportDateTime]),
    halves(['操　 作　 者：', r.reportDoctor], ['审 核 者：', r.reviewDoctor]),
    rule('dashed'),
    rowOf({ look: 'spread' })([notice], ['标本状态：']),
    note(
      [
        '此报告数据是本次送检标本检测结果，供您参考。',
        html`<b style="font-size:.14rem">如有疑问请在5日内及时与检验科联系。</b>`,
      ],
      'attention',
    ),
  ],
});

export const getVOMARExamTemplate: Page = {
  ...uprightLab('VOMAR'),
  mark: () => ({ picture: '/patienthtml/public/images/shuiyin.png' }),
};
export const getKILEPExamTemplate = uprightLab('KILEP', '备注为*的项目为本市通用项目。');
export const getLOPANExamTemplate = uprightLab('LOPAN');

export const getMUROSExamTemplate: Page = {
  title: '检验',
  takes: 'data',
  sheet: 'bordered',
  text: 0.12,
  height: { ratio: 0.71 },
  mark: () => ({ text: 'MUROS' }),
  draw: (r: Report) => [
    title([r.hospitalName, ' 检验报告单'], { size: 0.24 }),
    title('MUROS HOSPITAL LABORATORY REPORT', { size: 0.22 }),
    atLeast(
      3,
      rowOf({ width: [15, 10, 10, 30, 30] })(
        ['姓名：', r.patientName],
        ['性别：', r.sex],
        ['年龄：', r.patientAge],
        ['临床印象：'],
        ['检验号：', r.reportNo],
      ),
      rowOf({ width: [25, 10, 31, 15] })(
        ['科别：', r.visitDept],
        ['床号：', r.bedLabel],
        ['住院/门诊号：', r.patientId],
        ['标本：', r.reportClass],
      ),
      rule('flush'),
      splitTable(r.inspectItems, 19, [
        ['分析项目', item => [item.englishName, ' ', item.projectName]],
        ['结果', item => item.resultValue],
        ['单位', item => item.unit],
        ['\u00a0参考范围', item => html`<span class="slot">${item.tips}</span>${item.rangeValue}`],
      ]),
    ),
    rule(),
    rowOf({ width: [15, 25, 30, 25] })(
      ['医师：', r.requestDoctor],
      ['采样时间：', toMinute(r.sampDateTime)],
      ['核收时间：', toMinute(r.spcmReceivedDateTime)],
      ['备注：', r.remark],
    ),
    rowOf({ width: [30, 20, 20, 28] })(
      ['报告时间：', toMinute(r.reportDateTime)],
      ['检验者：', r.performedDoctorName],
      ['审核者：', r.reviewDoctor],
      ['设备名称：', r.examMethodName],
    ),
    note('※本报告仅对所测标本负责；带*项目为本市三级医院检验结果互相通用的项目。'),
  ],
};
