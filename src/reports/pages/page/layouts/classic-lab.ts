import {
  divider,
  halfWidthFields,
  html,
  note,
  type Page,
  quarterWidthFields,
  type Report,
  resultsTable,
  row,
  sizedText,
  textOf,
  thirdWidthFields,
  title,
  withMinHeight,
} from '../kit';

const idFields = quarterWidthFields({
  'ID号:': 'patientId',
  '病案号:': 'visitNo',
  '检验编号:': 'reportNo',
  '电话:': 'phoneNumberHome',
});

/** Builds a laboratory page with all results on one portrait sheet. `notice` is a line in the footer. */
const portraitLabPage = (hospital: string, notice = '声明★为区域互认项目。'): Page => ({
  kind: 'laboratory',
  heightRatio: 1.41,
  body: [
    title(hospital),
    title('检验报告单', 0.22),
    idFields,
    divider(),
    withMinHeight(
      7,
      thirdWidthFields({ '患者姓名：': 'patientName', '性　　别：': 'sex', '出生日期：': 'dateOfBirth' }),
      thirdWidthFields({ '床　　号：': 'bedLabel', '科　　别：': 'orderingDept' }),
      thirdWidthFields({ '标本种类：': 'reportClass', '检验科：': 'reqDept', '申请医师：': 'requestDoctor' }),
      thirdWidthFields({
        '采样时间：': 'sampDateTime',
        '申请日期：': 'kdsj',
        '初步诊断：': 'clinicDiagnosis',
      }),
      divider('flush'),
      resultsTable(
        {
          序号: 'position',
          检验项目: ['projectName', item => [item.englishName, ' ', item.projectName]],
          检验结果: 'resultValue',
          单位: 'unit',
          提示: 'tips',
          提示参考范围: 'rangeValue',
          检测方法: '',
          试剂品牌: '',
        },
        { className: 'headed' },
      ),
    ),
    divider(),
    halfWidthFields({ '标本接受时间：': 'spcmReceivedDateTime', '报告时间：': 'reportDateTime' }),
    halfWidthFields({ '操　 作　 者：': 'reportDoctor', '审 核 者：': 'reviewDoctor' }),
    divider('dashed'),
    row({ [notice]: null, '标本状态：': '' }, { className: 'spread' }),
    note(
      [
        '此报告数据是本次送检标本检测结果，供您参考。',
        sizedText(0.14, '如有疑问请在5日内及时与检验科联系。'),
      ],
      'attention',
    ),
  ],
});

export const getVOMARExamTemplate: Page = {
  ...portraitLabPage('VOMAR'),
  watermark: { picture: '/patienthtml/public/images/shuiyin.png' },
};
export const getKILEPExamTemplate = portraitLabPage('KILEP', '备注为*的项目为本市通用项目。');
export const getLOPANExamTemplate = portraitLabPage('LOPAN');

/** Returns the patient's age at the end of `year`. Returns `false` if the year of birth is missing or implausible. */
const ageAtEndOfYear = (year: number, { dateOfBirth }: Report) => {
  const birthYear = Number(/^\d{4}/.exec(textOf(dateOfBirth)));
  return birthYear >= 1900 && birthYear <= year && year - birthYear;
};

export const examineKAPEL: Page = {
  kind: 'laboratory',
  heightRatio: 1.41,
  body: [
    r => r.reportName && note(['【', r.reportName, '】']),
    title('KAPEL临检室检验报告单'),
    row({ 'No:': 'reportNo' }, { className: 'end' }),
    idFields,
    divider(),
    withMinHeight(
      7,
      row({
        '姓名：': 'patientName',
        '科室：': 'visitDept',
        '申检医生：': 'requestDoctor',
        '初步诊断：': 'clinicDiagnosis',
      }),
      row({
        '门诊：': 'electronicHealthCard',
        '性别：': 'sex',
        '年龄：': r => ageAtEndOfYear(new Date().getFullYear(), r),
        '样本状态：': 'remark',
        '样本类型：': 'reportClass',
      }),
      divider('flush'),
      resultsTable(
        {
          '': 'position',
          英文: 'englishName',
          中文名称: 'projectName',
          结果: 'resultValue',
          提示: 'tips',
          参考范围: 'rangeValue',
          单位: 'unit',
        },
        { className: 'headed' },
      ),
    ),
    divider(),
    row(
      {
        '采集人：': 'sampleNurseName',
        '送检人：': '',
        '接收人：': 'reportDoctor',
        '检验人：': '',
        '审核人：': 'reportDoctor',
        '采集时间：': 'sampDateTime',
        '送检时间：': '',
        '接收时间：': 'spcmReceivedDateTime',
        '检验时间：': '',
        '审核时间：': 'spcmReceivedDateTime',
        '打印时间：': 'labPerformedTime',
      },
      { width: 24 },
    ),
    divider('dashed'),
    note(html`<b>※本报告仅对本标本负责，标*项目为区域医学互认项目※</b>`),
  ],
};
