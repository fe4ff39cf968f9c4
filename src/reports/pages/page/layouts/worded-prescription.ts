import {
  about,
  beforeBlank,
  type Drug,
  heading,
  herbs,
  majorityValue,
  medicine,
  note,
  type Page,
  type Part,
  type Report,
  row,
  rule,
  type Text,
  textOf,
  thirds,
  title,
  withCents,
  withUnit,
  years,
} from '../kit';
import { apart, insured, inWords, quantityOf, spaced, times, told } from '../prescriptions';

// Prescriptions that describe each drug in text instead of a table.

const spread = { look: 'spread' };

/**
 * Returns 3 for a box, 2 for a package that may hold a single dose, such as "袋", 1 for any other unit, such as "片"
 * (tablet), 0 for a missing unit, and -1 for a measure, such as "mg".
 */
function packageSize(unit: string): number {
  if (/^[盒箱罐桶筒]$/.test(unit)) return 3;
  if (/^[瓶支袋包板贴]$/.test(unit)) return 2;
  if (/^([a-zμ]+|[毫微]?[克升]|.*单位)$/i.test(unit)) return -1;
  return unit ? 1 : 0;
}

/**
 * Returns a drug with its quantity and dose. ROVAM puts the quantity's unit in `baseunit`, and the dose, or only its
 * unit, in `drugQuantityBaseunit`. Some records have the two units the other way round, as at all other hospitals. So
 * if `drugQuantityBaseunit` holds the larger unit (see `packageSize`), that unit belongs to the quantity.
 */
function readDrugOfROVAM(drug: Drug): Drug {
  const unit = textOf(drug.drugQuantityBaseunit);
  const quantity = withUnit(drug.drugQuantity, drug.baseunit);
  const dose = withUnit(drug.drugDose, unit);
  const isUnit = !/^[\d半]/.test(unit) && (dose || unit.length === 1 || packageSize(unit) < 0);
  if (!isUnit) return { ...drug, quantity, dose: unit };
  return packageSize(unit) > packageSize(textOf(drug.baseunit)) ? drug : { ...drug, quantity, dose };
}

export const getROVAMPreTemplate: Page = {
  kind: 'prescription',
  text: 0.14,
  body: [
    title(r => [r.hospitalAllName, '处方笺'], 0.22, { right: '普通', size: 0.14 }),
    thirds({ 门诊西药调剂室: null, '门诊号：': 'visitId', '处方编号：': 'reportNo' }),
    thirds({ '科别：': 'orderingDept', '费别：': 'chargeType', '日期：': 'billDateTime' }),
    thirds({ '患者姓名：': 'patientName', '性别：': 'sex', '年龄：': r => years(r.patientAge) }),
    row({ '地址：': 'serviceAgency' }),
    rule(),
    row({ '诊断：': 'diagnosis' }),
    rule('flush'),
    heading('Rp：'),
    about(
      r => ({ ...r, drugs: r.drugs?.map(readDrugOfROVAM) }),
      inWords(drug =>
        medicine(
          drug.drugName,
          apart(drug.drugStandard, drug.quantity),
          told('用法：', apart(drug.dose, spaced(drug.drugFrequency, drug.drugUsage))),
        ),
      ),
    ),
    rule(),
    row({ '审核：': 'createBy', '核对：': 'verifiedBy', '医师：': 'billDoctor' }, spread),
    row({ '调配：': 'createBy', '发药：': 'verifiedBy', '费用：': 'priceTotal' }, spread),
  ],
};

const paid = (amount: Text) => amount !== '0.00' && amount;

export const getDORAVPreTemplate: Page = {
  kind: 'prescription',
  prescriber: 'DORAV',
  body: [
    title(r => r.hospitalName, 0.24, {
      left: r => told('费别：', r.chargeType),
      right: '当日有效',
      size: 0.16,
    }),
    title('普通处方笺', 0.22),
    row({
      '姓名：': 'patientName',
      '性别：': 'sex',
      '年龄：': 'patientAge',
      '科别：': 'billDept',
      '病区：': '',
      '床号：': '',
    }),
    rule(),
    row({ '诊断：': 'diagnosis', '门诊号/住院号：': 'patientId' }, { width: [70, 29] }),
    rule('flush'),
    heading('R', 0.3),
    inWords(drug =>
      medicine(
        drug.drugName,
        [apart(drug.drugStandard, drug.quantity, paid(drug.totalCost)), insured('普')],
        told('用法：', spaced(drug.dose, drug.drugFrequency, drug.drugUsage)),
        'spread',
      ),
    ),
    row({ '医师：': 'billDoctor', '系统管理员：': '', '': 'billDateTime' }, spread),
    rule(),
    row(
      {
        '应收：': ['priceTotal', r => paid(r.priceTotal)],
        '实收：': '',
        当日有效: null,
      },
      spread,
    ),
  ],
};

const chineseDate = (time: Text) =>
  textOf(time).replace(/^(\d{4})[-/](\d\d?)[-/](\d\d?)\b.*/, (_, year, month, day) =>
    [year, '年', month.padStart(2, '0'), '月', day.padStart(2, '0'), '日'].join(''),
  );

const drugsOfSAVIK = inWords(drug =>
  medicine(
    drug.drugName,
    apart(drug.drugStandard, times('X', drug.quantity)),
    [told('每次 ', drug.dose), told('， ', drug.drugFrequency), told('， ', drug.drugUsage)],
    'spread',
  ),
);

const signedWithCost = row(
  { '医师：': 'billDoctor', '审核配药：': '', '核对发药：': '', '药费：': 'priceTotal' },
  { look: 'spread strong' },
);

const number = { '编号：': (r: { reportNo?: Text }) => textOf(r.reportNo).slice(15) };

/**
 * Returns the number of herbal doses. `serialNo` holds it, for example as "7" or "每日1付", but may also be a serial
 * number. A short number counts only if the herbs have no `medicationDays`.
 */
function dosesOfSAVIK({ drugs = [], serialNo }: Report): string {
  const said = textOf(serialNo);
  if (/[付剂帖贴]/.test(said)) return said;
  return withUnit(majorityValue(drugs, 'medicationDays') || /^\d\d?$/.exec(said)?.[0], '付');
}

const herbsOfSAVIK: Part = ({ drugs = [], serialNo }) => {
  // The largest number in "每日1付，共7付" (1 dose a day, 7 doses in total) is the number of doses.
  const counted = Math.max(...(textOf(serialNo).match(/\d+/g) ?? []).map(Number));
  return herbs(herb => {
    const quantity = quantityOf(herb, drugs, herb.drugQuantityBaseunit, counted);
    return [
      spaced(herb.drugName, herb.drugStandard),
      spaced(
        quantity.includes('（') ? quantity : told('(', quantity, ')'),
        told('单价¥', withCents(herb.drugUnitPrice)),
      ),
    ];
  });
};

const formsOfSAVIK: Record<string, Part> = {
  西药: [
    title(r => [r.hospitalName, told('（', r.reportClass, '）')], 0.2),
    title(r => r.reportName, 0.28),
    row({ '处方日期：': r => beforeBlank(r.billDateTime) }, { look: 'end' }),
    row({
      '姓名：': 'patientName',
      '病人ID：': 'patientId',
      '性别：': 'sex',
      '年龄：': 'patientAge',
      '科别：': 'orderingDept',
    }),
    row({ '费别：': 'chargeType' }),
    row({ '临床诊断：': 'diagnosis' }),
    rule(),
    drugsOfSAVIK,
    rule(),
    signedWithCost,
  ],
  中草药: [
    title(r => [r.hospitalName, '（', r.reportClass, '）'], 0.2),
    title(r => r.reportName, 0.28),
    row({ '处方日期：': r => beforeBlank(r.billDateTime), '病人ID：': 'patientId', ...number }),
    rule(),
    row({ '姓名：': 'patientName', '性别：': 'sex', '年龄：': 'patientAge', '费别：': 'chargeType' }),
    row({ '科别：': 'orderingDept', '药房：': 'reqDept', '剂量：': dosesOfSAVIK }),
    rule(),
    row({ '临床诊断：': 'diagnosis' }),
    rule(),
    herbsOfSAVIK,
    rule(),
    row({ '医师：': 'billDoctor', '审核配药：': '', '核对发药：': '' }),
  ],
  麻精: [
    title(r => [r.hospitalName, '（西药）'], 0.2),
    title(r => [r.reportName, told(' "', textOf(r.reportName).slice(0, 1), '"')], 0.28),
    row({ '': null, '处方日期：': r => chineseDate(r.billDateTime), ...number }),
    row({ '姓名：': 'patientName', '年龄：': 'patientAge', '性别：': 'sex', '病人ID：': 'patientId' }),
    row({ '身份证号：': 'idNo', '临床诊断：': 'diagnosis' }),
    row({ '科别：': 'orderingDept', 疗区: '', 床号: '' }),
    row({ 代办人: '', 年龄: '', '男、女': '', 身份证号码: '' }),
    rule(),
    drugsOfSAVIK,
    rule(),
    signedWithCost,
  ],
};

export const getSAVIKPreTemplate: Page = {
  kind: 'prescription',
  text: 0.14,
  mark: { picture: '/patienthtml/public/images/SAVIK.jpg' },
  paper: r => r.reportClass === '麻精' && 'pink',
  body: [
    r => new Map(Object.entries(formsOfSAVIK)).get(textOf(r.reportClass)) ?? formsOfSAVIK.西药,
    rule(),
    note(
      '注: 1、药品请当面点清；2、处方当日有效；3、根据卫生部《医疗机构药事管理暂行规定》中第二十七条规定：“为保证患者用药安全；药品一经发出，不可退换，多谢合作”',
    ),
  ],
};
