import {
  columns,
  divider,
  drugList,
  herbGrid,
  herbWeightText,
  note,
  type Page,
  type Part,
  quarterWidthFields,
  row,
  sizedText,
  thirdWidthFields,
  title,
  withMinHeight,
} from '../kit';
import { labelled, needsDrugReminder, sharedInstructions } from '../prescriptions';

const pharmacistAdvice =
  '※ 药师提示：1、请遵医嘱服药；2、请在窗口点清药品；3、处方当日有效；4、发出药品不予退换！5、药品规格一栏中带☆的药品，表示该药品含有兴奋剂成分，运动员慎用！6、请注意药品储存条件！';

const copyLabel = '底\u00a0方';

interface FormOptions {
  header: Part;
  colon?: string;
  drugs: Part;
  signatures: Part;
  advice: Part;
}

/** Builds a page with the prescription form that the TIGAM and NAPEL hospitals use. */
const formOfTIGAM = ({ header, colon = ':', drugs, signatures, advice }: FormOptions): Page => ({
  kind: 'prescription',
  body: [
    header,
    thirdWidthFields(
      {
        [`患者编号${colon}`]: 'patientId',
        [`定点医疗机构编号${colon}`]: () => '03857462',
        [`处方编号${colon}`]: 'reportNo',
      },
      'strong',
    ),
    divider(),
    withMinHeight(
      2.5,
      row(
        {
          '患者姓名：': 'patientName',
          '性别/年龄：': r => [r.sex, '\u00a0/\u00a0', r.patientAge],
          '病历号：': 'inpNo',
          '工作单位/住址：': 'serviceAgency',
        },
        { width: [15, 20, 20, 40] },
      ),
      row(
        { '收费类别：': 'chargeType', '就诊科室：': 'billDept', '医嘱日期：': 'billDateTime' },
        { width: 30 },
      ),
      divider(),
      row({ '诊断：': 'diagnosis' }),
      divider('flush'),
      drugs,
    ),
    divider(),
    signatures,
    divider('thick'),
    advice,
  ],
  belowSheet: r => needsDrugReminder(r) && note('提示：使用前请仔细阅读药品说明书', 'special'),
});

const westernPrescriptionPage = (hospital: Part, options: Pick<FormOptions, 'colon'> = {}): Page =>
  formOfTIGAM({
    ...options,
    header: title(hospital, 0.22, { right: copyLabel, labelSize: 0.4 }),
    drugs: drugList(
      {
        'R\u00a0\u00a0药品名称(规格)': 'drugName',
        剂型: 'drugDosageForm',
        单次剂量: 'dose',
        次数: 'drugFrequency',
        日数: 'medicationDays',
        用法: 'drugUsage',
        报销类型: 'costType',
        数量: 'quantity',
        总价: 'totalCost',
      },
      { secondRowFields: { '规格：': 'drugStandard', '单价：': 'drugUnitPrice' } },
    ),
    signatures: quarterWidthFields({ '药品金额：': 'priceTotal', '医师签字：': 'billDoctor' }),
    advice: columns([20, sizedText(0.3, copyLabel)], [79, note(pharmacistAdvice, 'large')]),
  });

export const getTIGAMPreTemplate = westernPrescriptionPage(r => r.hospitalAllName);
export const getNAPELPreTemplate: Page = {
  ...westernPrescriptionPage(r => [r.hospitalAllName, '处方笺'], { colon: '：' }),
  title: '门诊处方',
  belowSheet: '',
};

export const getCaoyaoTIGAMPreTemplate: Page = {
  ...formOfTIGAM({
    header: title(r => [r.hospitalAllName, '医疗保险处方笺（中草药）'], 0.22),
    drugs: herbGrid(
      herb => [herb.drugName, [herbWeightText(herb), labelled('(单价¥', herb.drugUnitPrice, ')')]],
      {
        instructionsBelow: sharedInstructions(' '),
      },
    ),
    signatures: quarterWidthFields({
      '药品金额：': 'priceTotal',
      '医师签字：': 'billDoctor',
      '调剂：': '',
      '核对/发药：': '',
    }),
    advice: note(pharmacistAdvice),
  }),
  kind: 'herbs',
};
