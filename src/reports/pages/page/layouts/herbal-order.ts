import {
  band,
  boxed,
  type Content,
  each,
  type Guidance,
  heading,
  herbs,
  herbWeight,
  html,
  isCode,
  listOf,
  medicine,
  note,
  type Page,
  type Report,
  row,
  rule,
  sex,
  textOf,
  title,
  withUnit,
} from '../kit';
import { feeKind, insured, signed, told, usedAlike } from '../prescriptions';

/** Returns the herb preparation instructions as one sentence, omitting empty fields. */
const usageOfMOLEV = (r: Report): Content => [
  told('配', withUnit(r.medicineNum, '剂'), '，'),
  told('', r.medicationMethod, '，'),
  told('', r.medicineUsage, '，'),
  isCode(r.dosageForm, '1') && [
    told('煎', withUnit(r.decoctionNum, '次'), '，'),
    told('每次煎成约', withUnit(r.decoctionCapacity, 'ml'), '，'),
  ],
  isCode(r.isFried, '1') && '代煎，',
  isCode(r.isGravida, '1') && '孕妇',
];

export const getMOLEVChineseOrderTemplate: Page = {
  kind: 'order',
  text: 0.2,
  body: [
    title(r => [r.hospitalNameCn, '处方笺'], 0.32),
    row({ '医疗机构编号：': 'hospitalNo', '开具日期：': 'recipeBillTime' }),
    row({ '诊断：': 'diagnosis', '费别：': feeKind, '处方号：': 'recipeNo' }),
    rule(),
    row({ '姓名：': 'visitPatientName', '性别：': r => sex(r.visitSex), '就诊卡号：': 'patientId' }),
    row({ '处方订单号：': 'recipeNo', '诊断科室：': 'deptName', '医生工号：': 'doctorCode' }),
    rule('flush'),
    heading('RP', 0.28),
    each('drugs', (drug, position) =>
      medicine(
        [position, '、', drug.drugName],
        [herbWeight(drug), insured(drug.drugHealthCategory)],
        drug.ownUsage,
        'apart',
      ),
    ),
    usedAlike,
    row({ '医生签名：': r => signed(r.recipeSignImg, r.doctorName || r.doctorUserName) }),
    r => isCode(r.isFried, '1') && note('代煎'),
    rule(),
    row({
      '金额：': ['recipeAmount', r => told('￥', r.recipeAmount)],
      '审核/调配：': 'auditPharmacistName',
      '核对/发药：': 'distributePharmacistName',
    }),
    r => band(usageOfMOLEV(r)),
    note('收费员：互联网医院'),
  ],
};

const delivery: Record<string, string> = { 3: '代煎配送', 6: '配送' };

function usageOfRILOM(r: Report): Content {
  const isTaken = r.medicationMethod !== '外用';
  const isPowder = !isTaken && r.adoptDosage === '打粉';
  const doses = told('配', withUnit(r.medicineNum, '剂'), '，');
  const boiled = isTaken && told('，每次煎成约', withUnit(r.decoctionCapacity, 'ml'));
  const taken = isTaken && told('，', r.takeClaim);
  if (isCode(r.dosageForm, '2'))
    return [
      doses,
      !isPowder && told('', r.particleUsage, '，'),
      r.adoptDosage,
      told('，', r.medicationMethod),
      boiled,
      taken,
      '。',
      r.remarks,
    ];
  if (!isCode(r.dosageForm, '1')) return '';
  return [
    doses,
    r.adoptDosage,
    told('，', r.medicationMethod),
    told('，', r.medicineUsage),
    !isPowder && told('，煎', withUnit(r.decoctionNum, '次')),
    boiled,
    taken,
    isCode(r.isFried, '1') && ['，代煎', told('，', r.friedInfo)],
    told('，浸泡加水量', withUnit(r.soakAddWater, 'ml')),
    told('，浸泡时间', withUnit(r.soakTimes, '分钟')),
    told('，一煎时间', withUnit(r.oneTisanesTimes, '分钟')),
    told('，二煎时间', withUnit(r.twoTisanesTimes, '分钟')),
    '。',
    r.remarks,
  ];
}

export const getChinaRILOMOrderTemplate: Page = {
  kind: 'order',
  text: 0.16,
  body: [
    title('RILOM互联网医院处方笺'),
    row({ '医疗机构编码：': 'hospitalNo', '开具时间: ': 'recipeBillTime', '诊断：': 'diagnosis' }),
    rule(),
    row({
      '姓名：': ['patientName', r => r.patientName || r.visitPatientName],
      '性别：': r => sex(r.sex),
      '就诊卡号：': 'patientId',
    }),
    r => isCode(r.isGravida, '1') && note(html`<b>孕妇</b>`),
    row({
      '处方订单号：': 'recipeNo',
      '诊断科室：': 'deptName',
      '医生工号：': r => r.doctorCode || '/',
    }),
    boxed(
      row({ '': r => told('共 ', withUnit(r.medicineNum, ' 剂')) }, { look: 'end' }),
      herbs(
        (herb, position) => [
          [position, '、', herb.drugName],
          herbWeight(herb),
          insured(herb.drugHealthCategory),
        ],
        { first: count => (count > 16 ? Math.ceil(count / 2) : 8), below: usedAlike },
      ),
      row({
        '医生签名:': r =>
          told('', r.doctorUserName && html`<span class="name-frame red">${r.doctorUserName}</span>`),
      }),
      r => isCode(r.status, '200') && note(delivery[textOf(r.statusOther)]),
    ),
    row({
      '金额：': ['recipeAmount', r => told('¥', r.recipeAmount)],
      '审核/调配：': 'auditPharmacistName',
      '核对/发药：': 'distributePharmacistName',
    }),
    r => band(usageOfRILOM(r)),
    row({ '收费员：': () => '互联网医院', '收费时间： ': 'requestTime' }),
    r =>
      isCode(r.getDrugWay, '1') &&
      row({ '发药窗：': () => listOf<Guidance>(r.guidanceInfos)[0]?.projectDesc }),
  ],
};
