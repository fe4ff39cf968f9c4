import {
  ageText,
  base64Image,
  type Content,
  type Diagnosis,
  divider,
  dosageOf,
  heading,
  herbGrid,
  isHerbal,
  listOf,
  matchesCode,
  medicineText,
  note,
  type Page,
  type Part,
  quarterWidthFields,
  type Report,
  row,
  sexText,
  textOf,
  thirdWidthFields,
  title,
  withoutTime,
} from '../kit';
import {
  drugsAsText,
  herbForText,
  joinWithSpace,
  joinWithWideSpace,
  labelled,
  paymentTypeText,
  signatureOrName,
  validityText,
  withMultiplicationSign,
  withSlash,
} from '../prescriptions';

// Hospital-specific layouts for online prescription orders. These layouts describe each drug in text instead of in a
// table.

const doctorSignature = (r: Report) => signatureOrName(r.recipeSignImg, r.doctorUserName);

const numberedPrescriptionPage = (hospital: string, renderPharmacist: (report: Report) => Content): Page => ({
  kind: 'order',
  title: `${hospital}原始处方`,
  fontSize: 0.14,
  body: [
    title(r => r.hospitalNameCn, 0.24, { right: '普通', labelSize: 0.14 }),
    row({ '处方号：': 'recipeNo' }),
    divider(),
    thirdWidthFields({ '姓名：': 'patientName', '性别：': r => sexText(r.sex), '年龄：': 'age' }),
    thirdWidthFields({
      '门诊号：': 'patientId',
      '科室：': 'deptName',
      '日期：': r => withoutTime(r.recipeBillTime),
    }),
    row({ '诊断：': 'diagnosis' }),
    divider(),
    drugsAsText((drug, position) =>
      medicineText(
        [position, '、', drug.drugName],
        joinWithSpace(drug.drugStandard, withMultiplicationSign('X', drug.quantity)),
        labelled('用法 ：', dosageOf(drug, ['每次 ', '用']).join('，')),
      ),
    ),
    divider(),
    row(
      {
        '医师：': doctorSignature,
        '药品金额：': ['durgTotalAmount', r => labelled('￥', r.durgTotalAmount)],
      },
      { className: 'spread' },
    ),
    r =>
      row(
        {
          '审核/调配：': renderPharmacist,
          ...(textOf(r.distributePharmacistName) && { '核对/发药：': 'distributePharmacistName' }),
        },
        { className: 'spread' },
      ),
    divider(),
    r => note(`1、请遵医嘱服用，如有不适，请前往医院就诊。2、请拿到药品时清点药品。3、${validityText(r)}`),
  ],
});

const pharmacistSignature = (r: Report) => base64Image(r.auditSign, 'png') || r.auditPharmacistName;

export const getMEKALOrderTemplate = numberedPrescriptionPage('MEKAL', pharmacistSignature);
export const getROVAMOrderTemplate = numberedPrescriptionPage('ROVAM', r => r.auditPharmacistName);
export const getNOPIMOrderTemplate = numberedPrescriptionPage('NOPIM', r => r.auditPharmacistName);

/**
 * Returns "否" (no) if `medicalInsuranceFlag` is 0, or "是" (yes) for any other value. If the flag is missing, returns
 * `false`, which renders as a blank field.
 */
const insuredText = ({ medicalInsuranceFlag: flag }: Report) =>
  textOf(flag) !== '' && (matchesCode(flag, '0') ? '否' : '是');

const textPrescriptionPage = (hospital: string, diagnosis: Part, signatures: Part): Page => ({
  kind: 'order',
  title: '处方签',
  sheetClassName: 'open px700',
  fontSize: 0.14,
  body: [
    title(r => r.hospitalAllName || `${hospital}处方笺`, 0.24, {
      left: '普通',
      right: '当日有效',
      labelSize: 0.12,
    }),
    row({ '门诊号：': 'patientId', 'NO：': 'recipeNo', '': 'recipeBillTime' }, { width: [34, 34, 29] }),
    divider('tight'),
    quarterWidthFields({
      '姓名：': 'patientName',
      '性别：': r => sexText(r.sex),
      '年龄：': 'age',
      '医保：': insuredText,
    }),
    divider('tight'),
    diagnosis,
    heading('R', 0.3),
    note('处方当日有效'),
    drugsAsText(drug =>
      medicineText(
        drug.drugName,
        joinWithWideSpace(drug.drugStandard, drug.quantity),
        labelled(
          '用法：',
          joinWithWideSpace(withSlash(drug.dose, drug.drugDoseUnit), drug.drugUsage, drug.drugFrequency),
        ),
      ),
    ),
    divider(),
    signatures,
    divider('tight'),
    row(
      { '药品金额：': ['durgTotalAmount', r => labelled('¥', r.durgTotalAmount)] },
      { className: 'strong' },
    ),
  ],
});

const diagnosesText = (r: Report): Content => {
  const diagnosisList = listOf<Diagnosis>(r.diagnosisList);
  return diagnosisList.length > 0
    ? diagnosisList.map(entry => [entry.diagnosis, '-', entry.diagCode, ','])
    : r.diagnosis;
};

const signatureAndSeal = (r: Report) => [
  doctorSignature(r),
  base64Image(r.hospitalOfficialsealUrl, 'png', '50px'),
];
const pharmacistFields = {
  '审核/调配：': (r: Report) => pharmacistSignature(r) || '/',
  '复核：': '',
} as const;

export const getPELOVOrderTemplate = textPrescriptionPage(
  'PELOV',
  row({ '临床诊断：': diagnosesText, '科别：': 'deptName' }, { width: [69, 29] }),
  row({ '医师：': signatureAndSeal, ...pharmacistFields }, { className: 'bold' }),
);
export const getMARUNOrderTemplate = textPrescriptionPage(
  'MARUN',
  row({ '临床诊断：': 'diagnosis', '科别：': 'deptName' }, { width: [69, 29] }),
  row({ '医师：': signatureAndSeal, '调配：': '', ...pharmacistFields }, { className: 'bold' }),
);

const westernDrugsOfTUMEK = drugsAsText(drug =>
  medicineText(
    drug.drugName,
    [drug.drugStandard, labelled('*', drug.quantity)],
    joinWithSpace(drug.dose, drug.drugUsage, drug.drugFrequency),
    'spread',
  ),
);

const herbsOfTUMEK: Part = ({ drugs = [] }) =>
  herbGrid(herb => [herb.drugName, herbForText(herb, drugs).quantity]);

export const getTUMEKOrderTemplate: Page = {
  kind: 'order',
  fontSize: 0.2,
  body: [
    r => note(r.recipeNo),
    title(r => r.hospitalNameCn, 0.32),
    title('门诊处方笺', 0.28, { right: '普通', labelSize: 0.2 }),
    thirdWidthFields({ '科别：': 'deptName', '卡号：': 'electronicHealthCard', '日期：': 'recipeBillTime' }),
    divider(),
    quarterWidthFields({
      '姓名：': 'visitPatientName',
      '性别：': r => sexText(r.visitSex),
      '年龄：': r => ageText(r.visitAge),
      '费别：': paymentTypeText,
    }),
    divider(),
    row({ '诊断：': 'diagnosis' }),
    divider('flush'),
    heading('R', 0.28),
    r => (isHerbal(r) ? herbsOfTUMEK : westernDrugsOfTUMEK),
    divider(),
    thirdWidthFields({
      '医生：': 'doctorUserName',
      '审核：': 'auditPharmacistName',
      '药品金额：': ['recipeAmount', r => labelled('￥', r.recipeAmount)],
    }),
    thirdWidthFields({
      '调配：': 'distributePharmacistName',
      '核对：': 'auditPharmacistName',
      '发药：': 'distributePharmacistName',
    }),
    divider(),
    note('注：1.处方开具后24小时内有效。'),
    note('2.慢性病。'),
  ],
};
