import {
  type Drug,
  divider,
  drugList,
  drugTable,
  type LabelledFields,
  note,
  type Page,
  type Part,
  quarterWidthFields,
  row,
  textOf,
  thirdWidthFields,
  title,
  visitTypeOrOutpatient,
  withoutTime,
} from '../kit';
import { formOfPAVEK, formOfVOMAR } from '../prescription-forms';
import { joinWithSpace, labelled, needsDrugReminder, sharedInstructions } from '../prescriptions';

const prescriptionPage = (hospital: string): Page => ({
  ...formOfVOMAR(hospital, {
    formTitle: r => ['门诊处方 ', r.branchAlias],
    recordNumberField: 'inpNo',
    footer: note('注：价格以收费时为准 当天交费，过期无效'),
  }),
  belowSheet: r =>
    needsDrugReminder(r) && note('温馨提示：用药信息请点击下方用药指导，参考用药说明，合理用药。', 'special'),
});

export const getVOMARPreTemplate: Page = {
  ...prescriptionPage('V O M A R'),
  watermark: { picture: '/patienthtml/public/images/shuiyin.png' },
};
export const getKILEPPreTemplate = prescriptionPage('K I L E P');
export const getLOPANPreTemplate = prescriptionPage('LOPAN');

/**
 * Returns the text for a drug's frequency column at the OLVEN hospital. If `medicationDays` is a number, the column
 * shows `drugFrequency` and that number of days. If it is text, it already describes the frequency and is shown alone.
 */
const frequencyOfOLVEN = ({ drugFrequency, medicationDays }: Drug) =>
  /^\d*$/.test(textOf(medicationDays))
    ? joinWithSpace(drugFrequency, labelled('', medicationDays, '天'))
    : medicationDays;

export const getOLVENPreTemplate: Page = {
  kind: 'prescription',
  body: [
    title(r => r.hospitalName, 0.24, { right: '底方' }),
    title('处方笺', 0.22),
    thirdWidthFields({ '患者ID:': 'patientId', '费别:': 'chargeType', '处方号:': 'reportNo' }),
    divider(),
    quarterWidthFields({
      '姓名：': 'patientName',
      '性别：': 'sex',
      '年龄：': 'patientAge',
      '科室：': 'orderingDept',
    }),
    divider(),
    row({ '临床诊断：': 'diagnosis' }),
    row({ '药物不良反应：': '' }),
    divider('flush'),
    drugList({
      R药品名称: 'drugName',
      规格: 'drugStandard',
      单次剂量: 'dose',
      频次: ['drugFrequency', frequencyOfOLVEN],
      用法: 'drugUsage',
      数量: 'quantity',
      单价: 'drugUnitPrice',
      金额: 'totalCost',
    }),
    row({ '医师：': 'billDoctor', '签章：': '', '日期：': 'billDateTime' }, { className: 'spread' }),
  ],
};

/** The form's title: "门诊处方" (outpatient) or "急诊处方" (emergency). Other visit types have no title. */
const formTitle: Part = ({ visitType }) => {
  const typeName = visitTypeOrOutpatient(visitType);
  return /门诊|急诊/.test(typeName) && [typeName, '处方'];
};

const drugNameWithSpecification = (drug: Drug) => [drug.drugName, labelled('( ', drug.drugStandard, ')')];

const columnsOfPAVEK = (
  dosageColumns: LabelledFields<Drug>,
  renderName = drugNameWithSpecification,
): LabelledFields<Drug> => ({
  'R 药品名称(规格)': ['drugName', renderName],
  单次剂量: 'dose',
  ...dosageColumns,
  数量: 'quantity',
  单价: 'drugUnitPrice',
  总价: 'totalCost',
  报销类型: 'costType',
});

const pageOfPAVEK = (titleText: Part, drugs: Part): Page => ({
  ...formOfPAVEK({
    header: [title(r => r.hospitalAllName, 0.28, { right: '底方', labelSize: 0.24 }), title(titleText, 0.22)],
    idFields: { '患者编号:': 'patientId', '定点医疗机构编码:': () => '06273958', 'NO:': 'reportNo' },
    patientFields: {
      '姓名：': 'patientName',
      '性别/年龄：': r => [r.sex, '/', r.patientAge],
      '病案号：': 'inpNo',
      '收费类别：': 'chargeType',
      '就诊科室：': 'orderingDept',
      '医嘱日期：': r => withoutTime(r.kdsj),
    },
    drugs,
    feeFields: {
      '合计：': 'priceTotal',
      '医师签字：': 'billDoctor',
      '调剂：': '',
      '核对发药：': 'verifiedBy',
    },
  }),
  watermark: { picture: '/patienthtml/public/images/pavekshuiyin.png' },
});

export const getPAVEKPreTemplate = pageOfPAVEK(
  formTitle,
  drugList(
    columnsOfPAVEK({
      日数: 'medicationDays',
      用法: ['drugUsage', drug => joinWithSpace(drug.drugUsage, drug.drugFrequency)],
    }),
  ),
);
export const getPreTemplateCM: Page = {
  ...pageOfPAVEK(
    [formTitle, r => labelled('（', r.reportClass, '）')],
    [
      drugTable(
        columnsOfPAVEK({}, herb => [...drugNameWithSpecification(herb), labelled(' ', herb.ownUsage)]),
      ),
      sharedInstructions('，'),
    ],
  ),
  kind: 'herbs',
};
