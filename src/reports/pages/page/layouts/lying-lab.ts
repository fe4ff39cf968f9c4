import {
  atLeast,
  beforeBlank,
  ends,
  halves,
  inpatientNo,
  note,
  type Page,
  type Part,
  quarters,
  results,
  row,
  rule,
  thirds,
  title,
  toMinute,
  visitKind,
  visitWord,
  years,
} from '../kit';

interface Form extends Pick<Page, 'mark'> {
  head: Part;
  patient: Part;
  results: Part;
  foot: Part;
}

/** Builds a landscape laboratory form from its header, patient details, results and footer. */
const lyingLab = ({ head, patient, results, foot, ...page }: Form): Page => ({
  kind: 'laboratory',
  ...page,
  body: [head, atLeast(3, patient, rule('flush'), results), rule(), foot],
});

export const getOLVENExamTemplate = lyingLab({
  head: [
    title(r => r.hospitalName, 0.24),
    title('检验报告单', 0.22),
    thirds({
      '病历号:': 'patientId',
      '样本号:': 'partFirstClassCode',
      '就诊类型:': r => visitKind(r.visitType),
    }),
    rule(),
  ],
  patient: [
    quarters({ '姓名：': 'patientName', '性别：': 'sex', '年龄：': 'patientAge', '费别：': 'chargeType' }),
    quarters({
      '科室：': 'orderingDept',
      '床号：': 'bedLabel',
      '诊断：': 'diagnosis',
      '标本类型：': 'reportClass',
    }),
    row(
      { '送检医生：': 'requestDoctor', '送检时间：': 'spcmReceivedDateTime', '备注：': '' },
      { width: [24, 24, 44] },
    ),
  ],
  results: results(
    {
      序号: 'position',
      代号: 'englishName',
      项目名称: 'projectName',
      结果: 'resultValue',
      提示: 'tips',
      参考范围: 'rangeValue',
      单位: 'unit',
    },
    { split: 16 },
  ),
  foot: [
    quarters({
      '检验时间：': 'sampDateTime',
      '报告时间：': 'reportDateTime',
      '审核者：': '',
      '检验者：': '',
    }),
    note('注：本结果仅对检测标本负责，供临床参考，如有疑问请在标本保存期内提出！'),
  ],
});

const formOfSAVIK = (range: string, split?: number): Form => ({
  mark: { picture: '/patienthtml/public/images/SAVIK.jpg' },
  head: [
    row({ '报告时间：': 'reportDateTime', '': 'reportName' }, { look: 'spread' }),
    title(r => [r.hospitalAllName, '检验报告单'], 0.24),
    rule(),
  ],
  patient: [
    quarters({
      '姓名：': 'patientName',
      // The SAVIK hospital's form labels both health check-ups (体检) and emergency visits (急诊) as inpatient (住院).
      '病人类型：': r => visitKind(r.visitType).replace(/体检|急诊/, '住院'),
      '床　号：': 'bedLabel',
      '标本编号：': 'serialNo',
    }),
    quarters({
      '性　别：': 'sex',
      'ID　　号：': 'patientId',
      '费　别：': 'chargeType',
      '标本类型：': 'reportClass',
    }),
    row(
      { '年　龄：': r => years(r.patientAge), '科　　室：': 'orderingDept', '诊　断：': 'reportResult' },
      { width: [24, 24, 44] },
    ),
  ],
  results: results(
    {
      序: 'position',
      代号: 'englishName',
      项目名称: 'projectName',
      结果: 'resultValue',
      [range]: 'rangeValue',
      单位: 'unit',
      提示: 'tips',
    },
    { split },
  ),
  foot: [
    row({ '备　　注：': '' }, { look: 'bold' }),
    row(
      {
        '申请医师：': 'requestDoctor',
        '接收时间：': 'spcmReceivedDateTime',
        '检验时间：': 'labPerformedTime',
        '检验者：': 'reportDoctor',
        '审核者：': 'reviewDoctor',
      },
      { width: [15, 25, 25, 15, 15] },
    ),
    note('请结合临床，仅供参考，此结果仅对所检测标本负责！'),
  ],
});

const pagedFormOfSAVIK = formOfSAVIK('参考区间');

export const getSAVIKExamTemplate = lyingLab(formOfSAVIK('参考范围', 14));
export const getSAVIKExamLinJianTemplate = lyingLab({
  ...pagedFormOfSAVIK,
  head: [(_, { sheet, sheets }) => ends('', ['第', sheet, '页/共', sheets, '页']), pagedFormOfSAVIK.head],
});

export const getPAVEKExamTemplate = lyingLab({
  mark: { picture: '/patienthtml/public/images/pavekshuiyin.png' },
  head: [
    title(r => r.hospitalAllName, 0.24),
    title('检验报告单', 0.22),
    thirds({ '患者编号:': 'patientId', '样本号:': 'partFirstClassCode', '条码号:': 'serialNo' }),
    rule(),
  ],
  patient: [
    quarters({ '姓名：': 'patientName', '性别：': 'sex', '年龄：': 'patientAge', '病案号：': 'visitNo' }),
    quarters({
      '科室：': 'orderingDept',
      '病区：': 'district',
      '床号：': 'bedLabel',
      '临床诊断：': r => r.clinicDiagnosis || r.diagnosis,
    }),
    quarters({
      '样本种类：': 'reportClass',
      '采样者：': 'sampleNurseName',
      '送检医生：': 'requestDoctor',
      '备注：': '',
    }),
  ],
  results: results(
    {
      序号: 'position',
      项目简称: 'englishName',
      项目名称: 'projectName',
      结果: 'resultValue',
      单位: 'unit',
      提示: 'tips',
      参考范围: 'rangeValue',
    },
    { runOn: true },
  ),
  foot: [
    quarters({
      '采样时间：': r => toMinute(r.sampDateTime),
      '收样时间：': r => toMinute(r.spcmReceivedDateTime),
      '检验者：': 'performedDoctorName',
      '审核者：': 'reviewDoctor',
    }),
    halves({ '报告时间：': r => toMinute(r.reportDateTime), '仪器方法：': 'examMethodName' }),
    rule(),
    note('此报告仅对该样本负责，★标识为检验结果互认项目！检验科联系方式：000-71480647'),
    note('报告仅供参考，检验结果以医院打印为准，最终解释权归PAVEK。'),
  ],
});

export const getMUROSExamTemplate = lyingLab({
  mark: { text: 'MUROS' },
  head: [title(r => [r.hospitalName, ' 检验报告单'], 0.24), title('MUROS HOSPITAL LABORATORY REPORT', 0.22)],
  patient: [
    row(
      {
        '姓名：': 'patientName',
        '性别：': 'sex',
        '年龄：': 'patientAge',
        '临床印象：': '',
        '检验号：': 'reportNo',
      },
      { width: [15, 10, 10, 30, 30] },
    ),
    row(
      { '科别：': 'visitDept', '床号：': 'bedLabel', '住院/门诊号：': 'patientId', '标本：': 'reportClass' },
      { width: [25, 10, 31, 15] },
    ),
  ],
  results: results(
    {
      分析项目: ['projectName', item => [item.englishName, ' ', item.projectName]],
      结果: 'resultValue',
      单位: 'unit',
      '': 'tips',
      参考范围: 'rangeValue',
    },
    { split: 19 },
  ),
  foot: [
    row(
      {
        '医师：': 'requestDoctor',
        '采样时间：': r => toMinute(r.sampDateTime),
        '核收时间：': r => toMinute(r.spcmReceivedDateTime),
        '备注：': 'remark',
      },
      { width: [15, 25, 30, 25] },
    ),
    row(
      {
        '报告时间：': r => toMinute(r.reportDateTime),
        '检验者：': 'performedDoctorName',
        '审核者：': 'reviewDoctor',
        '设备名称：': 'examMethodName',
      },
      { width: [30, 20, 20, 28] },
    ),
    note('※本报告仅对所测标本负责；带*项目为本市三级医院检验结果互相通用的项目。'),
  ],
});

export const getDORAVExamTemplate = lyingLab({
  head: [
    row({ '样本号：': 'partFirstClassCode' }, { look: 'end' }),
    title(r => [r.hospitalAllName, '检验报告单'], 0.24),
    rule(),
  ],
  patient: [
    quarters({
      '姓名：': 'patientName',
      '病人类型：': r => visitWord(r.visitType),
      '床　号：': 'bedLabel',
      '标本类型：': 'reportClass',
    }),
    quarters({
      '性　别：': 'sex',
      '住 院 号：': inpatientNo('patientId'),
      '费　别：': '',
      '送检时间：': 'sampDateTime',
    }),
    quarters({ '年　龄：': 'patientAge', '科　　室：': 'orderingDept', '诊　断：': '', '备  注：': '' }),
  ],
  results: results(
    {
      '': 'position',
      代号: 'englishName',
      项目: 'projectName',
      结果: 'resultValue',
      参考值: 'rangeValue',
      单位: 'unit',
    },
    { split: 18 },
  ),
  foot: row(
    {
      '送检医生：': 'requestDoctor',
      '检验日期：': r => beforeBlank(r.sampDateTime),
      '报告日期：': 'reportDateTime',
      '检验员：': 'performedDoctorName',
      '复核员：': 'reviewDoctor',
    },
    { width: [15, 25, 25, 15, 15] },
  ),
});
