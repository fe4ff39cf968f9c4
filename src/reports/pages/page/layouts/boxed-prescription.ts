import {
  band,
  boxed,
  type Content,
  commonInstructions,
  heading,
  herbs,
  isCode,
  isHerbal,
  type Labelled,
  linedColumns,
  majorityValue,
  medicine,
  note,
  numberOf,
  type Page,
  type Part,
  type Report,
  row,
  rule,
  signature,
  textOf,
  title,
  withUnit,
  years,
} from '../kit';
import { apart, dosedAlike, inWords, isForDoses, quantityOf, signed, spaced, told } from '../prescriptions';

const spread = { look: 'spread' };

/** Renders the instructions for boiling and taking herbs on the KAPEL and POLEV prescriptions. */
const decoctionOfKAPEL: Part = ({ drugs = [] }) => {
  const [doses, often] = [majorityValue(drugs, 'medicationDays'), majorityValue(drugs, 'portions')];
  // `drugDose` is either the volume to drink each time, which is the same for all herbs, or the weight of one herb.
  const [dosed, isSame] = dosedAlike(drugs);
  const drugDose = dosed[0]?.drugDose;
  const isVolume =
    isSame &&
    // If `drugDose` were a weight, every `drugQuantity` would equal `drugDose` or `drugDose * doses`.
    !dosed.every(herb => isForDoses(herb, 1) || isForDoses(herb, Number(doses))) &&
    // The unit is not enough to tell, because a volume may be labelled as grams.
    (/^\d+$/.test(often) || !dosed.some(({ dose }) => /[g克]$/i.test(dose)));
  return band(
    apart(
      told('', doses, '剂水煎'),
      isVolume && withUnit(numberOf(drugDose) ?? drugDose, '毫升'),
      /^\d+$/.test(often) && ['分', often, '次口服'],
      ...commonInstructions(drugs),
      told('调', doses, '剂'),
    ),
  );
};

const herbsOfKAPEL: Part = ({ drugs = [] }) =>
  herbs(
    herb => {
      const amount = quantityOf(herb, drugs, herb.drugQuantityBaseunit);
      const unit = textOf(herb.baseunit);
      return [herb.drugName, [amount, amount && !amount.includes(unit) && ['(', unit, ')']]];
    },
    { below: decoctionOfKAPEL },
  );

const drugsOfKAPEL = inWords((drug, position) =>
  medicine(
    [position, '、', spaced(drug.drugName, drug.drugStandard)],
    told('*', drug.quantity, ' '),
    spaced(told('每次', drug.dose), drug.drugUsage, drug.drugFrequency),
    'running',
  ),
);

const formOfKAPEL = (name: Part, numbers: Labelled<Report>, places: Labelled<Report>): Page => ({
  kind: 'prescription',
  sheet: 'open px800',
  body: [
    title(name, 0.24, { right: r => isCode(r.ccfbz, '1') && '长期', size: 0.14 }),
    row({ ...numbers, '费别：': 'chargeType' }, spread),
    row({ '科别：': 'billDept', ...places }, spread),
    row(
      { '姓名：': 'patientName', '性别：': 'sex', '年龄：': 'patientAge', '就诊卡号：': 'patientId' },
      spread,
    ),
    boxed(
      linedColumns(
        [
          20,
          [
            row({ '病情及诊断：': null }),
            row({ '诊断：': 'diagnosis' }),
            row({ '过敏情况：': '' }),
            row({ '皮试结果：': '' }),
          ],
        ],
        [
          78,
          [
            heading('R：'),
            r => (isHerbal(r) ? herbsOfKAPEL : drugsOfKAPEL),
            row({ '医师：': r => signature(r.billDoctorSignImg, 'jpg'), '医师签名（盖章）：': '' }),
          ],
        ],
      ),
    ),
    row(
      {
        '药品金额：': ['priceTotal', r => told('￥', r.priceTotal)],
        '发票号码：': 'serialNo',
        '开方时间：': 'billDateTime',
      },
      spread,
    ),
    row({ '处方号：': 'reportNo', '审核/调配签名（签章）：': '', '核对/发药签名（签章）：': '' }, spread),
    note('药师提示：1、请遵医嘱服药，2、请在窗口点清药品；3、处方当日有效；4、发出药品不予退换'),
  ],
});

export const prescriptionKAPEL = formOfKAPEL(
  'KAPEL互联网医院处方（普通）',
  { '定点医疗机构编码：': () => '82690473（医疗保险）/7608249（公费医疗）' },
  { '现住址：': () => 'KAPEL', '病历号：': () => '手册' },
);
export const prescriptionPOLEV = formOfKAPEL(
  r => [r.hospitalNameCn || r.hospitalAllName || 'POLEV', '处方笺'],
  {},
  {},
);

const age = (report: Report) => years(report.patientAge);

const decoctionOfMEKAL: Part = ({ drugs = [] }) => {
  const doses = majorityValue(drugs, 'medicationDays');
  return band(
    row(
      { '用法：': () => spaced(...commonInstructions(drugs)), ...(doses && { '共：': () => [doses, '付'] }) },
      spread,
    ),
  );
};

const herbsOfMEKAL: Part = ({ drugs = [] }) =>
  herbs(
    herb => [
      // In `drugStandard`, the text after the slash describes the herb's packaging, so that text is omitted.
      spaced(herb.drugName, herb.drugStandard.split('/', 1)[0]?.replace(' ', '')),
      quantityOf(herb, drugs, herb.baseunit),
    ],
    { perLine: 3, below: decoctionOfMEKAL },
  );

export const getMEKALPreChineseTemplate: Page = {
  kind: 'herbs',
  prescriber: 'MEKAL',
  title: '中草药处方',
  body: [
    title(r => r.hospitalName, 0.2),
    title('门诊处方笺', 0.24, { right: '普通', size: 0.34 }),
    row({ '科别：': 'billDept', '门诊号：': 'patientId', '日期：': 'billDateTime' }, spread),
    rule(),
    row({ '姓名：': 'patientName', '年龄：': age, '性别：': 'sex' }, spread),
    rule(),
    row({ '临床诊断：': 'diagnosis' }),
    rule(),
    heading('R', 0.28),
    herbsOfMEKAL,
    rule(),
    row({ '医师：': 'billDoctor', '金额：': 'priceTotal' }, spread),
    rule(),
  ],
};
export const getNOPIMPreChineseTemplate = getMEKALPreChineseTemplate;

const drugDetails = (doctor: (report: Report) => Content): Page => ({
  kind: 'prescription',
  title: '西药中成药处方',
  body: [
    title(r => r.hospitalName, 0.24),
    title('门诊药品明细单', 0.18),
    row({ '科室：': 'billDept', '门诊号：': 'patientId' }, spread),
    rule(),
    row({ '患者姓名：': 'patientName', '年龄：': age, '性别：': 'sex' }, spread),
    rule(),
    row({ '诊断：': 'diagnosis' }),
    rule(),
    inWords(drug =>
      medicine(
        drug.drugName,
        spaced(drug.drugStandard, told('X ', drug.quantity)),
        told('用法 ', spaced(drug.dose, drug.drugUsage, drug.drugFrequency)),
      ),
    ),
    rule(),
    row({ '日期：': 'billDateTime', '金额 ': 'priceTotal', '医师：': doctor }, spread),
    rule(),
  ],
});

export const getMEKALPreWesternTemplate = drugDetails(r => signed(r.recipeSignImg, r.billDoctor));
export const getNOPIMPreWesternTemplate = drugDetails(r => r.billDoctor);
