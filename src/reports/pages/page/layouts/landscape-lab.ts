import {
  ageText,
  divider,
  halfWidthFields,
  leftRightLine,
  note,
  type Page,
  type Part,
  quarterWidthFields,
  resultsTable,
  row,
  thirdWidthFields,
  title,
  visitTypeOrOutpatient,
  withMinHeight,
  withoutSeconds,
  withoutTime,
} from '../kit';

interface FormOptions extends Pick<Page, 'watermark'> {
  header: Part;
  patientDetails: Part;
  results: Part;
  footer: Part;
}

const landscapeLabPage = ({
  header,
  patientDetails,
  results,
  footer,
  ...pageSettings
}: FormOptions): Page => ({
  kind: 'laboratory',
  ...pageSettings,
  body: [header, withMinHeight(3, patientDetails, divider('flush'), results), divider(), footer],
});

export const getOLVENExamTemplate = landscapeLabPage({
  header: [
    title(r => r.hospitalName, 0.24),
    title('检验报告单', 0.22),
    thirdWidthFields({
      '病历号:': 'patientId',
      '样本号:': 'partFirstClassCode',
      '就诊类型:': r => visitTypeOrOutpatient(r.visitType),
    }),
    divider(),
  ],
  patientDetails: [
    quarterWidthFields({
      '姓名：': 'patientName',
      '性别：': 'sex',
      '年龄：': 'patientAge',
      '费别：': 'chargeType',
    }),
    quarterWidthFields({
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
  results: resultsTable(
    {
      序号: 'position',
      代号: 'englishName',
      项目名称: 'projectName',
      结果: 'resultValue',
      提示: 'tips',
      参考范围: 'rangeValue',
      单位: 'unit',
    },
    { firstTableRowCount: 16 },
  ),
  footer: [
    quarterWidthFields({
      '检验时间：': 'sampDateTime',
      '报告时间：': 'reportDateTime',
      '审核者：': '',
      '检验者：': '',
    }),
    note('注：本结果仅对检测标本负责，供临床参考，如有疑问请在标本保存期内提出！'),
  ],
});

const optionsOfSAVIK = (rangeHeading: string, firstTableRowCount?: number): FormOptions => ({
  watermark: { picture: '/patienthtml/public/images/SAVIK.jpg' },
  header: [
    row({ '报告时间：': 'reportDateTime', '': 'reportName' }, { className: 'spread' }),
    title(r => [r.hospitalAllName, '检验报告单'], 0.24),
    divider(),
  ],
  patientDetails: [
    quarterWidthFields({
      '姓名：': 'patientName',
      // SAVIK's form labels every patient as inpatient (住院) except outpatients (门诊).
      '病人类型：': r => (visitTypeOrOutpatient(r.visitType) === '门诊' ? '门诊' : '住院'),
      '床　号：': 'bedLabel',
      '标本编号：': 'serialNo',
    }),
    quarterWidthFields({
      '性　别：': 'sex',
      'ID　　号：': 'patientId',
      '费　别：': 'chargeType',
      '标本类型：': 'reportClass',
    }),
    row(
      { '年　龄：': r => ageText(r.patientAge), '科　　室：': 'orderingDept', '诊　断：': 'reportResult' },
      { width: [24, 24, 44] },
    ),
  ],
  results: resultsTable(
    {
      序: 'position',
      代号: 'englishName',
      项目名称: 'projectName',
      结果: 'resultValue',
      [rangeHeading]: 'rangeValue',
      单位: 'unit',
      提示: 'tips',
    },
    { firstTableRowCount },
  ),
  footer: [
    row({ '备　　注：': '' }, { className: 'bold' }),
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

const pagedOptionsOfSAVIK = optionsOfSAVIK('参考区间');

export const getSAVIKExamTemplate = landscapeLabPage(optionsOfSAVIK('参考范围', 14));
export const getSAVIKExamLinJianTemplate = landscapeLabPage({
  ...pagedOptionsOfSAVIK,
  header: [
    (_, { sheetNumber, sheetCount }) => leftRightLine('', ['第', sheetNumber, '页/共', sheetCount, '页']),
    pagedOptionsOfSAVIK.header,
  ],
});

export const getPAVEKExamTemplate = landscapeLabPage({
  watermark: { picture: '/patienthtml/public/images/pavekshuiyin.png' },
  header: [
    title(r => r.hospitalAllName, 0.24),
    title('检验报告单', 0.22),
    thirdWidthFields({ '患者编号:': 'patientId', '样本号:': 'partFirstClassCode', '条码号:': 'serialNo' }),
    divider(),
  ],
  patientDetails: [
    quarterWidthFields({
      '姓名：': 'patientName',
      '性别：': 'sex',
      '年龄：': 'patientAge',
      '病案号：': 'visitNo',
    }),
    quarterWidthFields({
      '科室：': 'orderingDept',
      '病区：': 'district',
      '床号：': 'bedLabel',
      '临床诊断：': r => r.clinicDiagnosis || r.diagnosis,
    }),
    quarterWidthFields({
      '样本种类：': 'reportClass',
      '采样者：': 'sampleNurseName',
      '送检医生：': 'requestDoctor',
      '备注：': '',
    }),
  ],
  results: resultsTable(
    {
      序号: 'position',
      项目简称: 'englishName',
      项目名称: 'projectName',
      结果: 'resultValue',
      单位: 'unit',
      提示: 'tips',
      参考范围: 'rangeValue',
    },
    { continuesNumbering: true },
  ),
  footer: [
    quarterWidthFields({
      '采样时间：': r => withoutSeconds(r.sampDateTime),
      '收样时间：': r => withoutSeconds(r.spcmReceivedDateTime),
      '检验者：': 'performedDoctorName',
      '审核者：': 'reviewDoctor',
    }),
    halfWidthFields({ '报告时间：': r => withoutSeconds(r.reportDateTime), '仪器方法：': 'examMethodName' }),
    divider(),
    note('此报告仅对该样本负责，★标识为检验结果互认项目！检验科联系方式：000-71480647'),
    note('报告仅供参考，检验结果以医院打印为准，最终解释权归PAVEK。'),
  ],
});

export const getMUROSExamTemplate = landscapeLabPage({
  watermark: { text: 'MUROS' },
  header: [
    title(r => [r.hospitalName, ' 检验报告单'], 0.24),
    title('MUROS HOSPITAL LABORATORY REPORT', 0.22),
  ],
  patientDetails: [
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
  results: resultsTable(
    {
      分析项目: ['projectName', item => [item.englishName, ' ', item.projectName]],
      结果: 'resultValue',
      单位: 'unit',
      '': 'tips',
      参考范围: 'rangeValue',
    },
    { firstTableRowCount: 19 },
  ),
  footer: [
    row(
      {
        '医师：': 'requestDoctor',
        '采样时间：': r => withoutSeconds(r.sampDateTime),
        '核收时间：': r => withoutSeconds(r.spcmReceivedDateTime),
        '备注：': 'remark',
      },
      { width: [15, 25, 30, 25] },
    ),
    row(
      {
        '报告时间：': r => withoutSeconds(r.reportDateTime),
        '检验者：': 'performedDoctorName',
        '审核者：': 'reviewDoctor',
        '设备名称：': 'examMethodName',
      },
      { width: [30, 20, 20, 28] },
    ),
    note('※本报告仅对所测标本负责；带*项目为本市三级医院检验结果互相通用的项目。'),
  ],
});

export const getDORAVExamTemplate = landscapeLabPage({
  header: [
    row({ '样本号：': 'partFirstClassCode' }, { className: 'end' }),
    title(r => [r.hospitalAllName, '检验报告单'], 0.24),
    divider(),
  ],
  patientDetails: [
    quarterWidthFields({
      '姓名：': 'patientName',
      '病人类型：': 'visitType',
      '床　号：': 'bedLabel',
      '标本类型：': 'reportClass',
    }),
    quarterWidthFields({
      '性　别：': 'sex',
      '住 院 号：': 'patientId',
      '费　别：': '',
      '送检时间：': 'sampDateTime',
    }),
    quarterWidthFields({
      '年　龄：': 'patientAge',
      '科　　室：': 'orderingDept',
      '诊　断：': '',
      '备  注：': '',
    }),
  ],
  results: resultsTable(
    {
      '': 'position',
      代号: 'englishName',
      项目: 'projectName',
      结果: 'resultValue',
      参考值: 'rangeValue',
      单位: 'unit',
    },
    { firstTableRowCount: 18 },
  ),
  footer: row(
    {
      '送检医生：': 'requestDoctor',
      '检验日期：': r => withoutTime(r.sampDateTime),
      '报告日期：': 'reportDateTime',
      // DORAV sends the tester as `reviewDoctor`.
      '检验员：': 'reviewDoctor',
      '复核员：': '',
    },
    { width: [15, 25, 25, 15, 15] },
  ),
});
