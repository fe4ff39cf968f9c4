import {
  columns,
  halves,
  heading,
  herbal,
  isHerbal,
  type Labelled,
  medicine,
  nameMark,
  note,
  type Page,
  type Part,
  quarters,
  type Report,
  row,
  rule,
  sex,
  textOf,
  thirds,
  title,
} from '../kit';
import { apart, inWords, noteInTime, spaced, times, told } from '../prescriptions';

const western: Part = inWords(drug =>
  medicine(
    drug.drugName,
    spaced(drug.drugStandard, times('X', drug.quantity)),
    apart(drug.dose, drug.drugUsage, drug.drugFrequency),
    'spread',
  ),
);

const byClass: Part = r => (isHerbal(r) ? herbal : western);

interface Form {
  /** The prescription number, shown above the hospital's name. */
  number?: Part;
  first?: Labelled<Report>;
  sex?: Labelled<Report>[string];
  drugs?: Part;
  doctor?: Labelled<Report>;
  handedOut?: (report: Report) => Labelled<Report>;
}

const card: Labelled<Report> = {
  '科别：': 'reqDept',
  '费别：': 'chargeType',
  '卡号：': 'electronicHealthCard',
  '日期：': 'reportDateTime',
};

/**
 * Builds an outpatient prescription page. The second argument overrides the parts that vary by hospital, such as the
 * report fields that supply the date and the staff names.
 */
const outpatient = (
  hospital: Part,
  {
    number = r => note(r.reportNo),
    first = card,
    sex: patientSex = 'sex',
    drugs = western,
    doctor = { '医生：': 'requestDoctor', '审核：': 'reviewDoctor' },
    handedOut = () => ({ '发药：': 'distributePharmacistName' }),
  }: Form = {},
): Page => ({
  kind: 'prescription',
  sheet: 'open',
  text: 0.14,
  body: [
    number,
    title(hospital, 0.26, { right: '普通', size: 0.16 }),
    title('门诊处方签', 0.18),
    quarters(first, 'bold'),
    rule('tight'),
    thirds({ '姓名：': 'patientName', '性别：': patientSex, '年龄：': 'patientAge' }, 'bold'),
    rule('tight'),
    row({ '临床诊断：': 'diagnosis' }, { look: 'bold' }),
    rule('tight'),
    heading('R', 0.4),
    drugs,
    rule(),
    thirds({ ...doctor, '金额：': 'priceTotal' }, 'bold'),
    r => thirds({ '调配：': 'sampleNurseName', '核对：': 'performedDoctorName', ...handedOut(r) }, 'bold'),
    noteInTime('备注：1.处方开具后24小时有效。'),
  ],
});

export const getKOVIL_XPreTemplate: Page = { ...outpatient('KOVIL'), mark: { text: 'KOVIL' } };
export const getKOVIL_ZPreTemplate: Page = {
  ...outpatient('KOVIL', { drugs: herbal }),
  kind: 'herbs',
  mark: { text: 'KOVIL' },
};

export const getRUVEMPreTemplate = outpatient('RUVEM', {
  first: { ...card, '卡号：': 'patientId', '日期：': 'billDateTime' },
  sex: r => sex(r.sex),
  doctor: { '医生：': 'billDoctor', '审核：': 'reviewDoctor' },
});

export const prescriptionXiVALEP = outpatient('VALEP');
export const prescriptionZhongVALEP: Page = {
  ...outpatient('VALEP', { drugs: herbal }),
  kind: 'herbs',
  prescriber: 'VALEP',
};

export const prescriptionXiPELOV = outpatient('PELOV', {
  first: { ...card, '日期：': 'billDateTime' },
  doctor: { '医生：': 'billDoctor', '审核：': 'reviewDoctor' },
  drugs: byClass,
});
export const prescriptionZhongPELOV = prescriptionXiPELOV;

const ofNoHospital: Form = {
  number: '',
  first: {
    '科别：': 'billDept',
    '费别：': 'chargeType',
    '卡号：': 'patientId',
    '日期：': 'billDateTime',
  },
  doctor: { '医生：': 'billDoctor', '审核：': 'verifiedBy' },
  handedOut: () => ({ '发药：': 'createBy' }),
  drugs: byClass,
};

export const prescriptionVIROM = outpatient(r => r.hospitalAllName, ofNoHospital);
export const prescriptionRUPAL: Page = {
  ...outpatient(r => r.hospitalAllName, {
    ...ofNoHospital,
    handedOut: r => ({ ...(textOf(r.createBy) && { '发药：': 'createBy' }) }),
  }),
  mark: nameMark,
};

export const getVEKORPreTemplate: Page = {
  kind: 'prescription',
  sheet: 'open',
  text: 0.14,
  body: [
    title(r => r.hospitalAllName, 0.26, { right: r => r.reportClass, size: 0.16 }),
    title('门诊处方签', 0.18),
    rule(),
    thirds({ '姓名：': 'patientName', '性别：': 'sex', '年龄：': 'patientAge' }, 'bold'),
    thirds({ '门诊号：': 'patientId', '处方号：': 'reportNo', '医疗卡：': 'patientId' }, 'bold'),
    row({ '科别：': 'orderingDept', '日期：': 'kdsj' }, { width: [65, 32], look: 'bold' }),
    rule(),
    row({ '临床诊断：': 'diagnosis' }, { look: 'bold' }),
    rule('tight'),
    heading('R', 0.4),
    inWords(drug =>
      medicine(
        drug.drugName,
        spaced(drug.drugStandard, times('X', drug.quantity)),
        told('Sig.\u3000', apart(drug.dose, drug.drugUsage, drug.drugFrequency)),
      ),
    ),
    columns(
      [
        90,
        [
          halves({ 医师签名: 'billDoctor', 审核调配药师: 'verifiedBy' }, 'ruled'),
          halves({ 处方金额: 'priceTotal', 复核发药药师: '' }, 'ruled'),
        ],
      ],
      [2, note('处方当日有效')],
    ),
    note('备注：'),
  ],
};
