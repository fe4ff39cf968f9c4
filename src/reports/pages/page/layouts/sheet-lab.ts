import {
  atLeast,
  type Content,
  hint,
  html,
  type Item,
  logoMark,
  note,
  type Page,
  type Part,
  quarters,
  results,
  row,
  rule,
  textOf,
  title,
} from '../kit';

interface Style extends Pick<Page, 'mark'> {
  hospital: Part;
  /** Returns the flag that marks a result as high or low, such as "↑". */
  tip?: (item: Item) => Content;
  /** Returns the colour of a result's row. */
  colour?: (item: Item) => string;
  notes: [string, string];
}

const sheetLab = ({ hospital, tip = item => item.tips, colour, notes, mark }: Style): Page => ({
  kind: 'laboratory',
  text: 0.14,
  mark,
  body: [
    title([hospital, '临床检验报告单'], 0.24),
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
        '接收时间：': r => r.spcmReceivedDateTime || r.kdsj,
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
          '': ['tips', tip],
          参考区间: 'rangeValue',
        },
        { split: 19, colour },
      ),
    ),
    rule(),
    quarters({
      '报告时间：': 'reportDateTime',
      '打印时间：': '',
      '报告人：': 'reportDoctor',
      '审核人：': 'reviewDoctor',
    }),
    note(notes[0]),
    note(html`<b>${notes[1]}</b>`),
  ],
});

const colours: Record<string, string> = { '↑': 'red', '↓': 'green' };

const ofRILOM: Style = {
  hospital: r => r.hospitalAllName,
  mark: logoMark,
  colour: item => colours[textOf(item.tips)] ?? '',
  notes: [
    '备注：检验结果只对所检测的标本负责，仅供临床医师诊疗参考，不明之处，请向专科医生咨询，祝您健康！',
    '“*”为系统默认值。',
  ],
};

export const getRILOMExamTemplate = sheetLab(ofRILOM);
export const getWENAKExamTemplate = sheetLab({
  ...ofRILOM,
  colour: item => (textOf(item.tips) && colours[textOf(item.tips)]) ?? 'red',
});
export const getQUNORExamTemplate = sheetLab({
  hospital: r => r.hospitalName,
  tip: item => hint(item.tips),
  notes: [
    '注：此报告仅对本次送检标本负责，结果仅供医师参考。如有异常，请在报告发出两日内提出（体液检验除外）！',
    '“*”为QUNOR二级以上医院检验结果互认项目，电话：52947318-9436',
  ],
});
