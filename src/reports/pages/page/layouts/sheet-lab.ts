import {
  type Content,
  divider,
  graduatedFlagArrowOf,
  html,
  type LabResult,
  logoWatermark,
  note,
  type Page,
  type Part,
  quarterWidthFields,
  resultsTable,
  row,
  textOf,
  title,
  withMinHeight,
} from '../kit';

interface PageOptions extends Pick<Page, 'watermark'> {
  hospital: Part;
  /** Returns the flag that marks a result as high or low, such as "↑". */
  flagOf?: (item: LabResult) => Content;
  rowColourOf?: (item: LabResult) => string;
  footnotes: [string, string];
}

const labPage = ({
  hospital,
  flagOf = item => item.tips,
  rowColourOf,
  footnotes,
  watermark,
}: PageOptions): Page => ({
  kind: 'laboratory',
  fontSize: 0.14,
  watermark,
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
    divider('flush'),
    withMinHeight(
      2.8,
      resultsTable(
        {
          序列: 'position',
          项目: 'projectName',
          英文名称: 'englishName',
          结果: 'resultValue',
          单位: 'unit',
          '': ['tips', flagOf],
          参考区间: 'rangeValue',
        },
        { firstTableRowCount: 19, rowColourOf },
      ),
    ),
    divider(),
    quarterWidthFields({
      '报告时间：': 'reportDateTime',
      '打印时间：': 'reportDateTime',
      '报告人：': 'reportDoctor',
      '审核人：': 'reviewDoctor',
    }),
    note(footnotes[0]),
    note(html`<b>${footnotes[1]}</b>`),
  ],
});

const flagColours: Record<string, string> = { '↑': 'red', '↓': 'green' };

const optionsOfRILOM: PageOptions = {
  hospital: r => r.hospitalAllName,
  watermark: logoWatermark,
  rowColourOf: item => flagColours[textOf(item.tips)] ?? '',
  footnotes: [
    '备注：检验结果只对所检测的标本负责，仅供临床医师诊疗参考，不明之处，请向专科医生咨询，祝您健康！',
    '“*”为系统默认值。',
  ],
};

export const getRILOMExamTemplate = labPage(optionsOfRILOM);
export const getWENAKExamTemplate = labPage({
  ...optionsOfRILOM,
  rowColourOf: item => {
    const flag = textOf(item.tips);
    return flag === '' ? '' : (flagColours[flag] ?? 'red');
  },
});
export const getQUNORExamTemplate = labPage({
  hospital: r => r.hospitalName,
  flagOf: item => graduatedFlagArrowOf(item.tips),
  footnotes: [
    '注：此报告仅对本次送检标本负责，结果仅供医师参考。如有异常，请在报告发出两日内提出（体液检验除外）！',
    '“*”为QUNOR二级以上医院检验结果互认项目，电话：52947318-9436',
  ],
});
