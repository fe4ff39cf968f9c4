import {
  atLeast,
  band,
  type Content,
  conclusion,
  entries,
  entry,
  html,
  isCode,
  type Labelled,
  logoMark,
  nameMark,
  type Page,
  type Part,
  quarters,
  type Report,
  row,
  rule,
  signature,
  type Text,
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

/** The header shared by several record forms: the title, patient details, visit date and department. */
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

interface Form {
  examined?: string;
  /** The advice section, shown after the diagnosis. */
  advice: Part;
}

const formOfNAPEL = (hospital: string, { examined = '体格检查：', advice }: Form): Page => ({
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
        [examined]: 'medicalExamination',
      }),
      band(entries({ '初步诊断：': 'preliminaryDiagnosis' })),
      advice,
    ),
  ],
});

const ticked: Form = {
  advice: [
    r => entry('处理意见：', [tick('是否传染病：', r.contagFlag), '\u3000', tick('初诊：', r.firstFlag)]),
    conclusion({ '': 'treatment' }),
  ],
};

export const getNAPELMedicalTmplate = formOfNAPEL('N A P E L', ticked);
export const getDORAVMedicalTmplate = formOfNAPEL('D O R A V', ticked);
export const getOLVENMedicalTmplate = formOfNAPEL('OLVEN', ticked);
export const getPAVEKMedicalTmplate: Page = {
  ...formOfNAPEL('PAVEK', ticked),
  mark: { picture: '/patienthtml/public/images/pavekshuiyin.png' },
};

const campusOfTIGAM: Form = { examined: '体检：', advice: band(entries({ '建议：': 'adviceRecure' })) };

export const getTIGAMXYMedicalTmplate = formOfNAPEL('TIGAM（西院）', campusOfTIGAM);
export const getTIGAMDYMedicalTmplate = formOfNAPEL('TIGAM（东院）', campusOfTIGAM);

// Section keywords that are shown in bold in a doctor's free text. The first match wins, so if two keywords start
// alike, list the longer one first: "检查项目" before "检查".
const keywords =
  '现病史 主诉 查体 体查 辅助检查 建议 检验项目 处方 药名 用量 用法 次数 总数量 体检 PE 复诊 检查项目 体格检查 处理 生育史 检查 病理 收入院 术中探查 手术经过 特殊情况 注意事项 月经婚育史 妇检';
const keyword = new RegExp(`(${keywords.replace(/ /g, '|')})`, 'i');

/** Renders a doctor's free text with its line breaks preserved and its section keywords in bold. */
const written = (text: Text): Content =>
  html`<div class="written">${textOf(text)
    .split(keyword)
    .map((part, index) =>
      index % 2 ? [/主诉|处方/.test(part) && html`<br>`, html`<b>${part}</b>`] : part,
    )}</div>`;

const writtenRecord = (hospital: string): Page => ({
  ...record,
  mark: logoMark,
  body: [
    title(hospital),
    visitor,
    atLeast(
      5,
      r => written(r.anamnesis),
      r => entry('诊断：', r.preliminaryDiagnosis || '无', 'band'),
      r => written(r.medicalExamination),
    ),
  ],
});

export const getRILOMMedicalOutpatientTmplate = writtenRecord('RILOM');
export const getWENAKMedicalOutpatientTmplate = writtenRecord('WENAK');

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

const formOfKAPEL = (hospital: Part): Page => ({
  kind: 'record',
  height: 0,
  body: [
    title(hospital),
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
      { '打印日期：': '', '打印人员：': '', '医师签字：': r => signature(r.doctorSignImg, 'jpg') },
      { look: 'spread' },
    ),
  ],
});
export const medicalKAPEL = formOfKAPEL('KAPEL互联网医院门诊电子病历');
export const medicalPOLEV = formOfKAPEL(r => [r.hospitalAllName || 'POLEV', '门诊电子病历']);
