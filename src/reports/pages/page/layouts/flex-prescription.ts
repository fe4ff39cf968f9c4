import {
  columns,
  divider,
  halfWidthFields,
  heading,
  hospitalNameWatermark,
  isHerbal,
  type LabelledFields,
  medicineText,
  note,
  type Page,
  type Part,
  quarterWidthFields,
  type Report,
  row,
  sexText,
  standardHerbGrid,
  textOf,
  thirdWidthFields,
  title,
} from '../kit';
import {
  drugsAsText,
  joinWithSpace,
  joinWithWideSpace,
  labelled,
  withMultiplicationSign,
} from '../prescriptions';

const westernDrugs: Part = drugsAsText(drug =>
  medicineText(
    drug.drugName,
    joinWithSpace(drug.drugStandard, withMultiplicationSign('X', drug.quantity)),
    joinWithWideSpace(drug.dose, drug.drugUsage, drug.drugFrequency),
    'spread',
  ),
);

const herbsOrWesternDrugs: Part = r => (isHerbal(r) ? standardHerbGrid : westernDrugs);

interface PrescriptionPageOptions {
  /** The prescription number, shown above the hospital's name. */
  prescriptionNumber?: Part;
  firstRowFields?: LabelledFields<Report>;
  sexField?: LabelledFields<Report>[string];
  drugs?: Part;
  doctorFields?: LabelledFields<Report>;
  dispenserFieldsOf?: (report: Report) => LabelledFields<Report>;
}

const defaultFirstRowFields: LabelledFields<Report> = {
  '科别：': 'reqDept',
  '费别：': 'chargeType',
  '卡号：': 'electronicHealthCard',
  '日期：': 'reportDateTime',
};

/**
 * Builds an outpatient prescription page. The second argument overrides the parts that vary by hospital, such as the
 * report fields that supply the date and the staff names.
 */
const outpatientPrescriptionPage = (
  hospital: Part,
  {
    prescriptionNumber = r => note(r.reportNo),
    firstRowFields = defaultFirstRowFields,
    sexField = 'sex',
    drugs = westernDrugs,
    doctorFields = { '医生：': 'requestDoctor', '审核：': 'reviewDoctor' },
    dispenserFieldsOf = () => ({ '发药：': 'distributePharmacistName' }),
  }: PrescriptionPageOptions = {},
): Page => ({
  kind: 'prescription',
  sheetClassName: 'open',
  fontSize: 0.14,
  body: [
    prescriptionNumber,
    title(hospital, 0.26, { right: '普通', labelSize: 0.16 }),
    title('门诊处方签', 0.18),
    quarterWidthFields(firstRowFields, 'bold'),
    divider('tight'),
    thirdWidthFields({ '姓名：': 'patientName', '性别：': sexField, '年龄：': 'patientAge' }, 'bold'),
    divider('tight'),
    row({ '临床诊断：': 'diagnosis' }, { className: 'bold' }),
    divider('tight'),
    heading('R', 0.4),
    drugs,
    divider(),
    thirdWidthFields({ ...doctorFields, '金额：': 'priceTotal' }, 'bold'),
    r =>
      thirdWidthFields(
        { '调配：': 'sampleNurseName', '核对：': 'performedDoctorName', ...dispenserFieldsOf(r) },
        'bold',
      ),
    note('备注：1.处方开具后24小时有效。'),
  ],
});

// KOVIL and PELOV share VALEP's `prescriptionSource`: all three send the number of herbal doses in `drugFrequency`.

export const getKOVIL_XPreTemplate: Page = {
  ...outpatientPrescriptionPage('KOVIL'),
  prescriptionSource: 'VALEP',
  watermark: { text: 'KOVIL' },
};
export const getKOVIL_ZPreTemplate: Page = {
  ...outpatientPrescriptionPage('KOVIL', { drugs: standardHerbGrid }),
  kind: 'herbs',
  prescriptionSource: 'VALEP',
  watermark: { text: 'KOVIL' },
};

export const getRUVEMPreTemplate = outpatientPrescriptionPage('RUVEM', {
  firstRowFields: { ...defaultFirstRowFields, '卡号：': 'patientId', '日期：': 'billDateTime' },
  sexField: r => sexText(r.sex),
  doctorFields: { '医生：': 'billDoctor', '审核：': 'reviewDoctor' },
});

export const prescriptionXiVALEP: Page = {
  ...outpatientPrescriptionPage('VALEP'),
  prescriptionSource: 'VALEP',
};
export const prescriptionZhongVALEP: Page = {
  ...outpatientPrescriptionPage('VALEP', { drugs: standardHerbGrid }),
  kind: 'herbs',
  prescriptionSource: 'VALEP',
};

export const prescriptionXiPELOV: Page = {
  ...outpatientPrescriptionPage('PELOV', {
    firstRowFields: { ...defaultFirstRowFields, '日期：': 'billDateTime' },
    doctorFields: { '医生：': 'billDoctor', '审核：': 'reviewDoctor' },
    drugs: herbsOrWesternDrugs,
  }),
  prescriptionSource: 'VALEP',
};
export const prescriptionZhongPELOV = prescriptionXiPELOV;

const optionsOfVIROM: PrescriptionPageOptions = {
  prescriptionNumber: '',
  firstRowFields: {
    '科别：': 'billDept',
    '费别：': 'chargeType',
    '卡号：': 'patientId',
    '日期：': 'billDateTime',
  },
  doctorFields: { '医生：': 'billDoctor', '审核：': 'verifiedBy' },
  dispenserFieldsOf: () => ({ '发药：': 'createBy' }),
  drugs: herbsOrWesternDrugs,
};

export const prescriptionVIROM = outpatientPrescriptionPage(r => r.hospitalAllName, optionsOfVIROM);
export const prescriptionRUPAL: Page = {
  ...outpatientPrescriptionPage(r => r.hospitalAllName, {
    ...optionsOfVIROM,
    dispenserFieldsOf: (r): LabelledFields<Report> =>
      textOf(r.createBy) === '' ? {} : { '发药：': 'createBy' },
  }),
  watermark: hospitalNameWatermark,
};

export const getVEKORPreTemplate: Page = {
  kind: 'prescription',
  sheetClassName: 'open',
  fontSize: 0.14,
  body: [
    title(r => r.hospitalAllName, 0.26, { right: r => r.reportClass, labelSize: 0.16 }),
    title('门诊处方签', 0.18),
    divider(),
    thirdWidthFields({ '姓名：': 'patientName', '性别：': 'sex', '年龄：': 'patientAge' }, 'bold'),
    thirdWidthFields({ '门诊号：': 'patientId', '处方号：': 'reportNo', '医疗卡：': 'patientId' }, 'bold'),
    row({ '科别：': 'orderingDept', '日期：': 'kdsj' }, { width: [65, 32], className: 'bold' }),
    divider(),
    row({ '临床诊断：': 'diagnosis' }, { className: 'bold' }),
    divider('tight'),
    heading('R', 0.4),
    drugsAsText(drug =>
      medicineText(
        drug.drugName,
        joinWithSpace(drug.drugStandard, withMultiplicationSign('X', drug.quantity)),
        labelled('Sig.\u3000', joinWithWideSpace(drug.dose, drug.drugUsage, drug.drugFrequency)),
      ),
    ),
    columns(
      [
        90,
        [
          halfWidthFields({ 医师签名: 'billDoctor', 审核调配药师: 'verifiedBy' }, 'ruled'),
          halfWidthFields({ 处方金额: 'priceTotal', 复核发药药师: '' }, 'ruled'),
        ],
      ],
      [2, note('处方当日有效')],
    ),
    note('备注：'),
  ],
};
