import {
  atLeast,
  band,
  conclusion,
  entries,
  entry,
  isCode,
  type Labelled,
  nameMark,
  type Page,
  quarters,
  type Report,
  row,
  rule,
  signature,
  textOf,
  tick,
  title,
} from '../kit';

const record = { kind: 'record', height: 1.41 } as const;

const history: Labelled<Report> = {
  '主述：': 'cardinalSymptom',
  '现病史：': 'symptomHistory',
  '既往史：': 'anamnesis',
};

/** The head of two forms: who was seen, when and where. */
const visitor = [
  title('门诊病历', 0.22),
  quarters({ '病人ID号：': 'patientId', '姓名：': 'name', '性别：': 'sex', '年龄：': 'age' }),
  row(
    { '药物过敏史：': 'alergyDrugs', '费别：': 'chargeType', '通信地址：': 'mailingAddress' },
    { width: [24, 24, 48] },
  ),
  quarters({ '就诊时间：': 'visitDate', '就诊科室：': 'visitDept' }),
  rule(),
];

const formOfNAPEL = (hospital: string): Page => ({
  ...record,
  body: [
    title(hospital),
    visitor,
    atLeast(
      5,
      entries({
        ...history,
        '家族史：': 'familialDisease',
        '生理情况：': 'pathology',
        '体格检查：': 'medicalExamination',
      }),
      band(entries({ '初步诊断：': 'preliminaryDiagnosis' })),
      r => entry('处理意见：', ['是否传染病：', tick(r.contagFlag), '\u3000初诊：', tick(r.firstFlag)]),
    ),
    conclusion({ '': 'treatment' }),
  ],
});

export const getNAPELMedicalTmplate = formOfNAPEL('N A P E L');
export const getDORAVMedicalTmplate = formOfNAPEL('D O R A V');
export const getOLVENMedicalTmplate = formOfNAPEL('OLVEN');
export const getPAVEKMedicalTmplate: Page = {
  ...formOfNAPEL('PAVEK'),
  mark: { picture: '/patienthtml/public/images/pavekshuiyin.png' },
};

const campusOfTIGAM = (campus: string): Page => ({
  ...record,
  body: [
    title(`TIGAM（${campus}）`),
    visitor,
    atLeast(
      5,
      entries({
        ...history,
        '家族史：': 'familialDisease',
        '生理情况：': 'pathology',
        '体检：': 'medicalExamination',
      }),
      band(entries({ '初步诊断：': 'preliminaryDiagnosis' })),
      band(entries({ '建议：': 'adviceRecure' })),
    ),
  ],
});

export const getTIGAMXYMedicalTmplate = campusOfTIGAM('西院');
export const getTIGAMDYMedicalTmplate = campusOfTIGAM('东院');

const formOfSAVIK = (hospital: string, seenBefore = '复诊'): Page => ({
  ...record,
  body: [
    title(hospital),
    title(r => r.titleName, 0.22),
    quarters({ '门诊病历号：': 'patientId', '科室：': 'visitDept' }),
    quarters({ '姓名：': 'name', '性别：': 'sex', '年龄：': 'age' }),
    quarters({ '民族：': 'nation', '住址：': 'mailingAddress' }),
    quarters({ '就诊时间：': 'visitDate', '就诊科室：': 'visitDept' }),
    rule(),
    quarters({
      '就诊状态：': r => !!textOf(r.firstFlag) && (isCode(r.firstFlag, '1') ? '初诊' : seenBefore),
      '就诊时间：': 'visitDate',
    }),
    atLeast(
      5,
      entries({
        ...history,
        '过敏史：': 'alergyDrugs',
        '家族史：': 'familialDisease',
        '体格检查：': 'medicalExamination',
        '辅助检查：': 'auxiliaryExamination',
      }),
      band(entries({ '初步诊断：': 'preliminaryDiagnosis' })),
      entries({ '诊断描述:': 'treatment' }),
    ),
    conclusion({ '': 'treatment' }),
  ],
});

export const getSAVIKMedicalOutpatientTmplate: Page = { ...formOfSAVIK('SAVIK'), mark: nameMark };
export const getMOLEVMedicalOutpatientTmplate: Page = { ...formOfSAVIK('MOLEV', '已诊'), mark: nameMark };
export const getDAMULMedicalOutpatientTmplate = formOfSAVIK('DAMUL');

export const medicalKAPEL: Page = {
  kind: 'record',
  height: 0,
  body: [
    title('KAPEL互联网医院门诊电子病历'),
    row(
      {
        '': 'visitDate',
        '姓名：': 'name',
        '性别：': 'sex',
        '年龄：': 'age',
        '科别：': 'visitDept',
        '就诊号：': 'patientId',
      },
      { look: 'spread' },
    ),
    rule(),
    entries({
      ...history,
      '过敏史：': 'alergyDrugs',
      '体格检查：': 'medicalExamination',
      '辅助检查：': 'pathology',
    }),
    band(entries({ '诊断：': 'preliminaryDiagnosis' })),
    entries({ '处方：': 'tz', '治疗：': 'adviceRecure' }),
    band(entries({ '医嘱：': 'treatment' })),
    rule(),
    row(
      { '打印日期：': 'visitDate', '打印人员：': '', '医师签字：': r => signature(r.doctorSignImg, 'jpg') },
      { look: 'spread' },
    ),
  ],
};
