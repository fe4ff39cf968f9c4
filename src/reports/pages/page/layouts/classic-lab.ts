import {
  atLeast,
  halves,
  note,
  type Page,
  quarters,
  results,
  row,
  rule,
  sized,
  thirds,
  title,
  toMinute,
} from '../kit';

/** One upright sheet with every result, of hospitals that differ in their names and one notice. */
const uprightLab = (hospital: string, notice = '声明★为区域互认项目。'): Page => ({
  kind: 'laboratory',
  height: 1.41,
  body: [
    title(hospital),
    title('检验报告单', 0.22),
    quarters({
      'ID号:': 'patientId',
      '病案号:': 'visitNo',
      '检验编号:': 'reportNo',
      '电话:': 'phoneNumberHome',
    }),
    rule(),
    atLeast(
      7,
      thirds({ '患者姓名：': 'patientName', '性　　别：': 'sex', '出生日期：': 'dateOfBirth' }),
      thirds({ '床　　号：': 'bedLabel', '科　　别：': 'orderingDept' }),
      thirds({ '标本种类：': 'reportClass', '检验科：': 'reqDept', '申请医师：': 'requestDoctor' }),
      thirds({ '采样时间：': 'sampDateTime', '申请日期：': 'kdsj', '初步诊断：': 'clinicDiagnosis' }),
      rule('flush'),
      results(
        {
          序号: 'position',
          检验项目: ['projectName', item => [item.englishName, item.projectName]],
          检验结果: 'resultValue',
          单位: 'unit',
          提示: 'tips',
          提示参考范围: 'rangeValue',
          检测方法: '',
          试剂品牌: '',
        },
        { look: 'headed' },
      ),
    ),
    rule(),
    halves({ '标本接受时间：': 'spcmReceivedDateTime', '报告时间：': 'reportDateTime' }),
    halves({ '操　 作　 者：': 'reportDoctor', '审 核 者：': 'reviewDoctor' }),
    rule('dashed'),
    row({ [notice]: null, '标本状态：': '' }, { look: 'spread' }),
    note(
      ['此报告数据是本次送检标本检测结果，供您参考。', sized(0.14, '如有疑问请在5日内及时与检验科联系。')],
      'attention',
    ),
  ],
});

export const getVOMARExamTemplate: Page = {
  ...uprightLab('VOMAR'),
  mark: { picture: '/patienthtml/public/images/shuiyin.png' },
};
export const getKILEPExamTemplate = uprightLab('KILEP', '备注为*的项目为本市通用项目。');
export const getLOPANExamTemplate = uprightLab('LOPAN');

export const getMUROSExamTemplate: Page = {
  kind: 'laboratory',
  mark: { text: 'MUROS' },
  body: [
    title(r => [r.hospitalName, ' 检验报告单'], 0.24),
    title('MUROS HOSPITAL LABORATORY REPORT', 0.22),
    atLeast(
      3,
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
        {
          '科别：': 'visitDept',
          '床号：': 'bedLabel',
          '住院/门诊号：': 'patientId',
          '标本：': 'reportClass',
        },
        { width: [25, 10, 31, 15] },
      ),
      rule('flush'),
      results(
        {
          分析项目: ['projectName', item => [item.englishName, ' ', item.projectName]],
          结果: 'resultValue',
          单位: 'unit',
          '': 'tips',
          参考范围: 'rangeValue',
        },
        { split: 19 },
      ),
    ),
    rule(),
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
};
