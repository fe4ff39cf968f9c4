import {
  box,
  type Content,
  divider,
  type Guidance,
  heading,
  herbGrid,
  herbWeightText,
  highlight,
  html,
  listOf,
  matchesCode,
  medicineText,
  note,
  type Page,
  type Report,
  renderEach,
  row,
  sexText,
  textOf,
  title,
  withUnit,
} from '../kit';
import {
  insuranceTag,
  labelled,
  paymentTypeText,
  sharedHerbInstructions,
  signatureOrName,
} from '../prescriptions';

/** Returns the herb preparation instructions as one sentence, omitting empty fields. */
const usageOfMOLEV = (r: Report): Content => [
  labelled('配', withUnit(r.medicineNum, '剂'), '，'),
  labelled('', r.medicationMethod, '，'),
  labelled('', r.medicineUsage, '，'),
  matchesCode(r.dosageForm, '1') && [
    labelled('煎', withUnit(r.decoctionNum, '次'), '，'),
    labelled('每次煎成约', withUnit(r.decoctionCapacity, 'ml'), '，'),
  ],
  matchesCode(r.isFried, '1') && '代煎，',
  matchesCode(r.isGravida, '1') && '孕妇',
];

export const getMOLEVChineseOrderTemplate: Page = {
  kind: 'order',
  fontSize: 0.2,
  body: [
    title(r => [r.hospitalNameCn, '处方笺'], 0.32),
    row({ '医疗机构编号：': 'hospitalNo', '开具日期：': 'recipeBillTime' }),
    row({ '诊断：': 'diagnosis', '费别：': paymentTypeText, '处方号：': 'recipeNo' }),
    divider(),
    row({ '姓名：': 'visitPatientName', '性别：': r => sexText(r.visitSex), '就诊卡号：': 'patientId' }),
    row({ '处方订单号：': 'recipeNo', '诊断科室：': 'deptName', '医生工号：': 'doctorCode' }),
    divider('flush'),
    heading('RP', 0.28),
    renderEach('drugs', (drug, position) =>
      medicineText(
        [position, '、', drug.drugName],
        [herbWeightText(drug), insuranceTag(drug.drugHealthCategory)],
        drug.ownUsage,
        'apart',
      ),
    ),
    sharedHerbInstructions,
    row({ '医生签名：': r => signatureOrName(r.recipeSignImg, r.doctorName || r.doctorUserName) }),
    r => matchesCode(r.isFried, '1') && note('代煎'),
    divider(),
    row({
      '金额：': ['recipeAmount', r => labelled('￥', r.recipeAmount)],
      '审核/调配：': 'auditPharmacistName',
      '核对/发药：': 'distributePharmacistName',
    }),
    r => highlight(usageOfMOLEV(r)),
    note('收费员：互联网医院'),
  ],
};

const deliveryTexts: Record<string, string> = { 3: '代煎配送', 6: '配送' };

function usageOfRILOM(r: Report): Content {
  const isInternalUse = r.medicationMethod !== '外用';
  const isPowder = !isInternalUse && r.adoptDosage === '打粉';
  const doseCountText = labelled('配', withUnit(r.medicineNum, '剂'), '，');
  const volumeText = isInternalUse && labelled('，每次煎成约', withUnit(r.decoctionCapacity, 'ml'));
  const intakeText = isInternalUse && labelled('，', r.takeClaim);
  if (matchesCode(r.dosageForm, '2'))
    return [
      doseCountText,
      !isPowder && labelled('', r.particleUsage, '，'),
      r.adoptDosage,
      labelled('，', r.medicationMethod),
      volumeText,
      intakeText,
      '。',
      r.remarks,
    ];
  if (!matchesCode(r.dosageForm, '1')) return '';
  return [
    doseCountText,
    r.adoptDosage,
    labelled('，', r.medicationMethod),
    labelled('，', r.medicineUsage),
    !isPowder && labelled('，煎', withUnit(r.decoctionNum, '次')),
    volumeText,
    intakeText,
    matchesCode(r.isFried, '1') && ['，代煎', labelled('，', r.friedInfo)],
    labelled('，浸泡加水量', withUnit(r.soakAddWater, 'ml')),
    labelled('，浸泡时间', withUnit(r.soakTimes, '分钟')),
    labelled('，一煎时间', withUnit(r.oneTisanesTimes, '分钟')),
    labelled('，二煎时间', withUnit(r.twoTisanesTimes, '分钟')),
    '。',
    r.remarks,
  ];
}

export const getChinaRILOMOrderTemplate: Page = {
  kind: 'order',
  fontSize: 0.16,
  body: [
    title('RILOM互联网医院处方笺'),
    row({ '医疗机构编码：': 'hospitalNo', '开具时间: ': 'recipeBillTime', '诊断：': 'diagnosis' }),
    divider(),
    row({
      '姓名：': ['patientName', r => r.patientName || r.visitPatientName],
      '性别：': r => sexText(r.sex),
      '就诊卡号：': 'patientId',
    }),
    r => matchesCode(r.isGravida, '1') && note(html`<b>孕妇</b>`),
    row({
      '处方订单号：': 'recipeNo',
      '诊断科室：': 'deptName',
      '医生工号：': r => r.doctorCode || '/',
    }),
    box(
      row({ '': r => labelled('共 ', withUnit(r.medicineNum, ' 剂')) }, { className: 'end' }),
      herbGrid(
        (herb, position) => [
          [position, '、', herb.drugName],
          herbWeightText(herb),
          insuranceTag(herb.drugHealthCategory),
        ],
        {
          firstColumnSizeFor: count => (count > 16 ? Math.ceil(count / 2) : 8),
          instructionsBelow: sharedHerbInstructions,
        },
      ),
      row({
        '医生签名:': r =>
          labelled('', r.doctorUserName && html`<span class="name-frame red">${r.doctorUserName}</span>`),
      }),
      r => matchesCode(r.status, '200') && note(deliveryTexts[textOf(r.statusOther)]),
    ),
    row({
      '金额：': ['recipeAmount', r => labelled('¥', r.recipeAmount)],
      '审核/调配：': 'auditPharmacistName',
      '核对/发药：': 'distributePharmacistName',
    }),
    r => highlight(usageOfRILOM(r)),
    row({ '收费员：': () => '互联网医院', '收费时间： ': 'requestTime' }),
    r =>
      matchesCode(r.getDrugWay, '1') &&
      row({ '发药窗：': () => listOf<Guidance>(r.guidanceInfos)[0]?.projectDesc }),
  ],
};
