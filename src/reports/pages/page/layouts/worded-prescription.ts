import {
  alike,
  beforeBlank,
  heading,
  herbs,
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
import { apart, insured, inWords, spaced, told } from '../prescriptions';

// Prescriptions that describe each drug in text instead of a table.

const spread = { look: 'spread' };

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
    inWords(drug => {
      // Whether `drugQuantityBaseunit` holds only a unit, such as "支" (vial), instead of a dose.
      const isBareUnit = /^([a-z]+|\D)$/i.test(textOf(drug.drugQuantityBaseunit));
      // The package unit is normally in `baseunit`. If `baseunit` is empty or holds a dose unit such as "mg", treat a
      // bare unit in `drugQuantityBaseunit` as the package unit.
      const isPackage = isBareUnit && /^([a-z]*|[片粒丸克]|毫[克升])$/i.test(textOf(drug.baseunit));
      // The ROVAM hospital sometimes leaves `drugDose` empty and sends the dose in `drugQuantityBaseunit` instead.
      const [amount, dose] =
        textOf(drug.drugDose) || isPackage
          ? [drug.quantity, drug.dose]
          : [withUnit(drug.drugQuantity, drug.baseunit), !isBareUnit && drug.drugQuantityBaseunit];
      return medicine(
        drug.drugName,
        apart(drug.drugStandard, amount),
        told('用法：', apart(dose, spaced(drug.drugFrequency, drug.drugUsage))),
      );
    }),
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
    apart(drug.drugStandard, told('X', drug.quantity)),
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
 * Returns the number of herbal doses: the `medicationDays` value that most of the drugs share. Falls back to `serialNo`
 * if that field looks like a number of doses, such as "7" or "14付".
 */
const dosesOfSAVIK = ({ drugs = [], serialNo }: Report) =>
  told('', alike(drugs, 'medicationDays') || /^\d\d?(?=\s*[付剂帖贴]?$)/.exec(textOf(serialNo))?.[0], '付');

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
    herbs(herb => [
      spaced(herb.drugName, herb.drugStandard),
      spaced(told('(', herb.quantity, ')'), told('¥', withCents(herb.drugUnitPrice))),
    ]),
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
