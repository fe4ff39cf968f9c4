import { eachOf, numberOf, recordOf, textOf } from '../../trelliskit/rules/json';
import { amountOf, total } from '../../trelliskit/rules/money';
import type { Service } from '../../trelliskit/service';
import type { TagColor } from '../../trelliskit/views';
import type { Bill, Payable } from '../../trelliskit/with-host/payment';
import { orders } from '../operations';
import { readGuidance } from '../parts';

/** States of an order for tests or examinations. */
export const ApplicationOrderStatus = {
  Offline: '0',
  Unpaid: '1',
  Paid: '2',
  Cancelled: '-1',
  Refunded: '-2',
} as const;

const stateColors: Record<string, TagColor> = {
  [ApplicationOrderStatus.Unpaid]: 'red',
  [ApplicationOrderStatus.Paid]: 'red',
  [ApplicationOrderStatus.Offline]: 'blue',
};
export const stateColor = (status: string): TagColor => stateColors[status] ?? 'grey';

const known = {
  orderId: textOf,
  orderStatus: textOf,
  orderStatusDesc: textOf,
  doctorUserName: textOf,
  deptName: textOf,
  createTime: textOf,
  patientName: textOf,
  sex: textOf,
  age: textOf,
};

export const readRow = recordOf({
  ...known,
  profession: textOf,
  hospitalNameCn: textOf,
  payTime: textOf,
  inspNumber: numberOf,
  totalPrice: amountOf,
});
export type InspectionRow = ReturnType<typeof readRow>;

export const readOrder = recordOf({
  ...known,
  reason: textOf,
  patientCardNo: textOf,
  requestTime: textOf,
  refundTime: textOf,
  applInsps: eachOf(recordOf({ itemname: textOf, amount: textOf, sampleitem: textOf, totalPrice: amountOf })),
  applGuidanceList: readGuidance,
  totalPrice: amountOf,
});
export type InspectionOrder = ReturnType<typeof readOrder>;

/** What an order costs, as its list says it, or else all that was ordered together; NaN when neither is known. */
export const totalOf = ({ totalPrice, applInsps }: InspectionOrder) =>
  totalPrice || (applInsps.length ? total(applInsps.map(one => one.totalPrice)) : NaN);

const loadOrder = ({ call }: Service, orderId: string) =>
  call(orders.Queryorderdetail, { orderId }, { read: readOrder });

const moneyStates: Record<string, Bill['state']> = {
  [ApplicationOrderStatus.Unpaid]: 'due',
  [ApplicationOrderStatus.Paid]: 'paid',
  [ApplicationOrderStatus.Refunded]: 'paid',
  [ApplicationOrderStatus.Cancelled]: 'cancelled',
};
export const billOf = (
  { orderId, orderStatus }: Pick<InspectionRow, 'orderId' | 'orderStatus'>,
  amount?: number,
): Bill => ({
  kind: 'inspection',
  orderId,
  state: moneyStates[orderStatus] ?? 'elsewhere',
  amount: numberOf(amount),
});

export const inspection: Payable<InspectionOrder> = {
  load: loadOrder,
  billOf: order => billOf(order, totalOf(order)),
  cancelling: ({ orderStatus }) =>
    orderStatus === ApplicationOrderStatus.Unpaid
      ? { title: '提示', text: '您确定取消此检验申请单吗？', buttons: ['暂不取消', '确定取消'], outside: 0 }
      : undefined,
};
