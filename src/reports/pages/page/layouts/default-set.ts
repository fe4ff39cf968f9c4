import {
  band,
  barcode,
  conclusion,
  each,
  entries,
  findings,
  halves,
  heading,
  medicine,
  nameMark,
  note,
  type Page,
  quarters,
  row,
  rule,
  sex,
  signature,
  thirds,
  title,
} from '../kit';

// Pages of the hospitals that have none of their own.

export const inspectDEF: Page = {
  kind: 'examination',
  sheet: 'open px900',
  text: 0.14,
  mark: nameMark,
  body: [
    title(r => r.hospitalAllName, 0.24),
    title(r => [r.reportClass, '诊断报告单'], 0.18),
    row({ '影像号：': r => [r.reportClass, r.reportNo] }, { look: 'end' }),
    rule(),
    quarters(
      { '姓名：': 'patientName', '性别：': 'sex', '住院号：': 'visitNo', '申请科室：': 'reqDept' },
      'bold',
    ),
    quarters(
      { '检查类别：': 'reportClass', '年龄：': 'patientAge', '床号：': 'bedNo', '检查项目：': 'reportName' },
      'bold',
    ),
    rule(),
    findings({ '影像所见：': 'reportImpression' }),
    conclusion({ '影像诊断：': 'reportResult' }),
    halves({ '报告医师：': 'reportDoctor', '审核医师：': 'reviewDoctor' }),
    rule(),
    row(
      {
        '报告日期：': 'reportDateTime',
        '此报告仅供本院医生参考，不做其他证明之用，报告审核签字后生效': null,
      },
      { width: [29, 69] },
    ),
  ],
};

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
    each('drugs', (drug, position) =>
      medicine(
        [position, '、', drug.drugName],
        [drug.drugQuantity, drug.drugQuantityBaseunit],
        [
          drug.drugStandard,
          '　每次',
          drug.drugDose,
          drug.baseunit,
          '　',
          drug.drugFrequency,
          '　',
          drug.drugUsage,
        ],
        'spread',
      ),
    ),
    rule(),
    thirds({ '医师：': 'billDoctor', '审核：': 'verifiedBy', '金额：': 'priceTotal' }),
    thirds({ '调配：': 'sampleNurseName', '核对：': 'performedDoctorName', '发药：': 'createBy' }),
    note('备注：1.处方开具后24小时有效。'),
  ],
};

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
      '体格检查：': 'medicalExamination',
      '辅助检查：': r => r.auxiliaryExamination || r.pathology,
    }),
    band(entries({ '诊断：': 'preliminaryDiagnosis' })),
    entries({ '处方：': 'tz', '治疗：': 'adviceRecure' }),
    band(entries({ '医嘱：': 'treatment' })),
    rule(),
    r => !!r.visitDate && row({ '打印日期：': 'visitDate' }),
    row({ '医师签字：': r => signature(r.doctorSignImg, 'jpg') }),
  ],
};
