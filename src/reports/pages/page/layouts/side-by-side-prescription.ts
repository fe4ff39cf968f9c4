import {
  type Drug,
  divider,
  drugList,
  heading,
  herbGrid,
  herbWeightText,
  isHerbal,
  linedColumns,
  logoWatermark,
  majorityValueOf,
  medicineText,
  note,
  type Page,
  type Part,
  quarterWidthFields,
  renderEach,
  row,
  thirdWidthFields,
  title,
  withoutTime,
} from '../kit';
import {
  drugsAsText,
  insuranceTag,
  joinWithWideSpace,
  labelled,
  slash,
  withMultiplicationSign,
} from '../prescriptions';

// Landscape prescription forms with the diagnosis in a narrow column beside the drugs.

const withDiagnosisColumn = (label: string, drugs: Part): Part =>
  linedColumns([10, row({ [label]: 'diagnosis' })], [88, drugs]);

const drugLines: Part = ({ drugs = [] }) =>
  drugsAsText((drug, position) => {
    const originalDrug = drugs[position - 1] as Drug;
    // The frequency of herbs is shown below them. A frequency that is only a number is shown beside the herb instead,
    // together with the days, such as "2*7天". Without the days, a patient could mistake the number for an amount.
    const showsNumericFrequency =
      Number(originalDrug.drugFrequency) > 0 && originalDrug.medicationDays !== '';
    const { drugFrequency, medicationDays } = showsNumericFrequency ? originalDrug : drug;
    return medicineText(
      drug.drugName,
      [
        labelled('(', drug.drugStandard, ')'),
        withMultiplicationSign('*', drug.quantity),
        insuranceTag(drug.costType),
      ],
      [
        labelled(slash, drug.dose, '\u3000'),
        joinWithWideSpace(drug.drugUsage, [drugFrequency, labelled('*', medicationDays, '天')]),
      ],
      'running',
    );
  });

interface FormOptions {
  header: Part;
  footer: string;
}

const formOfRILOM = ({ header, footer }: FormOptions): Page => ({
  kind: 'prescription',
  body: [
    header,
    row(
      { '医疗机构编码:': () => '49386275', '取药：': 'reqDept', '费别：': 'chargeType' },
      { width: [24, 24, 17] },
    ),
    row({ '科别：': 'billDept', '': 'billDateTime', '病历号：': 'patientId' }, { width: [24, 24, 40] }),
    row(
      { '姓名:': 'patientName', '性别：': 'sex', '年龄：': 'patientAge', '单位或住址：': 'serviceAgency' },
      { width: [24, 24, 17, 31] },
    ),
    divider(),
    withDiagnosisColumn('临床诊断：', [heading('R:'), drugLines]),
    row({ '过敏试验：': '', '医生签名（盖章）：': 'billDoctor' }, { width: [68, 30] }),
    divider('tight'),
    thirdWidthFields({
      '药品金额：': 'priceTotal',
      '审核/调配签名（盖章）：': '',
      '核对/发药签名（盖章）：': '',
    }),
    divider(),
    note(footer),
  ],
});

export const getRILOMRecipeTemplate: Page = {
  ...formOfRILOM({
    header: [title(r => [r.hospitalAllName, '处方笺']), row({ '处方号码:': 'reportNo' })],
    footer: '处方当日有效，过期作废',
  }),
  watermark: logoWatermark,
};
export const getWENAKRecipeTemplate = getRILOMRecipeTemplate;

export const getQUNORPreTemplate = formOfRILOM({
  header: [
    title(r => [r.hospitalAllName, '处方笺']),
    row({ '流水号:': 'serialNo', '处方号码:': 'reportNo', '【医保】': null }, { width: [30, 30] }),
  ],
  footer:
    '药师提示：1、请遵医嘱服药；2、请在窗口点清药品；3、处方当日有效；4、发出药品不予退换；5、价格以收费时为准。',
});

const bodyOfOMVAR = (isHerbalForm: boolean): Part => [
  title('OMVAR处方笺', 0.28, { right: '医保底方', labelSize: 0.14 }),
  isHerbalForm
    ? row(
        {
          '费别：': 'chargeType',
          本方共计: ({ drugs = [] }) => labelled('', majorityValueOf(drugs, 'medicationDays'), '付'),
          '就诊卡号：': 'patientId',
        },
        { width: [41, 25, 32] },
      )
    : row({ '费别：': 'chargeType', '就诊卡号：': 'patientId' }, { width: [66, 32] }),
  row({ '定点医疗机构编码:': () => '5839462', '取药科室：': 'reqDept' }, { width: [66, 32] }),
  quarterWidthFields({
    '姓名:': 'patientName',
    '性别：': 'sex',
    '年龄：': 'patientAge',
    '就诊科室：': 'billDept',
  }),
  divider(),
  linedColumns(
    [10, [row({ '临床诊断：': 'diagnosis' }), row({ '过敏试验：': '' })]],
    [
      88,
      [
        heading('R:'),
        isHerbalForm
          ? herbGrid(herb => [herb.drugName, labelled(slash, herbWeightText(herb))], { herbsPerLine: 3 })
          : renderEach('drugs', drug =>
              medicineText(
                drug.drugName,
                [joinWithWideSpace(drug.drugStandard, drug.firmId, drug.quantity), '\u3000'],
                joinWithWideSpace(drug.dose, drug.drugFrequency, drug.drugUsage),
                'running',
              ),
            ),
      ],
    ],
  ),
  row({ '医生签名（盖章）：': 'billDoctor', '': 'billDateTime' }),
  divider('tight'),
  thirdWidthFields({
    '参考金额：': ['priceTotal', r => labelled('¥', r.priceTotal)],
    '审核/调配签名（盖章）：': '',
    '核对/发药签名（盖章）：': '',
  }),
  note('药师提示：'),
  note(
    `1、请遵医嘱服药；2、请在窗口点清药品；3、${isHerbalForm ? '处方当日有效' : '当日缴费有效'}; 4、发出药品不予退换；`,
  ),
];

const westernBody = bodyOfOMVAR(false);
const herbalBody = bodyOfOMVAR(true);

export const getOMVARPreTemplate: Page = {
  kind: 'prescription',
  watermark: { picture: '/patienthtml/571830246_1/1.0.0/images/omvarshuiyin.png' },
  // OMVAR's class "中药" is ready-made medicine, whatever `recipeType` says.
  body: r => (isHerbal(r) && r.reportClass !== '中药' ? herbalBody : westernBody),
};

export const getMUROSPreTemplate: Page = {
  kind: 'prescription',
  watermark: { text: 'MUROS' },
  body: [
    title(r => r.hospitalAllName, 0.24),
    title(r => [r.reportClass, '(患者留存)'], 0.22),
    thirdWidthFields({
      '医疗机构编码:': () => '07594826',
      '就诊科室:': 'orderingDept',
      '处方号:': 'reportNo',
    }),
    divider(),
    thirdWidthFields({ '姓名：': 'patientName', '性别：': 'sex', '年龄：': 'patientAge' }),
    thirdWidthFields({ '就诊卡号：': 'patientId', '病历号：': 'inpNo', '单位：': 'serviceAgency' }),
    divider(),
    withDiagnosisColumn(
      '诊断：',
      drugList({
        '类别 开立项目': [
          'drugName',
          drug => [drug.drugType, ' ', drug.drugName, labelled('[', drug.drugStandard, ']')],
        ],
        每次剂量: 'dose',
        频次: 'drugFrequency',
        天数: 'medicationDays',
        用法: 'drugUsage',
        单价: 'drugUnitPrice',
        数量: 'quantity',
        金额: 'totalCost',
      }),
    ),
    thirdWidthFields({ '过敏试验：': '', '执行科室：': 'reqDept', '处方医师：': 'billDoctor' }),
    divider('tight'),
    quarterWidthFields({
      '药费：': 'priceTotal',
      '患者类别：': 'chargeType',
      '合同单位：': 'contractUnit',
      '处方日期：': r => withoutTime(r.kdsj),
    }),
    divider(),
    note(
      '药师提示：1、请遵医属服药；2、请缴费后根据收费单提示及时到指定窗口取药并点清药品；3、处方当日有效；4、发出药品不予退换',
    ),
  ],
};
