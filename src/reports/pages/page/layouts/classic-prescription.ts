import {
  beforeBlank,
  type Drug,
  drugs,
  drugTable,
  type Labelled,
  note,
  type Page,
  type Part,
  quarters,
  row,
  rule,
  textOf,
  thirds,
  title,
  visitKind,
} from '../kit';
import { formOfPAVEK, formOfVOMAR } from '../prescription-forms';
import { hasSpecialDrugs, spaced, takenAlike, told } from '../prescriptions';

const onePage = (hospital: string): Page => ({
  ...formOfVOMAR(hospital, {
    kind: r => ['门诊处方 ', r.branchAlias],
    record: 'inpNo',
    foot: note('注：价格以收费时为准 当天交费，过期无效'),
  }),
  below: r =>
    hasSpecialDrugs(r) && note('温馨提示：用药信息请点击下方用药指导，参考用药说明，合理用药。', 'special'),
});

export const getVOMARPreTemplate: Page = {
  ...onePage('V O M A R'),
  mark: { picture: '/patienthtml/public/images/shuiyin.png' },
};
export const getKILEPPreTemplate = onePage('K I L E P');
export const getLOPANPreTemplate = onePage('LOPAN');

/**
 * Returns the text for a drug's frequency column at the OLVEN hospital. If `medicationDays` is a number, the column
 * shows `drugFrequency` and that number of days. If it is text, it already describes the frequency and is shown alone.
 */
const frequencyOfOLVEN = ({ drugFrequency, medicationDays }: Drug) =>
  /^\d*$/.test(textOf(medicationDays))
    ? spaced(drugFrequency, told('', medicationDays, '天'))
    : medicationDays;

export const getOLVENPreTemplate: Page = {
  kind: 'prescription',
  body: [
    title(r => r.hospitalName, 0.24, { right: '底方' }),
    title('处方笺', 0.22),
    thirds({ '患者ID:': 'patientId', '费别:': 'chargeType', '处方号:': 'reportNo' }),
    rule(),
    quarters({ '姓名：': 'patientName', '性别：': 'sex', '年龄：': 'patientAge', '科室：': 'orderingDept' }),
    rule(),
    row({ '临床诊断：': 'diagnosis' }),
    row({ '药物不良反应：': '' }),
    rule('flush'),
    drugs({
      R药品名称: 'drugName',
      规格: 'drugStandard',
      单次剂量: 'dose',
      频次: ['drugFrequency', frequencyOfOLVEN],
      用法: 'drugUsage',
      数量: 'quantity',
      单价: 'drugUnitPrice',
      金额: 'totalCost',
    }),
    row({ '医师：': 'billDoctor', '签章：': '', '日期：': 'billDateTime' }, { look: 'spread' }),
  ],
};

/** The form's title: "门诊处方" (outpatient) or "急诊处方" (emergency). Other visit types have no title. */
const formName: Part = ({ visitType }) => {
  const kind = visitKind(visitType);
  return /门诊|急诊/.test(kind) && [kind, '处方'];
};

const nameOf = (drug: Drug) => [drug.drugName, told('( ', drug.drugStandard, ')')];

const columnsOfPAVEK = (taking: Labelled<Drug>, named = nameOf): Labelled<Drug> => ({
  'R 药品名称(规格)': ['drugName', named],
  单次剂量: 'dose',
  ...taking,
  数量: 'quantity',
  单价: 'drugUnitPrice',
  总价: 'totalCost',
  报销类型: 'costType',
});

const sheetOfPAVEK = (kind: Part, drugs: Part): Page => ({
  ...formOfPAVEK({
    heading: [title(r => r.hospitalAllName, 0.28, { right: '底方', size: 0.24 }), title(kind, 0.22)],
    numbers: { '患者编号:': 'patientId', '定点医疗机构编码:': () => '06273958', 'NO:': 'reportNo' },
    patient: {
      '姓名：': 'patientName',
      '性别/年龄：': r => [r.sex, '/', r.patientAge],
      '病案号：': 'inpNo',
      '收费类别：': 'chargeType',
      '就诊科室：': 'orderingDept',
      '医嘱日期：': r => beforeBlank(r.kdsj),
    },
    drugs,
    fees: { '合计：': 'priceTotal', '医师签字：': 'billDoctor', '调剂：': '', '核对发药：': 'verifiedBy' },
  }),
  mark: { picture: '/patienthtml/public/images/pavekshuiyin.png' },
});

export const getPAVEKPreTemplate = sheetOfPAVEK(
  formName,
  drugs(
    columnsOfPAVEK({
      日数: 'medicationDays',
      用法: ['drugUsage', drug => spaced(drug.drugUsage, drug.drugFrequency)],
    }),
  ),
);
export const getPreTemplateCM: Page = {
  ...sheetOfPAVEK(
    [formName, r => told('（', r.reportClass, '）')],
    [drugTable(columnsOfPAVEK({}, herb => [...nameOf(herb), told(' ', herb.ownUsage)])), takenAlike('，')],
  ),
  kind: 'herbs',
};
