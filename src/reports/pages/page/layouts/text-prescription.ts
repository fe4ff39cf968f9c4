import {
  ageText,
  type Drug,
  divider,
  heading,
  herbGrid,
  majorityValueOf,
  medicineText,
  note,
  numberOf,
  type Page,
  type Part,
  type Report,
  row,
  type TextValue,
  textOf,
  thirdWidthFields,
  title,
  withCents,
  withNestedRecord,
  withoutTime,
  withUnit,
} from '../kit';
import {
  drugsAsText,
  herbQuantityOf,
  insuranceTag,
  joinWithSpace,
  joinWithWideSpace,
  labelled,
  withMultiplicationSign,
  withTwoDecimals,
} from '../prescriptions';

// Prescriptions that describe each drug in text instead of a table.

const spreadStyle = { className: 'spread' };

/**
 * Ranks a unit by size: 3 for a box, 2 for a package that may hold a single dose, such as "袋" (bag), 1 for any other
 * unit, such as "片" (tablet), 0 for a missing unit, and -1 for a measure, such as "mg".
 */
function sizeRankOf(unit: string): number {
  if (/^[盒箱罐桶筒]$/.test(unit)) return 3;
  if (/^[瓶支袋包板贴]$/.test(unit)) return 2;
  if (/^([a-zμ]+|[毫微]?[克升]|.*单位)$/i.test(unit)) return -1;
  return unit ? 1 : 0;
}

/**
 * Returns a drug with its quantity and dose. ROVAM puts the quantity's unit in `baseunit`, and the dose, or only its
 * unit, in `drugQuantityBaseunit`. Some records have the two units the other way round, as at all other hospitals. So
 * if `drugQuantityBaseunit` holds the larger unit (see `sizeRankOf`), that unit belongs to the quantity.
 */
function normalizeDrugOfROVAM(drug: Drug): Drug {
  const doseOrUnit = textOf(drug.drugQuantityBaseunit);
  const quantity = withUnit(drug.drugQuantity, drug.baseunit);
  const dose = withUnit(drug.drugDose, doseOrUnit);
  const isUnit =
    !/^[\d半]/.test(doseOrUnit) && (dose !== '' || doseOrUnit.length === 1 || sizeRankOf(doseOrUnit) < 0);
  if (!isUnit) return { ...drug, quantity, dose: doseOrUnit };
  return sizeRankOf(doseOrUnit) > sizeRankOf(textOf(drug.baseunit)) ? drug : { ...drug, quantity, dose };
}

export const getROVAMPreTemplate: Page = {
  kind: 'prescription',
  fontSize: 0.14,
  body: [
    title(r => [r.hospitalAllName, '处方笺'], 0.22, { right: '普通', labelSize: 0.14 }),
    thirdWidthFields({ 门诊西药调剂室: null, '门诊号：': 'visitId', '处方编号：': 'reportNo' }),
    thirdWidthFields({ '科别：': 'orderingDept', '费别：': 'chargeType', '日期：': 'billDateTime' }),
    thirdWidthFields({ '患者姓名：': 'patientName', '性别：': 'sex', '年龄：': r => ageText(r.patientAge) }),
    row({ '地址：': 'serviceAgency' }),
    divider(),
    row({ '诊断：': 'diagnosis' }),
    divider('flush'),
    heading('Rp：'),
    withNestedRecord(
      r => ({ ...r, drugs: r.drugs?.map(normalizeDrugOfROVAM) }),
      drugsAsText(drug =>
        medicineText(
          drug.drugName,
          joinWithWideSpace(drug.drugStandard, drug.quantity),
          labelled('用法：', joinWithWideSpace(drug.dose, joinWithSpace(drug.drugFrequency, drug.drugUsage))),
        ),
      ),
    ),
    divider(),
    row({ '审核：': 'createBy', '核对：': 'verifiedBy', '医师：': 'billDoctor' }, spreadStyle),
    row({ '调配：': 'createBy', '发药：': 'verifiedBy', '费用：': 'priceTotal' }, spreadStyle),
  ],
};

/** Formats an amount with two decimals. Returns `false` for an amount of 0, so that nothing is shown. */
const omitZeroAmount = (amount: TextValue) => numberOf(amount) !== 0 && withTwoDecimals(amount);

export const getDORAVPreTemplate: Page = {
  kind: 'prescription',
  prescriptionSource: 'DORAV',
  body: [
    title(r => r.hospitalName, 0.24, { left: '费别：其他', right: '当日有效', labelSize: 0.16 }),
    title('普通处方笺', 0.22, { left: '公费类别：自费', labelSize: 0.16 }),
    row({
      '姓名：': 'patientName',
      '性别：': 'sex',
      '年龄：': 'patientAge',
      '科别：': 'billDept',
      '病区：': '',
      '床号：': '',
    }),
    divider(),
    row({ '诊断：': 'diagnosis', '门诊号/住院号：': 'patientId' }, { width: [70, 29] }),
    divider('flush'),
    heading('R', 0.3),
    drugsAsText(drug =>
      medicineText(
        drug.drugName,
        [
          joinWithWideSpace(drug.drugStandard, drug.quantity, omitZeroAmount(drug.totalCost)),
          insuranceTag('普'),
        ],
        labelled('用法：', joinWithSpace(drug.dose, drug.drugFrequency, drug.drugUsage)),
        'spread',
      ),
    ),
    row({ '医师：': 'billDoctor', '系统管理员：': '', '': 'billDateTime' }, spreadStyle),
    divider(),
    row(
      {
        '应收：': ['priceTotal', r => omitZeroAmount(r.priceTotal)],
        '实收：': r => omitZeroAmount(r.priceTotal),
        当日有效: null,
      },
      spreadStyle,
    ),
  ],
};

const formatChineseDate = (time: TextValue) =>
  textOf(time).replace(/^(\d{4})[-/](\d\d?)[-/](\d\d?)\b.*/, (_, year, month, day) =>
    [year, '年', month.padStart(2, '0'), '月', day.padStart(2, '0'), '日'].join(''),
  );

const drugsOfSAVIK = drugsAsText(drug =>
  medicineText(
    drug.drugName,
    joinWithWideSpace(drug.drugStandard, withMultiplicationSign('X', drug.quantity)),
    [labelled('每次 ', drug.dose), labelled('， ', drug.drugFrequency), labelled('， ', drug.drugUsage)],
    'spread',
  ),
);

const signatureFields = { '医师：': 'billDoctor', '审核配药：': '', '核对发药：': '' } as const;
const signaturesAndCost = row({ ...signatureFields, '药费：': 'priceTotal' }, { className: 'spread strong' });

const prescriptionNumberField = { '编号：': (r: { reportNo?: TextValue }) => textOf(r.reportNo).slice(15) };

/**
 * Returns how many herbal doses to take. `serialNo` holds either this, such as "7" or "每日1付" (1 dose a day), or a
 * serial number. A `serialNo` of one or two digits is used only if the herbs have no `medicationDays`.
 */
function doseCountTextOfSAVIK({ drugs = [], serialNo }: Report): string {
  const serialText = textOf(serialNo);
  if (/[付剂帖贴]/.test(serialText)) return serialText;
  return withUnit(majorityValueOf(drugs, 'medicationDays') || /^\d\d?$/.exec(serialText)?.[0], '付');
}

const herbsOfSAVIK: Part = ({ drugs = [], serialNo }) => {
  // `serialNo` may hold a text such as "每日1付，共7付" (1 dose a day, 7 doses in total). Its largest number is then the
  // number of doses.
  const numbers = textOf(serialNo).match(/\d+/g) ?? [];
  const doseCount = Math.max(...numbers.map(Number));
  return herbGrid(herb => {
    const quantity = herbQuantityOf(herb, drugs, herb.drugQuantityBaseunit, doseCount);
    return [
      joinWithSpace(herb.drugName, herb.drugStandard),
      joinWithSpace(
        quantity.includes('（') ? quantity : labelled('(', quantity, ')'),
        labelled('单价¥', withCents(herb.drugUnitPrice)),
      ),
    ];
  });
};

const bodiesByReportClass: Record<string, Part> = {
  西药: [
    title(r => [r.hospitalName, labelled('（', r.reportClass, '）')], 0.2),
    title(r => r.reportName, 0.28),
    row({ '处方日期：': r => withoutTime(r.billDateTime) }, { className: 'end' }),
    row({
      '姓名：': 'patientName',
      '病人ID：': 'patientId',
      '性别：': 'sex',
      '年龄：': 'patientAge',
      '科别：': 'orderingDept',
    }),
    row({ '费别：': 'chargeType' }),
    row({ '临床诊断：': 'diagnosis' }),
    divider(),
    drugsOfSAVIK,
    divider(),
    signaturesAndCost,
  ],
  中草药: [
    title(r => [r.hospitalName, '（', r.reportClass, '）'], 0.2),
    title(r => r.reportName, 0.28),
    row({
      '处方日期：': r => withoutTime(r.billDateTime),
      '病人ID：': 'patientId',
      ...prescriptionNumberField,
    }),
    divider(),
    row({ '姓名：': 'patientName', '性别：': 'sex', '年龄：': 'patientAge', '费别：': 'chargeType' }),
    row({ '科别：': 'orderingDept', '药房：': 'reqDept', '剂量：': doseCountTextOfSAVIK }),
    divider(),
    row({ '临床诊断：': 'diagnosis' }),
    divider(),
    herbsOfSAVIK,
    divider(),
    row(signatureFields),
  ],
  麻精: [
    title(r => [r.hospitalName, '（西药）'], 0.2),
    title(r => [r.reportName, labelled(' "', textOf(r.reportName).slice(0, 1), '"')], 0.28),
    row({ '': null, '处方日期：': r => formatChineseDate(r.billDateTime), ...prescriptionNumberField }),
    row({ '姓名：': 'patientName', '年龄：': 'patientAge', '性别：': 'sex', '病人ID：': 'patientId' }),
    row({ '身份证号：': 'idNo', '临床诊断：': 'diagnosis' }),
    row({ '科别：': 'orderingDept', 疗区: '', 床号: '' }),
    row({ 代办人: '', 年龄: '', '男、女': '', 身份证号码: '' }),
    divider(),
    drugsOfSAVIK,
    divider(),
    signaturesAndCost,
  ],
};

export const getSAVIKPreTemplate: Page = {
  kind: 'prescription',
  fontSize: 0.14,
  watermark: { picture: '/patienthtml/public/images/SAVIK.jpg' },
  paperColour: r => r.reportClass === '麻精' && 'pink',
  body: [
    r => new Map(Object.entries(bodiesByReportClass)).get(textOf(r.reportClass)) ?? bodiesByReportClass.西药,
    divider(),
    note(
      '注: 1、药品请当面点清；2、处方当日有效；3、根据卫生部《医疗机构药事管理暂行规定》中第二十七条规定：“为保证患者用药安全；药品一经发出，不可退换，多谢合作”',
    ),
  ],
};
