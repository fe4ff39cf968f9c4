import {
  barcode,
  base64Image,
  divider,
  halfWidthFields,
  heading,
  highlight,
  hospitalNameWatermark,
  isHerbal,
  labelledTexts,
  medicineText,
  note,
  type Page,
  type Part,
  row,
  sexText,
  standardHerbGrid,
  thirdWidthFields,
  title,
} from '../kit';
import { drugsAsText, joinWithWideSpace, labelled } from '../prescriptions';

// The default layouts of prescriptions and medical records, used when a hospital has no layout of its own. For the
// default layouts of other reports, see `defaultPages` in `../../hospitals.ts`.

const westernDrugs: Part = drugsAsText((drug, position) =>
  medicineText(
    [position, '、', drug.drugName],
    joinWithWideSpace(drug.drugStandard, drug.quantity),
    joinWithWideSpace(labelled('每次', drug.dose), drug.drugFrequency, drug.drugUsage),
    'spread',
  ),
);

export const recipeDEF_X: Page = {
  kind: 'prescription',
  sheetClassName: 'open',
  fontSize: 0.24,
  watermark: hospitalNameWatermark,
  body: [
    (r, { baseUrls }) =>
      r.hospitalNo === '07385294' ? [barcode(baseUrls, r.serialNo), note(r.serialNo)] : note(r.reportNo),
    title(r => r.hospitalAllName, 0.34, { right: '普通' }),
    title('门诊处方笺', 0.28),
    thirdWidthFields({ '姓名：': 'patientName', '性别：': r => sexText(r.sex), '年龄：': 'patientAge' }),
    halfWidthFields({ '科别：': r => r.billDept || r.deptName, '费别：': 'chargeType' }),
    halfWidthFields({ '卡号：': 'patientId', '日期：': 'billDateTime' }),
    row({ '临床诊断：': 'diagnosis' }),
    divider(),
    heading('Rp', 0.34),
    r => (isHerbal(r) ? standardHerbGrid : westernDrugs),
    divider(),
    thirdWidthFields({ '医师：': 'billDoctor', '审核：': 'verifiedBy', '金额：': 'priceTotal' }),
    thirdWidthFields({ '调配：': 'sampleNurseName', '核对：': 'performedDoctorName', '发药：': 'createBy' }),
    note('备注：1.处方开具后24小时有效。'),
  ],
};

export const recipeDEF_Z = recipeDEF_X;

export const medicalDEF: Page = {
  kind: 'record',
  sheetClassName: 'open',
  heightRatio: 0,
  fontSize: 0.26,
  watermark: hospitalNameWatermark,
  body: [
    title(r => r.hospitalAllName, 0.36),
    title('门诊病历', 0.3),
    thirdWidthFields({ '姓名：': 'name', '性别：': 'sex', '年龄：': 'age' }),
    halfWidthFields({ '科别：': 'visitDept', '就诊号：': 'patientId' }),
    row({ '就诊时间：': 'visitDate' }),
    divider(),
    labelledTexts({
      '主述：': 'cardinalSymptom',
      '现病史：': 'symptomHistory',
      '既往史：': 'anamnesis',
      '过敏史：': 'alergyDrugs',
      '家族史：': 'familialDisease',
      '体格检查：': 'medicalExamination',
      '辅助检查：': r => r.auxiliaryExamination || r.pathology,
    }),
    highlight(labelledTexts({ '诊断：': 'preliminaryDiagnosis' })),
    labelledTexts({ '处方：': 'tz', '治疗：': 'adviceRecure' }),
    highlight(labelledTexts({ '医嘱：': 'treatment' })),
    divider(),
    r => r.visitDate && row({ '打印日期：': 'visitDate' }),
    row({ '医师签字：': r => base64Image(r.doctorSignImg, 'jpg') }),
  ],
};
