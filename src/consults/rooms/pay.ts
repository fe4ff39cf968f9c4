import { given } from '../../trelliskit/rules/json';
import { type ChatModel, chatOfOrder } from '../../trelliskit/with-host/chat';
import { type ConsultDetail, type ConsultOrderItem, completedBy } from './order';

/** An order as the host's room gets it: what was loaded last goes before what a list has said. */
export function roomOf(listed: ChatModel, order: ConsultDetail) {
  const now = chatOfOrder(order);
  const { statusOther, scheduleEndTime } = completedBy(listed, order);
  return { ...now, ...listed, ...given(now), statusOther, scheduleEndTime };
}

interface Unpaid extends ConsultOrderItem {
  dUserId: string;
  payAmount: string;
  payOutTimeTotal?: number;
}

/** An order's doctor, by the names of a doctor's profile. */
export const doctorOf = (order: Unpaid) => ({
  dUserId: order.dUserId,
  price: order.payAmount,
  realName: order.doctorUserName,
  userTitle: order.profession,
  deptName: order.deptName,
  hospitalName: order.hospitalNameCn,
  headIcon: order.headIcon,
});

/** Hands an order from a list or a detail to the payment. */
export const consultPayment = (order: Unpaid, visitTime: string, chatModel: ChatModel) => ({
  docDetailInfo: doctorOf(order),
  consultOrderId: order.furthConsultOrderId,
  payOutTimeTotal: order.payOutTimeTotal ?? 0,
  visitTime,
  chatModel,
});
