import {
  band,
  barcode,
  entries,
  halves,
  heading,
  herbal,
  isHerbal,
  medicine,
  nameMark,
  note,
  type Page,
  type Part,
  row,
  rule,
  sex,
  signature,
  thirds,
  title,
} from '../kit';
import { apart, inWords, told } from '../prescriptions';

// Default report layouts, used when a hospital has no layout of its own for a report type.

const western: Part = inWords((drug, position) =>
  medicine(
    [position, '、', drug.drugName],
    apart(drug.drugStandard, drug.quantity),
    apart(told('每次', drug.dose), drug.drugFrequency, drug.drugUsage),
    'spread',
  ),
);

export const recipeDEF_X: Page = {
  kind: 'prescription',
  sheet: 'open',
  text: 0.24,
  mark: nameMark,
  body: [
    (r, { hosts }) =>
      r.hospitalNo === '07385294' ? [barcode(hosts, r.serialNo), note(r.serialNo)] : note(r.reportNo),
    title(r => r.hospitalAllName, 0.34, { right: '普通' }),
    title('门诊处方笺', 0.28),
    thirds({ '姓名：': 'patientName', '性别：': r => sex(r.sex), '年龄：': 'patientAge' }),
    halves({ '科别：': r => r.billDept || r.deptName, '费别：': 'chargeType' }),
    halves({ '卡号：': 'patientId', '日期：': 'billDateTime' }),
    row({ '临床诊断：': 'diagnosis' }),
    rule(),
    heading('Rp', 0.34),
    r => (isHerbal(r) ? herbal : western),
    rule(),
    thirds({ '医师：': 'billDoctor', '审核：': 'verifiedBy', '金额：': 'priceTotal' }),
    thirds({ '调配：': 'sampleNurseName', '核对：': 'performedDoctorName', '发药：': 'createBy' }),
    note('备注：1.处方开具后24小时有效。'),
  ],
};

export const recipeDEF_Z = recipeDEF_X;

export const medicalDEF: Page = {
  kind: 'record',
  sheet: 'open',
  height: 0,
  text: 0.26,
  mark: nameMark,
  body: [
    title(r => r.hospitalAllName, 0.36),
    title('门诊病历', 0.3),
    thirds({ '姓名：': 'name', '性别：': 'sex', '年龄：': 'age' }),
    halves({ '科别：': 'visitDept', '就诊号：': 'patientId' }),
    row({ '就诊时间：': 'visitDate' }),
    rule(),
    entries({
      '主述：': 'cardinalSymptom',
      '现病史：': 'symptomHistory',
      '既往史：': 'anamnesis',
      '过敏史：': 'alergyDrugs',
      '家族史：': 'familialDisease',
      '体格检查：': 'medicalExamination',
      '辅助检查：': r => r.auxiliaryExamination || r.pathology,
    }),
    band(entries({ '诊断：': 'preliminaryDiagnosis' })),
    entries({ '处方：': 'tz', '治疗：': 'adviceRecure' }),
    band(entries({ '医嘱：': 'treatment' })),
    rule(),
    row({ '医师签字：': r => signature(r.doctorSignImg, 'jpg') }),
  ],
};
