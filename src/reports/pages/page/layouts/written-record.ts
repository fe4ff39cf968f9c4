import {
  atLeast,
  type Content,
  entry,
  html,
  logoMark,
  type Page,
  quarters,
  row,
  rule,
  type Text,
  textOf,
  title,
} from '../kit';

// Where one of these begins another, the longer one stands first.
const keywords =
  '现病史 主诉 查体 体查 辅助检查 建议 检验项目 处方 药名 用量 用法 次数 总数量 体检 PE 复诊 检查项目 体格检查 处理 生育史 检查 病理 收入院 术中探查 手术经过 特殊情况 注意事项 月经婚育史 妇检';
const keyword = new RegExp(`(${keywords.replace(/ /g, '|')})`, 'i');

/** A text in the doctor's own lines, with the words that lead its sections in bold. */
const written = (text: Text): Content =>
  html`<div class="written">${textOf(text)
    .split(keyword)
    .map((part, index) =>
      index % 2 ? [/主诉|处方/.test(part) && html`<br>`, html`<b>${part}</b>`] : part,
    )}</div>`;

const record = (hospital: string): Page => ({
  kind: 'record',
  height: 1.41,
  mark: logoMark,
  body: [
    title(hospital),
    title('门诊病历', 0.22),
    quarters({ '病人ID号：': 'patientId', '姓名：': 'name', '性别：': 'sex', '年龄：': 'age' }),
    row(
      { '药物过敏史：': 'alergyDrugs', '费别：': 'chargeType', '通信地址：': 'mailingAddress' },
      { width: [24, 24, 48] },
    ),
    quarters({ '就诊时间：': 'visitDate', '就诊科室：': 'visitDept' }),
    rule(),
    atLeast(
      5,
      r => written(r.anamnesis),
      r => entry('诊断：', r.preliminaryDiagnosis || '无', 'band'),
      r => written(r.medicalExamination),
    ),
  ],
});

export const getRILOMMedicalOutpatientTmplate = record('RILOM');
export const getWENAKMedicalOutpatientTmplate = record('WENAK');
