import { withoutEmptyFields } from '../../trelliskit/rules/json';
import { type ChatModel, chatFromOrder } from '../../trelliskit/with-host/chat';
import { type ConsultDetail, type ConsultOrderItem, isRescheduled, slotText } from './order';

/**
 * Builds the order data for the host's chat room. `order` holds the order's latest details. Any missing values are
 * taken from `listedOrder`, an earlier copy of the order.
 */
export function chatModelOf(listedOrder: ChatModel, order: ConsultDetail) {
  const latestChatModel = chatFromOrder(order.received);
  // Keep the outdated values in `listedOrder` out of the result: `statusOther`, which must always come from `order`,
  // and the old slot of a rescheduled consultation.
  const newSlotFields = isRescheduled(listedOrder, order) && {
    scheduleStr: slotText(order, ''),
    scheduleEndTime: order.scheduleEndTime,
  };
  return {
    ...latestChatModel,
    ...listedOrder,
    ...newSlotFields,
    ...withoutEmptyFields(latestChatModel),
    statusOther: order.received.statusOther,
  };
}

interface OrderWithDoctor extends ConsultOrderItem {
  dUserId: string;
  payAmount: string;
  payOutTimeTotal?: number;
  paymentDeadline?: number;
}

/** Maps an order's doctor fields to the field names of a doctor profile. */
export const doctorFromOrder = (order: OrderWithDoctor) => ({
  dUserId: order.dUserId,
  price: order.payAmount,
  realName: order.doctorUserName,
  userTitle: order.profession,
  deptName: order.deptName,
  hospitalName: order.hospitalNameCn,
  headIcon: order.headIcon,
});

/** Builds the payment screen's route parameters for an unpaid order. */
export const paymentParamsOf = (order: OrderWithDoctor, visitTime: string, chatModel: ChatModel) => ({
  docDetailInfo: doctorFromOrder(order),
  consultOrderId: order.furthConsultOrderId,
  payOutTimeTotal: order.payOutTimeTotal ?? 0,
  paymentDeadline: order.paymentDeadline,
  visitTime,
  chatModel,
});
