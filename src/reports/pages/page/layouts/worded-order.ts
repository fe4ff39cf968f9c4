import {
  beforeBlank,
  type Content,
  type Diagnosis,
  heading,
  herbs,
  isCode,
  isHerbal,
  listOf,
  medicine,
  note,
  type Page,
  type Part,
  quarters,
  type Report,
  row,
  rule,
  sex,
  signature,
  textOf,
  thirds,
  title,
  usageOf,
  years,
} from '../kit';
import {
  apart,
  feeKind,
  inTime,
  inWords,
  noteInTime,
  parted,
  signed,
  spaced,
  times,
  told,
  validity,
  wordedHerb,
} from '../prescriptions';

// Hospital-specific layouts for online prescription orders. These layouts describe each drug in text instead of in a
// table.

const doctor = (r: Report) => signed(r.recipeSignImg, r.doctorUserName);

const formOfMEKAL = (hospital: string, checked: (report: Report) => Content): Page => ({
  kind: 'order',
  title: `${hospital}原始处方`,
  text: 0.14,
  body: [
    title(r => r.hospitalNameCn, 0.24, { right: '普通', size: 0.14 }),
    row({ '处方号：': 'recipeNo' }),
    rule(),
    thirds({ '姓名：': 'patientName', '性别：': r => sex(r.sex), '年龄：': 'age' }),
    thirds({
      '门诊号：': 'patientId',
      '科室：': 'deptName',
      '日期：': r => beforeBlank(r.recipeBillTime),
    }),
    row({ '诊断：': 'diagnosis' }),
    rule(),
    inWords((drug, position) =>
      medicine(
        [position, '、', drug.drugName],
        spaced(drug.drugStandard, times('X', drug.quantity)),
        told('用法 ：', usageOf(drug, ['每次 ', '用']).join('，')),
      ),
    ),
    rule(),
    row(
      { '医师：': doctor, '药品金额：': ['durgTotalAmount', r => told('￥', r.durgTotalAmount)] },
      { look: 'spread' },
    ),
    r =>
      row(
        {
          '审核/调配：': checked,
          ...(textOf(r.distributePharmacistName) && { '核对/发药：': 'distributePharmacistName' }),
        },
        { look: 'spread' },
      ),
    rule(),
    r => note(`1、请遵医嘱服用，如有不适，请前往医院就诊。2、请拿到药品时清点药品。3、${validity(r)}`),
  ],
});

const checkedBy = (r: Report) => signature(r.auditSign, 'png') || r.auditPharmacistName;

export const getMEKALOrderTemplate = formOfMEKAL('MEKAL', checkedBy);
export const getROVAMOrderTemplate = formOfMEKAL('ROVAM', r => r.auditPharmacistName);
export const getNOPIMOrderTemplate = formOfMEKAL('NOPIM', r => r.auditPharmacistName);

/**
 * Returns "否" (no) if `medicalInsuranceFlag` is 0, or "是" (yes) for any other value. If the flag is missing, returns
 * `false`, which renders as a blank field.
 */
const isInsured = ({ medicalInsuranceFlag: flag }: Report) =>
  textOf(flag) !== '' && (isCode(flag, '0') ? '否' : '是');

const formOfPELOV = (hospital: string, diagnosis: Part, signatures: Part): Page => ({
  kind: 'order',
  title: '处方签',
  sheet: 'open px700',
  text: 0.14,
  body: [
    title(r => r.hospitalAllName || `${hospital}处方笺`, 0.24, {
      left: '普通',
      right: inTime('当日有效'),
      size: 0.12,
    }),
    row({ '门诊号：': 'patientId', 'NO：': 'recipeNo', '': 'recipeBillTime' }, { width: [34, 34, 29] }),
    rule('tight'),
    quarters({
      '姓名：': 'patientName',
      '性别：': r => sex(r.sex),
      '年龄：': 'age',
      '医保：': isInsured,
    }),
    rule('tight'),
    diagnosis,
    heading('R', 0.3),
    noteInTime('处方当日有效'),
    inWords(drug =>
      medicine(
        drug.drugName,
        apart(drug.drugStandard, drug.quantity),
        told('用法：', apart(parted(drug.dose, drug.drugDoseUnit), drug.drugUsage, drug.drugFrequency)),
      ),
    ),
    rule(),
    signatures,
    rule('tight'),
    row({ '药品金额：': ['durgTotalAmount', r => told('¥', r.durgTotalAmount)] }, { look: 'strong' }),
  ],
});

const diagnoses = (r: Report): Content => {
  const all = listOf<Diagnosis>(r.diagnosisList);
  return all.length > 0 ? all.map(one => [one.diagnosis, '-', one.diagCode, ',']) : r.diagnosis;
};

const sealed = (r: Report) => [doctor(r), signature(r.hospitalOfficialsealUrl, 'png', '50px')];
const checked = { '审核/调配：': (r: Report) => checkedBy(r) || '/', '复核：': '' } as const;

export const getPELOVOrderTemplate = formOfPELOV(
  'PELOV',
  row({ '临床诊断：': diagnoses, '科别：': 'deptName' }, { width: [69, 29] }),
  row({ '医师：': sealed, ...checked }, { look: 'bold' }),
);
export const getMARUNOrderTemplate = formOfPELOV(
  'MARUN',
  row({ '临床诊断：': 'diagnosis', '科别：': 'deptName' }, { width: [69, 29] }),
  row({ '医师：': sealed, '调配：': '', ...checked }, { look: 'bold' }),
);

const westernOfTUMEK = inWords(drug =>
  medicine(
    drug.drugName,
    [drug.drugStandard, told('*', drug.quantity)],
    spaced(drug.dose, drug.drugUsage, drug.drugFrequency),
    'spread',
  ),
);

const herbsOfTUMEK: Part = ({ drugs = [] }) =>
  herbs(herb => [herb.drugName, wordedHerb(herb, drugs).quantity]);

export const getTUMEKOrderTemplate: Page = {
  kind: 'order',
  text: 0.2,
  body: [
    r => note(r.recipeNo),
    title(r => r.hospitalNameCn, 0.32),
    title('门诊处方笺', 0.28, { right: '普通', size: 0.2 }),
    thirds({ '科别：': 'deptName', '卡号：': 'electronicHealthCard', '日期：': 'recipeBillTime' }),
    rule(),
    quarters({
      '姓名：': 'visitPatientName',
      '性别：': r => sex(r.visitSex),
      '年龄：': r => years(r.visitAge),
      '费别：': feeKind,
    }),
    rule(),
    row({ '诊断：': 'diagnosis' }),
    rule('flush'),
    heading('R', 0.28),
    r => (isHerbal(r) ? herbsOfTUMEK : westernOfTUMEK),
    rule(),
    thirds({
      '医生：': 'doctorUserName',
      '审核：': 'auditPharmacistName',
      '药品金额：': ['recipeAmount', r => told('￥', r.recipeAmount)],
    }),
    thirds({
      '调配：': 'distributePharmacistName',
      '核对：': 'auditPharmacistName',
      '发药：': 'distributePharmacistName',
    }),
    rule(),
    noteInTime('注：1.处方开具后24小时内有效。'),
    note('2.慢性病。'),
  ],
};
