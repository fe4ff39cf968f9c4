import {
  atLeast,
  type Column,
  type Content,
  html,
  type Item,
  listOf,
  logoMark,
  note,
  type Page,
  quarters,
  type Report,
  rowOf,
  rule,
  splitTable,
  textOf,
  title,
} from '../kit';

const fields = rowOf({ width: [19, 20, 10, 27, 20] });

const tests: Column<Item>[] = [
  ['序列', (_, position) => position],
  ['项目', item => item.projectName, 28],
  ['英文名称', item => item.englishName],
  ['结果', item => item.resultValue],
  ['单位', item => item.unit],
  ['', item => item.tips],
  ['参考区间', item => item.rangeValue],
];

const colours: Record<string, string> = { '↑': 'high', '↓': 'green' };

/** Two tables side by side need smaller print. */
function results(items: Report['inspectItems']): Content {
  const many = listOf(items).length >= 20;
  const tables = splitTable(items, 19, tests, { mark: item => colours[textOf(item.tips)] ?? '' });
  return html`<div style="font-size:${many ? 0.12 : 0.15}rem">${atLeast(many ? 3.5 : 2.8, tables)}</div>`;
}

export const getRILOMExamTemplate: Page = {
  title: '检验',
  takes: 'response',
  sheet: 'bordered',
  text: 0.14,
  height: { ratio: 0.71 },
  mark: logoMark,
  draw: r => [
    title([r.hospitalAllName, '临床检验报告单'], { size: 0.24 }),
    fields(
      ['姓名：', r.patientName],
      ['性别：', r.sex],
      ['年龄：', r.patientAge],
      ['采样时间：', r.sampDateTime],
      ['样本编号：', r.partFirstClassCode],
    ),
    fields(
      ['病历号：', r.patientId],
      ['科室：', r.orderingDept],
      ['床号：', r.bedLabel],
      ['接收时间：', r.kdsj],
      ['标本种类：', r.reportClass],
    ),
    fields(
      ['送检医师：', r.requestDoctor],
      ['临床诊断：', r.reportResult],
      [''],
      ['条码号码：', r.serialNo],
      ['备注：'],
    ),
    rule(),
    results(r.inspectItems),
    rule(),
    quarters(
      ['报告时间：', r.reportDateTime],
      ['打印时间：', r.reportDateTime],
      ['报告人：', r.reportDoctor],
      ['审核人：', r.reviewDoctor],
    ),
    note('备注：检验结果只对所检测的标本负责，仅供临床医师诊疗参考，不明之处，请向专科医生咨询，祝您健康！'),
    note(html`<b>“*”为系统默认值。</b>`),
  ],
};
