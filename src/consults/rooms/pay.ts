import type { ChatModel } from '../../trelliskit/with-host/chat';
import type { ConsultOrderItem } from './order';

interface Unpaid extends ConsultOrderItem {
  dUserId: string;
  payAmount: string;
  payOutTimeTotal?: number;
}

/** Hands an order from a list or a detail to the payment. */
export const consultPayment = (order: Unpaid, visitTime: string, chatModel: ChatModel) => ({
  docDetailInfo: {
    dUserId: order.dUserId,
    price: order.payAmount,
    realName: order.doctorUserName,
    userTitle: order.profession,
    deptName: order.deptName,
    hospitalName: order.hospitalNameCn,
    headIcon: order.headIcon,
  },
  consultOrderId: order.furthConsultOrderId,
  payOutTimeTotal: order.payOutTimeTotal ?? 0,
  visitTime,
  chatModel,
});
