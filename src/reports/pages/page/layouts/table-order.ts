import { CODE39 } from 'jsbarcode/bin/barcodes/CODE39';
import { barsToSvgPath } from '../../../../trelliskit/rules/barsToSvgPath';
import {
  base64Image,
  divider,
  drugList,
  type Html,
  html,
  note,
  type Page,
  quarterWidthFields,
  type Report,
  row,
  type TextValue,
  textOf,
  title,
} from '../kit';
import {
  diagnosisOfVOMAR,
  formOfPAVEK,
  formOfVOMAR,
  institutionCodeOfVOMAR,
  signaturesOfVOMAR,
} from '../prescription-forms';
import { labelled, withTwoDecimals } from '../prescriptions';

// Page layouts for online prescriptions. Each layout lists the drugs in a table, like the hospital's regular
// prescription form.

const watermark = { picture: '/patienthtml/public/images/shuiyin.png' };
const stamp = (r: Report) => base64Image(r.recipeSignImg, 'png');

export const getDUNAKOrderTemplate: Page = {
  ...formOfVOMAR('VOMAR', {
    formTitle: '门诊处方',
    stamp,
    pharmacistField: 'auditPharmacistName',
    footer: r => note(r.recipeValidDaysDesc),
  }),
  kind: 'order',
  watermark,
};

/** Renders a Code 39 barcode for pharmacies to scan. Returns an empty string if the text can't be encoded. */
function barcodeSvg(text: TextValue): Html | '' {
  const encoder = new CODE39(textOf(text), {});
  if (!encoder.valid()) return '';
  const { data } = encoder.encode();
  return html`<svg class="bars" viewBox="0 0 ${data.length} 1" preserveAspectRatio="none"><path d="${barsToSvgPath(data)}"/></svg>`;
}

/** Prescription form for drugs that the patient buys from an external pharmacy. */
export const getDUNAKOutOrderTemplate: Page = {
  kind: 'order',
  watermark,
  body: [
    row({ '处方NO: ': 'recipeNo', 'ID号: ': 'patientId' }, { className: 'spread' }),
    title('VOMAR'),
    r => barcodeSvg(r.patientId),
    title('外购/外配药品处方', 0.22),
    row({ '定点医疗机构编码:': () => html`<strong>${institutionCodeOfVOMAR}</strong>` }),
    row({
      'ID号:': 'patientId',
      '病案号:': '',
      '科别:': 'deptName',
      '人员类别:': 'chargeType',
      '★持卡就诊患者★': null,
    }),
    divider(),
    quarterWidthFields({
      '姓名：': 'patientName',
      '性别：': 'sex',
      '年龄：': 'age',
      '单位：': 'serviceAgency',
    }),
    diagnosisOfVOMAR,
    drugList({
      'R 药品名称': 'drugName',
      规格: '',
      单次剂量: 'dose',
      频次: 'drugFrequency',
      用法: 'drugUsage',
      数量: 'quantity',
      疗程: drug => labelled('', drug.drugDays, '天'),
    }),
    signaturesOfVOMAR({ stamp }),
    row({ '审核：': 'auditPharmacistName', '打印时间：': '' }, { className: 'spread' }),
    note(
      '注：请本市医保患者持公费外购药品处方到医保接待室审核盖章，在处方开具后三日内到定 点零售药店进行药品调剂。',
    ),
  ],
};

export const getPAVEKOrderTemplate: Page = {
  ...formOfPAVEK({
    header: [title(r => r.hospitalAllName || r.hospitalNameCn), title('互联网诊疗处方笺', 0.22)],
    idFields: { '患者编号：': 'patientId', '医疗机构编号：': () => '06273958', 'NO：': 'recipeNo' },
    patientFields: {
      '姓名：': 'patientName',
      '性别/年龄：': r => [r.sex, '/', r.age],
      '病案号：': '',
      '收费类别：': '',
      '就诊科室：': 'deptName',
      '医嘱日期：': 'billDateTime',
    },
    drugs: [
      drugList({
        'R药品名称(规格)': ['drugName', drug => [drug.drugName, labelled('(', drug.drugStandard, ')')]],
        单次剂量: 'dose',
        日数: 'drugDays',
        用法: ['drugUsage', drug => [labelled('', drug.drugFrequency, '/'), drug.drugUsage]],
        数量: 'quantity',
        单价: 'drugUnitPrice',
        总价: 'totalCost',
        报销类型: '',
      }),
    ],
    feeFields: {
      '合计：': ['recipeAmount', r => labelled('￥', withTwoDecimals(r.recipeAmount))],
      '医师签字：': stamp,
      '审核：': r => base64Image(r.auditSignImg, 'png'),
      '核对发药：': '',
    },
  }),
  kind: 'order',
};
