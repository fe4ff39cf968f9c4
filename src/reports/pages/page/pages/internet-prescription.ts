import {
  each,
  heading,
  html,
  note,
  type Page,
  type Report,
  row,
  rowOf,
  rule,
  sex,
  textOf,
  thirds,
  title,
} from '../kit';

const framed = (name: Report['doctorUserName']) =>
  textOf(name) !== '' && html`<span class="framed">${name}</span>`;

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
  title: '原始处方',
  takes: 'data',
  sheet: 'bordered',
  text: 0.2,
  height: { ratio: 0.71 },
  draw: r => [
    title(`${hospital}互联网医院处方笺`, { size: 0.32 }),
    rowOf({ width: [38, 20, 39] })(
      ['医疗机构编号：', r.hospitalNo],
      ['费别：', textOf(r.feeType) === '1' ? '自费' : '医保'],
      ['处方号：', r.recipeNo],
    ),
    rule(),
    thirds(['姓名：', r.visitPatientName], ['性别：', sex(r.visitSex)], ['年龄：', r.visitAge]),
    thirds(['病历号：', r.chargeType], ['科别：', r.deptName], ['开具日期：', r.recipeBillTime]),
    row(['诊断：', r.diagnosis]),
    rule('flush'),
    heading('RP', 0.28),
    each(r.recipeDetailVos, (drug, position) => [
      html`<p class="drug">${position}、${drug.drugName}${drug.drugSpec} *${drug.drugQuantity}${drug.drugQuantityBaseunit}${
        !untagged && drug.drugHealthCategory && html` <mark>${drug.drugHealthCategory}</mark>`
      }<br>用法：${drug.drugUsage} ${drug.drugFrequencyDesc} 每次${drug.drugDose}${drug.drugDoseUnit} ${taken}${drug.drugDays}天 ${drug.remark}</p>`,
    ]),
    thirds(
      ['开具医师：', framed(r.doctorUserName)],
      ['工号：', r.doctorCode],
      ['药品金额：', '￥', r.recipeAmount],
    ),
    thirds(
      ['审核/调配：', framed(r.auditPharmacistName)],
      ['核对/发药：', framed(r.distributePharmacistName)],
    ),
    rule(),
    note(['1、请遵医嘱服用，如有不适，请前往线下医院就诊。2、请拿到药品时清点药品。3、', validity(r)]),
  ],
});

export const getRILOMPreTemplate = internetPrescription('RILOM');
export const getPERAVPreTemplate = internetPrescription('PERAV');
export const getWENAKPreTemplate = internetPrescription('WENAK', { taken: '服用', untagged: true });
