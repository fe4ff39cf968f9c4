import {
  ageText,
  base64Image,
  box,
  type Content,
  type Drug,
  divider,
  heading,
  herbGrid,
  highlight,
  isHerbal,
  type LabelledFields,
  linedColumns,
  majorityValueOf,
  matchesCode,
  medicineText,
  note,
  numberOf,
  type Page,
  type Part,
  type Report,
  row,
  sharedInstructionsOf,
  textOf,
  title,
  withUnit,
} from '../kit';
import {
  drugsAsText,
  findDosedHerbs,
  herbQuantityOf,
  isQuantityForDoses,
  joinWithSpace,
  joinWithWideSpace,
  labelled,
  signatureOrName,
  withTwoDecimals,
} from '../prescriptions';

const spreadStyle = { className: 'spread' };

/**
 * Returns the volume to drink each time, or `false` if it is unknown. `drugDose` is either that volume, which is the
 * same for all herbs, or the weight of one herb.
 */
function drinkVolumeOf(drugs: readonly Drug[], doseCount: number, hasPortions: boolean): Content {
  const [dosedHerbs, hasSameDose] = findDosedHerbs(drugs);
  // `drugDose` is a weight if every herb's `drugQuantity` equals `drugDose` or `drugDose * doseCount`.
  const isDoseWeight = dosedHerbs.every(
    herb => isQuantityForDoses(herb, 1) || isQuantityForDoses(herb, doseCount),
  );
  if (!hasSameDose || isDoseWeight) return false;
  // A dose labelled as grams counts as a volume only if the number of portions is known.
  const isDoseInGrams = dosedHerbs.some(({ dose }) => /[g克]$/i.test(dose));
  if (isDoseInGrams && !hasPortions) return false;
  const drugDose = dosedHerbs[0]?.drugDose;
  return withUnit(numberOf(drugDose) ?? drugDose, '毫升');
}

/** Renders the instructions for boiling and taking herbs on the KAPEL and POLEV prescriptions. */
const instructionsOfKAPEL: Part = ({ drugs = [] }) => {
  const doseCount = majorityValueOf(drugs, 'medicationDays');
  const portionCount = majorityValueOf(drugs, 'portions');
  const hasPortions = /^\d+$/.test(portionCount);
  return highlight(
    joinWithWideSpace(
      labelled('', doseCount, '剂水煎'),
      drinkVolumeOf(drugs, Number(doseCount), hasPortions),
      hasPortions && ['分', portionCount, '次口服'],
      ...sharedInstructionsOf(drugs),
      labelled('调', doseCount, '剂'),
    ),
  );
};

const herbsOfKAPEL: Part = ({ drugs = [] }) =>
  herbGrid(
    herb => {
      const amount = herbQuantityOf(herb, drugs, herb.drugQuantityBaseunit);
      const unit = textOf(herb.baseunit);
      const lacksUnit = amount !== '' && !amount.includes(unit);
      return [herb.drugName, [amount, lacksUnit && ['(', unit, ')']]];
    },
    { instructionsBelow: instructionsOfKAPEL },
  );

const drugsOfKAPEL = drugsAsText((drug, position) =>
  medicineText(
    [position, '、', joinWithSpace(drug.drugName, drug.drugStandard)],
    labelled('*', drug.quantity, ' '),
    joinWithSpace(labelled('每次', drug.dose), drug.drugUsage, drug.drugFrequency),
    'running',
  ),
);

const formOfKAPEL = (
  formTitle: Part,
  idFields: LabelledFields<Report>,
  extraFields: LabelledFields<Report>,
): Page => ({
  kind: 'prescription',
  sheetClassName: 'open px800',
  body: [
    title(formTitle, 0.24, { right: r => matchesCode(r.ccfbz, '1') && '长期', labelSize: 0.14 }),
    row({ ...idFields, '费别：': 'chargeType' }, spreadStyle),
    row({ '科别：': 'billDept', ...extraFields }, spreadStyle),
    row(
      { '姓名：': 'patientName', '性别：': 'sex', '年龄：': 'patientAge', '就诊卡号：': 'patientId' },
      spreadStyle,
    ),
    box(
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
            row({ '医师：': r => base64Image(r.billDoctorSignImg, 'jpg'), '医师签名（盖章）：': '' }),
          ],
        ],
      ),
    ),
    row(
      {
        '药品金额：': ['priceTotal', r => labelled('￥', r.priceTotal)],
        '发票号码：': 'serialNo',
        '开方时间：': 'billDateTime',
      },
      spreadStyle,
    ),
    row(
      { '处方号：': 'reportNo', '审核/调配签名（签章）：': '', '核对/发药签名（签章）：': '' },
      spreadStyle,
    ),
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

const ageOf = (report: Report) => ageText(report.patientAge);

const instructionsOfMEKAL: Part = ({ drugs = [] }) => {
  const doseCount = majorityValueOf(drugs, 'medicationDays');
  return highlight(
    row(
      {
        '用法：': () => joinWithSpace(...sharedInstructionsOf(drugs)),
        ...(doseCount && { '共：': () => [doseCount, '付'] }),
      },
      spreadStyle,
    ),
  );
};

const herbsOfMEKAL: Part = ({ drugs = [] }) =>
  herbGrid(
    herb => [
      // In `drugStandard`, the text after the slash describes the herb's packaging, so that text is omitted.
      joinWithSpace(herb.drugName, herb.drugStandard.split('/', 1)[0]?.replace(' ', '')),
      herbQuantityOf(herb, drugs, herb.baseunit),
    ],
    { herbsPerLine: 3, instructionsBelow: instructionsOfMEKAL },
  );

export const getMEKALPreChineseTemplate: Page = {
  kind: 'herbs',
  prescriptionSource: 'MEKAL',
  title: '中草药处方',
  body: [
    title(r => r.hospitalName, 0.2),
    title('门诊处方笺', 0.24, { right: '普通', labelSize: 0.34 }),
    row({ '科别：': 'billDept', '门诊号：': 'patientId', '日期：': 'billDateTime' }, spreadStyle),
    divider(),
    row({ '姓名：': 'patientName', '年龄：': ageOf, '性别：': 'sex' }, spreadStyle),
    divider(),
    row({ '临床诊断：': 'diagnosis' }),
    divider(),
    heading('R', 0.28),
    herbsOfMEKAL,
    divider(),
    row(
      { '医师：': 'billDoctor', '金额：': ['priceTotal', r => withTwoDecimals(r.priceTotal)] },
      spreadStyle,
    ),
    divider(),
  ],
};
export const getNOPIMPreChineseTemplate = getMEKALPreChineseTemplate;

const drugDetailsPage = (renderDoctor: (report: Report) => Content): Page => ({
  kind: 'prescription',
  title: '西药中成药处方',
  body: [
    title(r => r.hospitalName, 0.24),
    title('门诊药品明细单', 0.18),
    row({ '科室：': 'billDept', '门诊号：': 'patientId' }, spreadStyle),
    divider(),
    row({ '患者姓名：': 'patientName', '年龄：': ageOf, '性别：': 'sex' }, spreadStyle),
    divider(),
    row({ '诊断：': 'diagnosis' }),
    divider(),
    drugsAsText(drug =>
      medicineText(
        drug.drugName,
        joinWithSpace(drug.drugStandard, labelled('X ', drug.quantity)),
        labelled('用法 ', joinWithSpace(drug.dose, drug.drugUsage, drug.drugFrequency)),
      ),
    ),
    divider(),
    row({ '日期：': 'billDateTime', '金额 ': 'priceTotal', '医师：': renderDoctor }, spreadStyle),
    divider(),
  ],
});

export const getMEKALPreWesternTemplate = drugDetailsPage(r =>
  signatureOrName(r.recipeSignImg, r.billDoctor),
);
export const getNOPIMPreWesternTemplate = drugDetailsPage(r => r.billDoctor);
