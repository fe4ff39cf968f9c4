import {
  base64Image,
  type Content,
  checkbox,
  conclusion,
  divider,
  highlight,
  hospitalNameWatermark,
  html,
  type LabelledFields,
  labelledText,
  labelledTexts,
  logoWatermark,
  matchesCode,
  type Page,
  type Part,
  quarterWidthFields,
  type Report,
  row,
  type TextValue,
  textOf,
  title,
  withMinHeight,
} from '../kit';

const recordSettings = { kind: 'record', heightRatio: 1.41 } as const;

const historyFields: LabelledFields<Report> = {
  '主述：': 'cardinalSymptom',
  '现病史：': 'symptomHistory',
  '既往史：': 'anamnesis',
};

/** The header shared by several record forms: the title, patient details, visit date and department. */
const visitHeader = [
  title('门诊病历', 0.22),
  quarterWidthFields({ '病人ID号：': 'patientId', '姓名：': 'name', '性别：': 'sex', '年龄：': 'age' }),
  row(
    { '药物过敏史：': 'alergyDrugs', '费别：': 'chargeType', '通信地址：': 'mailingAddress' },
    { width: [24, 24, 48] },
  ),
  quarterWidthFields({ '就诊时间：': 'visitDate', '就诊科室：': 'visitDept' }),
  divider(),
];

interface FormOptions {
  examinationLabel?: string;
  /** The advice section, shown after the diagnosis. */
  advice: Part;
}

const formOfNAPEL = (hospital: string, { examinationLabel = '体格检查：', advice }: FormOptions): Page => ({
  ...recordSettings,
  body: [
    title(hospital),
    visitHeader,
    withMinHeight(
      5,
      labelledTexts({
        ...historyFields,
        '家族史：': 'familialDisease',
        '生理情况：': 'pathology',
        [examinationLabel]: 'medicalExamination',
      }),
      highlight(labelledTexts({ '初步诊断：': 'preliminaryDiagnosis' })),
      advice,
    ),
  ],
});

const optionsWithCheckboxes: FormOptions = {
  advice: [
    r =>
      labelledText('处理意见：', [
        checkbox('是否传染病：', r.contagFlag),
        '\u3000',
        checkbox('初诊：', r.firstFlag),
      ]),
    conclusion({ '': 'treatment' }),
  ],
};

export const getNAPELMedicalTmplate = formOfNAPEL('N A P E L', optionsWithCheckboxes);
export const getDORAVMedicalTmplate = formOfNAPEL('D O R A V', optionsWithCheckboxes);
export const getOLVENMedicalTmplate = formOfNAPEL('OLVEN', optionsWithCheckboxes);
export const getPAVEKMedicalTmplate: Page = {
  ...formOfNAPEL('PAVEK', optionsWithCheckboxes),
  watermark: { picture: '/patienthtml/public/images/pavekshuiyin.png' },
};

const campusOptionsOfTIGAM: FormOptions = {
  examinationLabel: '体检：',
  advice: highlight(labelledTexts({ '建议：': 'adviceRecure' })),
};

export const getTIGAMXYMedicalTmplate = formOfNAPEL('TIGAM（西院）', campusOptionsOfTIGAM);
export const getTIGAMDYMedicalTmplate = formOfNAPEL('TIGAM（东院）', campusOptionsOfTIGAM);

// Section keywords that are shown in bold in a doctor's free text. The first match wins, so if two keywords start
// alike, list the longer one first: "检查项目" before "检查".
const keywords =
  '现病史 主诉 查体 体查 辅助检查 建议 检验项目 处方 药名 用量 用法 次数 总数量 体检 PE 复诊 检查项目 体格检查 处理 生育史 检查 病理 收入院 术中探查 手术经过 特殊情况 注意事项 月经婚育史 妇检';
const keywordPattern = new RegExp(`(${keywords.replace(/ /g, '|')})`, 'i');

/** Renders a doctor's free text with its line breaks preserved and its section keywords in bold. */
const textWithBoldKeywords = (text: TextValue): Content =>
  html`<div class="written">${textOf(text)
    .split(keywordPattern)
    .map((part, index) =>
      index % 2 ? [/主诉|处方/.test(part) && html`<br>`, html`<b>${part}</b>`] : part,
    )}</div>`;

const freeTextRecordPage = (hospital: string): Page => ({
  ...recordSettings,
  watermark: logoWatermark,
  body: [
    title(hospital),
    visitHeader,
    withMinHeight(
      5,
      r => textWithBoldKeywords(r.anamnesis),
      r => labelledText('诊断：', r.preliminaryDiagnosis || '无', 'band'),
      r => textWithBoldKeywords(r.medicalExamination),
    ),
  ],
});

export const getRILOMMedicalOutpatientTmplate = freeTextRecordPage('RILOM');
export const getWENAKMedicalOutpatientTmplate = freeTextRecordPage('WENAK');

const formOfSAVIK = (hospital: string, returnVisitLabel = '复诊'): Page => ({
  ...recordSettings,
  body: [
    title(hospital),
    title(r => r.titleName, 0.22),
    quarterWidthFields({ '门诊病历号：': 'patientId', '科室：': 'visitDept' }),
    quarterWidthFields({ '姓名：': 'name', '性别：': 'sex', '年龄：': 'age' }),
    quarterWidthFields({ '民族：': 'nation', '住址：': 'mailingAddress' }),
    quarterWidthFields({ '就诊时间：': 'visitDate', '就诊科室：': 'visitDept' }),
    divider(),
    quarterWidthFields({
      '就诊状态：': r => !!textOf(r.firstFlag) && (matchesCode(r.firstFlag, '1') ? '初诊' : returnVisitLabel),
      '就诊时间：': 'visitDate',
    }),
    withMinHeight(
      5,
      labelledTexts({
        ...historyFields,
        '过敏史：': 'alergyDrugs',
        '家族史：': 'familialDisease',
        '体格检查：': 'medicalExamination',
        '辅助检查：': 'auxiliaryExamination',
      }),
      highlight(labelledTexts({ '初步诊断：': 'preliminaryDiagnosis' })),
      labelledTexts({ '诊断描述:': 'treatment' }),
    ),
    conclusion({ '': 'treatment' }),
  ],
});

export const getSAVIKMedicalOutpatientTmplate: Page = {
  ...formOfSAVIK('SAVIK'),
  watermark: hospitalNameWatermark,
};
export const getMOLEVMedicalOutpatientTmplate: Page = {
  ...formOfSAVIK('MOLEV', '已诊'),
  watermark: hospitalNameWatermark,
};
export const getDAMULMedicalOutpatientTmplate = formOfSAVIK('DAMUL');

const formOfKAPEL = (hospital: Part): Page => ({
  kind: 'record',
  heightRatio: 0,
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
      { className: 'spread' },
    ),
    divider(),
    labelledTexts({
      ...historyFields,
      '过敏史：': 'alergyDrugs',
      '体格检查：': 'medicalExamination',
      '辅助检查：': 'pathology',
    }),
    highlight(labelledTexts({ '诊断：': 'preliminaryDiagnosis' })),
    labelledTexts({ '处方：': 'tz', '治疗：': 'adviceRecure' }),
    highlight(labelledTexts({ '医嘱：': 'treatment' })),
    divider(),
    row(
      { '打印日期：': 'visitDate', '打印人员：': '', '医师签字：': r => base64Image(r.doctorSignImg, 'jpg') },
      { className: 'spread' },
    ),
  ],
});
export const medicalKAPEL = formOfKAPEL('KAPEL互联网医院门诊电子病历');
export const medicalPOLEV = formOfKAPEL(r => [r.hospitalAllName || 'POLEV', '门诊电子病历']);
