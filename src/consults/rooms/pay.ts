import { withoutEmpty } from '../../trelliskit/rules/json';
import { type ChatModel, chatFromOrder } from '../../trelliskit/with-host/chat';
import { type ConsultDetail, type ConsultOrderItem, isMoved, slotText } from './order';

/**
 * Builds the order data for the host's chat room. `order` holds the order's latest details. Any missing values are
 * taken from `listed`, an earlier copy of the order.
 */
export function roomOf(listed: ChatModel, order: ConsultDetail) {
  const now = chatFromOrder(order);
  // Keep the outdated values in `listed` out of the result: `statusOther`, which must always come from `order`, and the
  // old slot of a rescheduled consultation.
  const { statusOther, scheduleEndTime } = order;
  const slot = isMoved(listed, order) && { scheduleStr: slotText(order, '') };
  return { ...now, ...listed, ...slot, ...withoutEmpty(now), statusOther, scheduleEndTime };
}

interface Unpaid extends ConsultOrderItem {
  dUserId: string;
  payAmount: string;
  payOutTimeTotal?: number;
}

/** Maps an order's doctor fields to the field names of a doctor profile. */
export const doctorOf = (order: Unpaid) => ({
  dUserId: order.dUserId,
  price: order.payAmount,
  realName: order.doctorUserName,
  userTitle: order.profession,
  deptName: order.deptName,
  hospitalName: order.hospitalNameCn,
  headIcon: order.headIcon,
});

/** Builds the payment screen's route parameters for an unpaid order. */
export const consultPayment = (order: Unpaid, visitTime: string, chatModel: ChatModel) => ({
  docDetailInfo: doctorOf(order),
  consultOrderId: order.furthConsultOrderId,
  payOutTimeTotal: order.payOutTimeTotal ?? 0,
  visitTime,
  chatModel,
});
