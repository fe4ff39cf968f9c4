import {
  type Content,
  each,
  heading,
  html,
  medicine,
  note,
  type Page,
  type Report,
  row,
  rule,
  sex,
  textOf,
  thirds,
  title,
} from '../kit';

const framed = (name: Content) => textOf(name) !== '' && html`<span class="name-frame">${name}</span>`;

/** For how many days the drugs can be fetched. */
function validity({ recipeValidDay }: Report): string {
  const days = Number(recipeValidDay);
  return days > 1 ? `处方${days}日内有效。` : '处方当日有效，过期作废';
}

interface Wording {
  taken?: string;
  untagged?: boolean;
}

const internetPrescription = (hospital: string, { taken = '用药', untagged }: Wording = {}): Page => ({
  kind: 'order',
  text: 0.2,
  body: [
    title(`${hospital}互联网医院处方笺`, 0.32),
    row(
      {
        '医疗机构编号：': 'hospitalNo',
        '费别：': r => (textOf(r.feeType) === '1' ? '自费' : '医保'),
        '处方号：': 'recipeNo',
      },
      { width: [38, 20, 39] },
    ),
    rule(),
    thirds({ '姓名：': 'visitPatientName', '性别：': r => sex(r.visitSex), '年龄：': 'visitAge' }),
    thirds({ '病历号：': 'chargeType', '科别：': 'deptName', '开具日期：': 'recipeBillTime' }),
    row({ '诊断：': 'diagnosis' }),
    rule('flush'),
    heading('RP', 0.28),
    each('recipeDetailVos', (drug, position) =>
      medicine(
        [position, '、', drug.drugName, drug.drugSpec],
        [
          '*',
          drug.drugQuantity,
          drug.drugQuantityBaseunit,
          !untagged && !!drug.drugHealthCategory && html` <mark>${drug.drugHealthCategory}</mark>`,
        ],
        html`用法：${drug.drugUsage} ${drug.drugFrequencyDesc} 每次${drug.drugDose}${drug.drugDoseUnit} ${taken}${drug.drugDays}天 ${drug.remark}`,
      ),
    ),
    thirds({
      '开具医师：': r => framed(r.doctorUserName),
      '工号：': 'doctorCode',
      '药品金额：': ['recipeAmount', r => textOf(r.recipeAmount) && ['￥', r.recipeAmount]],
    }),
    thirds({
      '审核/调配：': r => framed(r.auditPharmacistName),
      '核对/发药：': r => framed(r.distributePharmacistName),
    }),
    rule(),
    r => note(`1、请遵医嘱服用，如有不适，请前往线下医院就诊。2、请拿到药品时清点药品。3、${validity(r)}`),
  ],
});

export const getRILOMPreTemplate = internetPrescription('RILOM');
export const getPERAVPreTemplate = internetPrescription('PERAV');
export const getWENAKPreTemplate = internetPrescription('WENAK', { taken: '服用', untagged: true });
