import { withoutEmpty } from '../../trelliskit/rules/json';
import { type ChatModel, chatFromOrder } from '../../trelliskit/with-host/chat';
import { type ConsultDetail, type ConsultOrderItem, isRescheduled, slotText } from './order';

/**
 * Builds the order data for the host's chat room. `order` holds the order's latest details. Any missing values are
 * taken from `listedOrder`, an earlier copy of the order.
 */
export function chatRoomOf(listedOrder: ChatModel, order: ConsultDetail) {
  const currentOrder = chatFromOrder(order);
  // Keep the outdated values in `listedOrder` out of the result: `statusOther`, which must always come from `order`,
  // and the old slot of a rescheduled consultation.
  const { statusOther, scheduleEndTime } = order;
  const slot = isRescheduled(listedOrder, order) && { scheduleStr: slotText(order, '') };
  return {
    ...currentOrder,
    ...listedOrder,
    ...slot,
    ...withoutEmpty(currentOrder),
    statusOther,
    scheduleEndTime,
  };
}

interface UnpaidOrder extends ConsultOrderItem {
  dUserId: string;
  payAmount: string;
  payOutTimeTotal?: number;
}

/** Maps an order's doctor fields to the field names of a doctor profile. */
export const doctorFromOrder = (order: UnpaidOrder) => ({
  dUserId: order.dUserId,
  price: order.payAmount,
  realName: order.doctorUserName,
  userTitle: order.profession,
  deptName: order.deptName,
  hospitalName: order.hospitalNameCn,
  headIcon: order.headIcon,
});

/** Builds the payment screen's route parameters for an unpaid order. */
export const paymentParamsOf = (order: UnpaidOrder, visitTime: string, chatModel: ChatModel) => ({
  docDetailInfo: doctorFromOrder(order),
  consultOrderId: order.furthConsultOrderId,
  payOutTimeTotal: order.payOutTimeTotal ?? 0,
  visitTime,
  chatModel,
});
