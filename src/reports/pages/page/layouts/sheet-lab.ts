import {
  atLeast,
  html,
  logoMark,
  note,
  type Page,
  quarters,
  results,
  row,
  rule,
  textOf,
  title,
} from '../kit';

const colours: Record<string, string> = { '↑': 'red', '↓': 'green' };

export const getRILOMExamTemplate: Page = {
  kind: 'laboratory',
  text: 0.14,
  mark: logoMark,
  body: [
    title(r => [r.hospitalAllName, '临床检验报告单'], 0.24),
    row(
      {
        '姓名：': 'patientName',
        '性别：': 'sex',
        '年龄：': 'patientAge',
        '采样时间：': 'sampDateTime',
        '样本编号：': 'partFirstClassCode',
        '病历号：': 'patientId',
        '科室：': 'orderingDept',
        '床号：': 'bedLabel',
        '接收时间：': 'kdsj',
        '标本种类：': 'reportClass',
        '送检医师：': 'requestDoctor',
        '临床诊断：': 'reportResult',
        '': null,
        '条码号码：': 'serialNo',
        '备注：': '',
      },
      { width: [19, 19, 10, 27, 20] },
    ),
    rule('flush'),
    atLeast(
      2.8,
      results(
        {
          序列: 'position',
          项目: 'projectName',
          英文名称: 'englishName',
          结果: 'resultValue',
          单位: 'unit',
          '': 'tips',
          参考区间: 'rangeValue',
        },
        { split: 19, colour: item => colours[textOf(item.tips)] ?? '' },
      ),
    ),
    rule(),
    quarters({
      '报告时间：': 'reportDateTime',
      '打印时间：': 'reportDateTime',
      '报告人：': 'reportDoctor',
      '审核人：': 'reviewDoctor',
    }),
    note('备注：检验结果只对所检测的标本负责，仅供临床医师诊疗参考，不明之处，请向专科医生咨询，祝您健康！'),
    note(html`<b>“*”为系统默认值。</b>`),
  ],
};
