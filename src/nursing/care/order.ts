import { platformNow } from '../../trelliskit/device/clock';
import type { Answer } from '../../trelliskit/request';
import { readTime } from '../../trelliskit/rules/dates';
import { diagnosisOf } from '../../trelliskit/rules/diagnosis';
import { eachOf, fieldsOf, recordOf, textOf } from '../../trelliskit/rules/json';
import { amountOf } from '../../trelliskit/rules/money';
import { personText } from '../../trelliskit/rules/person';
import { findRow } from '../../trelliskit/screens/findRow';
import { pageOf } from '../../trelliskit/screens/load';
import type { Service } from '../../trelliskit/service';
import { defineModel } from '../../trelliskit/service/model';
import type { TagColor } from '../../trelliskit/views';
import type { Bill, Payable } from '../../trelliskit/with-host/payment';
import { readQuestionnaires } from '../apply/questionnaires';
import { picturesOf, readAssessRecord } from '../assess/record';
import { nursing } from '../operations';

/** States of a nurse's visit. */
export const NursingOrderStatus = {
  Unpaid: '1',
  ToAssess: '30',
  ToCome: '40',
  OnTheWay: '50',
  Running: '60',
  /** Done, but something on top isn't paid yet. */
  Owing: '70',
  Done: '200',
} as const;
const { Unpaid, ToAssess, ToCome, OnTheWay, Running, Owing, Done } = NursingOrderStatus;

/** The road of a visit, as it is drawn. */
export const road = [
  [Unpaid, '待支付'],
  [ToAssess, '待评估'],
  [ToCome, '待服务'],
  [OnTheWay, '已出发'],
  [Running, '服务中'],
  [Done, '已完成'],
] as const;

const cancelled = ['-500', '-520', '-530', '-540', '-550'];
export const isCancelled = ({ status }: NursingOrder) => cancelled.includes(status);

export function stateOf(order: NursingOrder): readonly [text: string, color: TagColor] {
  const { status } = order;
  if (status === Owing || status === Done) return ['已完成', 'grey'];
  if (isCancelled(order)) return ['已取消', 'grey'];
  const known = road.find(([code]) => code === status);
  return known ? [known[1], 'theme'] : ['', 'grey'];
}

/** What the platform wants to know when an order is cancelled; nothing where it can't be. */
export const cancelTypes: Readonly<Record<string, number | undefined>> = {
  [Unpaid]: 1,
  [ToAssess]: 2,
  [ToCome]: 3,
  [OnTheWay]: 4,
};

/** Whose visit it is. */
export const patientText = ({ patientName, sex, age }: Pick<NursingOrder, 'patientName' | 'sex' | 'age'>) =>
  personText(patientName, sex, age);

/** What the visit is for, as "管路护理-PICC导管维护". */
export const serviceText = ({ categoryName, serviceName }: NursingOrder) =>
  [categoryName, serviceName].filter(Boolean).join('-');

export const canBeRated = ({ status, isRemark }: NursingOrder) => status === Done && isRemark === '2';

const BY_PATIENT = '用户手动取消';
/** Of a cancelled order: nobody paid in time. */
const RAN_OUT = '10';
export function reasonOfCancelling({ status, statusOther, failReason }: NursingOrder): string {
  if (failReason) return failReason;
  if (status === '-500') return { [RAN_OUT]: '超时未支付', '20': BY_PATIENT }[statusOther] ?? '';
  return status !== '-550' && statusOther === '10' ? BY_PATIENT : '';
}

const known = {
  orderId: textOf,
  status: textOf,
  statusOther: textOf,
  failReason: textOf,
  categoryName: textOf,
  serviceName: textOf,
  patientName: textOf,
  sex: textOf,
  age: textOf,
  serviceTime: textOf,
  /** When it has to be paid by. */
  payTimeOut: textOf,
  cost: recordOf({ totleFree: textOf, /** "1": in the app. */ paymentPayWay: textOf }),
  /** "2": the nurse can be rated. */
  isRemark: textOf,
  nurseId: textOf,
  nurseName: textOf,
};
export const readOrder = recordOf({
  ...known,
  address: textOf,
  /** Of what the nurse has written down; it may be of blanks. */
  recordId: (sent: unknown) => textOf(sent).trim(),
});
/** What a row of the list and an order's details both tell. */
export type NursingOrder = Pick<ReturnType<typeof readOrder>, keyof typeof known>;

const readDetail = recordOf({
  ...known,
  orderTime: textOf,
  pid: textOf,
  serviceAddress: (sent: unknown) => textOf(fieldsOf(sent).address),
  onlineVisitId: textOf,
  visitPrice: textOf,
  servicePrice: textOf,
  baseConsumPrice: textOf,
  optionConsumPrice: textOf,
  trafficPrice: textOf,
  suppConsumPrice: textOf,
  operationConsumPrice: textOf,
  appointTotalPrice: textOf,
  clearMind: textOf,
  accompanied: textOf,
  illnessDesc: textOf,
  attaches: picturesOf,
  questionAttachVos: readQuestionnaires,
  records: eachOf(
    recordOf({
      visitType: textOf,
      deptName: textOf,
      diagnosis: diagnosisOf,
      visitTime: textOf,
      hospitalNo: textOf,
      patientId: textOf,
      visitId: textOf,
      treatmentPlat: textOf,
      attachConsultOrderId: textOf,
      furthConsultOrderId: textOf,
    }),
  ),
  healthRecordList: eachOf(recordOf({ msg: textOf, type: textOf })),
  assess: (sent: unknown) =>
    sent ? { ...readAssessRecord(sent), pictures: picturesOf(fieldsOf(sent).attaches) } : undefined,
});
export type NursingOrderDetail = ReturnType<typeof readDetail>;

export function loadOrders({ launch, call }: Service, pageNo: number) {
  const { app: appCode, hospitalNo, userId: pUserId } = launch;
  const fields = { appCode, hospitalNo, pUserId, pageNo, pageSize: 20 };
  return call(nursing.NGetnurseorderlist, fields, { read: pageOf(readOrder) });
}

/** The sums that the platform named when orders were submitted, by order id. */
export const submittedSums = defineModel(
  { sums: {} as Readonly<Record<string, number | undefined>> },
  (set, get) => ({
    set: (orderId: string, sum: number | undefined) => set({ sums: { ...get().sums, [orderId]: sum } }),
    get: (orderId: string) => get().sums[orderId],
  }),
);

const hasSum = ({ cost }: NursingOrder) => amountOf(cost.totleFree) !== undefined;

/** The cost that is due: from the detail, else from the list's current row, else from the submission. */
async function dueCost(service: Service, orderId: string, detail: NursingOrder) {
  const source = hasSum(detail)
    ? detail
    : await findRow(
        page => loadOrders(service, page),
        row => row.orderId === orderId,
      );
  const submitted = submittedSums.of(service);
  if (source && hasSum(source)) {
    // The submission's sum is outdated now, even if a later request for the list fails.
    submitted.set(orderId, undefined);
    const paymentPayWay = detail.cost.paymentPayWay || source.cost.paymentPayWay;
    // A row in another state describes another bill: the visit's price is not the supplementary charge.
    if (source.status === detail.status) return { ...source.cost, paymentPayWay };
  }
  const sum = detail.status === Unpaid ? submitted.get(orderId) : undefined;
  return sum === undefined ? detail.cost : { ...detail.cost, totleFree: String(sum) };
}

export async function loadOrder(service: Service, orderId: string): Promise<Answer<NursingOrderDetail>> {
  const answer = await service.call(nursing.NQuerynusringorderdetail, { orderId }, { read: readDetail });
  if (!answer.ok || (answer.data?.status !== Unpaid && answer.data?.status !== Owing)) return answer;
  return { ...answer, data: { ...answer.data, cost: await dueCost(service, orderId, answer.data) } };
}

/** How long there is still time to pay; what came on top of a visit has no end. */
export function secondsToPay({ status, payTimeOut }: NursingOrder): number | undefined {
  const end = status === Unpaid ? readTime(payTimeOut) : undefined;
  return end && Math.max(0, Math.floor((end.getTime() - platformNow().getTime()) / 1000));
}

export const billOf = (order: NursingOrder): Bill => ({
  kind: 'nursing',
  orderId: order.orderId,
  isSurcharge: order.status === Owing,
  state: moneyOf(order),
  amount: amountOf(order.cost.totleFree),
  time: order.serviceTime,
});
function moneyOf(order: NursingOrder): Bill['state'] {
  const { status, statusOther, cost } = order;
  if (status === Unpaid) return secondsToPay(order) === 0 ? 'over' : 'due';
  // A charge whose cost is unknown stays due, so that a payment awaiting confirmation is not forgotten.
  const isUnknown = !cost.paymentPayWay && !hasSum(order);
  if (status === Owing) return cost.paymentPayWay === '1' || isUnknown ? 'due' : 'elsewhere';
  if (isCancelled(order)) return status === '-500' && statusOther === RAN_OUT ? 'ranOut' : 'cancelled';
  return status === Done || cancelTypes[status] || status === Running ? 'paid' : 'elsewhere';
}

export const nursingOrder: Payable<NursingOrderDetail> = {
  load: loadOrder,
  billOf,
  cancelling: ({ status }) =>
    cancelTypes[status]
      ? { title: `${status === OnTheWay ? '护士已出发，' : ''}是否取消预约？`, buttons: ['否', '确定'] }
      : undefined,
};
