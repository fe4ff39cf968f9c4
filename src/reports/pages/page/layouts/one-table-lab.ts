import {
  divider,
  graduatedFlagArrowOf,
  leftRightLine,
  note,
  type Page,
  type Part,
  quarterWidthFields,
  resultsTable,
  row,
  textOf,
  title,
  visitTypeOrOutpatient,
  withMinHeight,
} from '../kit';

interface PageOptions extends Pick<Page, 'sheetClassName' | 'rootFontSize'> {
  header: Part;
  patientDetails?: Part;
  results: Part;
  /** The label for the requesting doctor. */
  doctorLabel?: string;
  /** The report field that holds the test date, or '' to leave the date blank. */
  testDateField?: 'visitDateTime' | '';
  footnote?: string;
}

const defaultPatientRows = [
  quarterWidthFields({
    '姓名：': 'patientName',
    '病人类型：': '',
    '床号：': 'bedLabel',
    '标本类型：': 'reportClass',
  }),
  quarterWidthFields({
    '性别：': 'sex',
    '住院号：': 'patientId',
    '仪器：': 'examMethodName',
    '送检时间：': 'visitDateTime',
  }),
  quarterWidthFields({
    '年龄：': 'patientAge',
    '科室：': 'visitDept',
    '诊断：': 'clinicDiagnosis',
    '备注：': '',
  }),
];

/** Builds a laboratory page with all results in one table, and the staff names and dates in one row below. */
const oneTableLabPage = ({
  header,
  patientDetails = defaultPatientRows,
  results,
  doctorLabel = '送检医生：',
  testDateField = '',
  footnote,
  ...pageSettings
}: PageOptions): Page => ({
  kind: 'laboratory',
  title: '检验报告',
  sheetClassName: 'open',
  ...pageSettings,
  body: [
    header,
    patientDetails,
    divider('flush'),
    results,
    divider(),
    row(
      {
        [doctorLabel]: 'requestDoctor',
        '检验日期：': testDateField,
        '报告日期：': 'reportDateTime',
        '检验者：': 'performedDoctorName',
        '审核者：': 'reviewDoctor',
      },
      { className: 'spread' },
    ),
    footnote && note(footnote),
  ],
});

export const getROVAMExamTemplate = oneTableLabPage({
  sheetClassName: 'open px900 framed',
  header: [
    row({ '样本号：': 'partFirstClassCode' }, { className: 'end' }),
    title(r => [r.hospitalAllName, '检验报告单'], 0.24),
  ],
  results: resultsTable({
    序: 'position',
    代号: 'englishName',
    项目名称: 'projectName',
    结果: 'resultValue',
    单位: 'unit',
    参考范围: 'rangeValue',
  }),
  footnote: '温馨提示：此报告对标本负责，如结果与临床不符，请与5230497联系。',
});

export const examineVIROM = oneTableLabPage({
  header: [
    row({ 机型: 'examMethodName', '样本号：': 'partFirstClassCode' }, { className: 'end' }),
    title(r => [r.hospitalAllName, '检验报告单'], 0.24),
  ],
  patientDetails: [
    quarterWidthFields({
      '姓名：': 'patientName',
      '病历号：': 'patientId',
      // VIROM's form labels every patient as outpatient (门诊) except inpatients (住院).
      '病人类型：': r => (visitTypeOrOutpatient(r.visitType) === '住院' ? '住院' : '门诊'),
      '标本类型：': 'reportClass',
    }),
    quarterWidthFields({
      '性别：': 'sex',
      '科室：': 'visitDept',
      '费别：': '',
      '接收时间：': 'visitDateTime',
    }),
    quarterWidthFields({
      '年龄：': 'patientAge',
      '床号：': 'bedLabel',
      '诊断：': 'clinicDiagnosis',
      '备注：': '',
    }),
  ],
  results: resultsTable({
    序: 'position',
    代号: 'englishName',
    项目名称: 'projectName',
    结果: 'resultValue',
    提示: 'tips',
    单位: 'unit',
    参考范围: 'rangeValue',
  }),
  doctorLabel: '申请医生：',
  testDateField: 'visitDateTime',
  footnote: '温馨提示：此报告对标本负责，如有异议，请于三日内联系！联系电话0861-27183640',
});

export const examPELOV = oneTableLabPage({
  rootFontSize: 150,
  header: title('PELOV检验报告单', 0.24),
  results: resultsTable(
    {
      序号: 'position',
      项目: [
        'projectName',
        item => [item.projectName, textOf(item.englishName) && [' （', item.englishName, '）']],
      ],
      结果: 'resultValue',
      提示: ['tips', item => graduatedFlagArrowOf(item.tips)],
      单位: 'unit',
      参考区间: 'rangeValue',
    },
    { widths: [8, 46, 8, 8, 13, 17] },
  ),
});

/** Builds a laboratory page marked "质评合格" (passed quality assessment), with a hospital-specific notice. */
const qualityCheckedLabPage = (notice: Part): Page => ({
  kind: 'laboratory',
  body: [
    r => leftRightLine(r.reportName, '质评合格'),
    title(r => [r.hospitalName, '检验报告单'], 0.24),
    row(
      {
        '姓名：': 'patientName',
        '病人类型：': 'visitDept',
        '床号：': 'bedLabel',
        '样本号：': 'partFirstClassCode',
        '申请号：': 'patientId',
        '性别：': 'sex',
        '体检号：': 'reportNo',
        '标本：': 'reportClass',
        '备注：': 'remark',
        '': null,
        '年龄：': 'patientAge',
        '科室：': 'visitDept',
        '申请医生：': 'reportDoctor',
        '诊断：': 'reportResult',
      },
      { width: 19 },
    ),
    divider('flush'),
    withMinHeight(
      5,
      resultsTable({
        序: 'position',
        代号: 'englishName',
        项目名称: 'projectName',
        结果: 'resultValue',
        参考范围: 'rangeValue',
        单位: 'unit',
      }),
    ),
    divider(),
    row({
      '采样时间：': 'sampDateTime',
      '接收时间：': 'spcmReceivedDateTime',
      '报告时间：': 'reportDateTime',
      '检验者：': 'performedDoctorName',
      '审核者：': 'reviewDoctor',
    }),
    notice,
  ],
});

export const getMEKALExamTemplate = qualityCheckedLabPage(r =>
  note([
    '* 本结果仅对此标本负责，如有疑问，请当日与检验科联系',
    textOf(r.phoneNumberHome) && ['，电话：', r.phoneNumberHome],
  ]),
);
export const getNOPIMExamTemplate = qualityCheckedLabPage(
  note('* 此报告紧对此标本负责，如有疑问，三日内来我科咨询'),
);

/** The laboratory page of the hospital VEKOR. The page is laid out as a bacterial culture report. */
export const getVEKORExamTemplate: Page = {
  kind: 'laboratory',
  sheetClassName: 'open',
  body: [
    title(r => [r.hospitalAllName, '检验报告单'], 0.24),
    quarterWidthFields(
      { '姓名：': 'patientName', '性别：': 'sex', '年龄：': 'patientAge', '诊疗号：': 'patientId' },
      'bold',
    ),
    quarterWidthFields({ '科别：': 'visitDept', '医生：': 'requestDoctor', '床号：': 'bedLabel' }, 'bold'),
    divider(),
    row(
      { '检验仪器：': 'examMethodName', '标本种类：': 'reportClass', '检查日期：': 'visitDateTime' },
      { width: [24, 24, 49], className: 'bold' },
    ),
    row(
      {
        '样本编号：': 'reportNo',
        '审核日期：': 'reportDateTime',
        '检验目的：': 'clinicDiagnosis',
        '检验师：': 'performedDoctorName',
        '审核：': 'reviewDoctor',
        '细菌名称：': 'projectName',
        '细菌阴阳性：': 'rangeValue',
      },
      { width: [49, 49, 49, 24, 24, 49, 49], className: 'bold' },
    ),
    row({ '细菌评价：': () => '建议（临床参考）' }, { className: 'bold' }),
    divider('flush'),
    resultsTable(
      {
        细菌名: 'projectName',
        项目名: 'englishName',
        代码: 'englishName',
        单位: 'unit',
        结果: 'resultValue',
        参考值: 'rangeValue',
        评价: '',
        细菌结果: '',
      },
      { className: 'ruled', widths: [15, 15, 15, 8, 8, 9, 15, 15] },
    ),
  ],
};
