import type { Bill } from '../../trelliskit/payment/bill';
import type { PaymentAdapter } from '../../trelliskit/payment/usePayment';
import type { Result } from '../../trelliskit/request';
import { listParser, numberOf, recordParser, textOf } from '../../trelliskit/rules/json';
import { amountOf, sumAmounts } from '../../trelliskit/rules/money';
import { UNREADABLE_RESPONSE } from '../../trelliskit/rules/result';
import { findRow } from '../../trelliskit/screens/findRow';
import { pageParser } from '../../trelliskit/screens/load';
import type { Service } from '../../trelliskit/service';
import type { TagColor } from '../../trelliskit/views';
import { orderOperations } from '../operations';
import { parseGuidance } from '../parts';

/** Statuses of an order for tests or examinations. */
export const InspectionOrderStatus = {
  OfflinePayment: '0',
  Unpaid: '1',
  Paid: '2',
  Cancelled: '-1',
  Refunded: '-2',
} as const;

const statusColors: Record<string, TagColor> = {
  [InspectionOrderStatus.Unpaid]: 'red',
  [InspectionOrderStatus.Paid]: 'red',
  [InspectionOrderStatus.OfflinePayment]: 'blue',
};
export const statusColorOf = (status: string): TagColor => statusColors[status] ?? 'grey';

const commonFields = {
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

export const parseRow = recordParser({
  ...commonFields,
  profession: textOf,
  hospitalNameCn: textOf,
  payTime: textOf,
  inspNumber: numberOf,
  totalPrice: amountOf,
});
export type InspectionRow = ReturnType<typeof parseRow>;

export const parseOrder = recordParser({
  ...commonFields,
  reason: textOf,
  patientCardNo: textOf,
  requestTime: textOf,
  refundTime: textOf,
  applInsps: listParser(
    recordParser({ itemname: textOf, amount: textOf, sampleitem: textOf, totalPrice: amountOf }),
  ),
  applGuidanceList: parseGuidance,
  totalPrice: amountOf,
});
export type InspectionOrder = ReturnType<typeof parseOrder> & {
  /**
   * The total from the order list. It is a fallback for an unpaid order whose details have neither a total nor the item
   * prices needed to calculate one.
   */
  totalFromList?: number;
};

/** Returns an order's cost, or NaN if the cost is unknown. A `totalPrice` of zero counts as missing. */
export function totalOf({ totalFromList, totalPrice, applInsps }: InspectionOrder) {
  if (totalFromList !== undefined) return totalFromList;
  if (totalPrice) return totalPrice;
  return applInsps.length ? sumAmounts(applInsps.map(item => item.totalPrice)) : NaN;
}

/** Loads one page of open orders (`listType` "0") or past orders (`listType` "1"). */
export function loadOrders({ launch, call }: Service, listType: string, pageNum: number) {
  const { app, hospitalNo, userId } = launch;
  const fields = { appCode: app, hospitalNo, pUserId: userId, pageNum, pageSize: '20', type: listType };
  return call(orderOperations.Queryorderlist, fields, { parse: pageParser(parseRow) });
}

async function loadOrder(service: Service, orderId: string): Promise<Result<InspectionOrder>> {
  const { Unpaid } = InspectionOrderStatus;
  const parse = (raw: unknown) => ({ ...parseOrder(raw), orderId });
  const result = await service.call(orderOperations.Queryorderdetail, { orderId }, { parse });
  if (result.ok && !result.data?.orderStatus) return UNREADABLE_RESPONSE;
  if (!result.ok || result.data?.orderStatus !== Unpaid || !Number.isNaN(totalOf(result.data))) return result;
  const row = await findRow(
    page => loadOrders(service, '0', page),
    order => order.orderId === orderId,
  );
  const totalFromList = row?.orderStatus === Unpaid ? row.totalPrice : undefined;
  return { ...result, data: { ...result.data, totalFromList } };
}

const billStates: Record<string, Bill['state']> = {
  [InspectionOrderStatus.Unpaid]: 'due',
  [InspectionOrderStatus.Paid]: 'paid',
  [InspectionOrderStatus.Refunded]: 'paid',
  [InspectionOrderStatus.Cancelled]: 'cancelled',
  [InspectionOrderStatus.OfflinePayment]: 'notPayableHere',
};
export const billOf = (
  { orderId, orderStatus }: Pick<InspectionRow, 'orderId' | 'orderStatus'>,
  amount?: number,
): Bill => ({
  kind: 'inspection',
  orderId,
  state: billStates[orderStatus] ?? 'unknown',
  amount: numberOf(amount),
});

export const inspectionPaymentAdapter: PaymentAdapter<InspectionOrder> = {
  load: loadOrder,
  billOf: order => billOf(order, totalOf(order)),
  cancelPrompt: ({ orderStatus }) =>
    orderStatus === InspectionOrderStatus.Unpaid
      ? {
          title: '提示',
          text: '您确定取消此检验申请单吗？',
          buttons: ['暂不取消', '确定取消'],
          outsidePressButtonIndex: 0,
        }
      : undefined,
};
