import { useState } from 'react';
import type { Bill } from '../../trelliskit/payment/bill';
import { usePayment } from '../../trelliskit/payment/usePayment';
import { useTimeToPay } from '../../trelliskit/payment/useTimeToPay';
import { withoutEmptyFields } from '../../trelliskit/rules/json';
import { amountOf } from '../../trelliskit/rules/money';
import { useLoad } from '../../trelliskit/screens/load';
import type { ScreenProps } from '../../trelliskit/screens/navigation';
import { useService } from '../../trelliskit/service';
import { chatFromNewOrder, EnteredFrom } from '../../trelliskit/with-host/chat';
import {
  billOf,
  consultationPaymentAdapter,
  deadlineFromSeconds,
  loadConsult,
  secondsUntil,
} from '../rooms/order';
import { chatModelOf, doctorFromOrder } from '../rooms/orderData';
import { enterNewRoom } from './enterNewRoom';

type PaymentParams = ScreenProps<'PaymentAppointmentPage'>['route']['params'];

/**
 * Loads the order to be paid, and provides `pay`, which pays for it through the host. Once the platform has confirmed
 * the payment, the consultation room opens. If the host reports that the user hasn't paid, the visit list opens
 * (`showVisits`).
 */
export function useConsultPayment(params: PaymentParams, showVisits: () => void) {
  const { service } = useService();
  const { docDetailInfo, visitInfo, chatModel, consultOrderId, payOutTimeTotal } = params;
  // If neither the order nor the route parameters have a deadline, allow the full payment period from now on.
  const [paymentDeadline] = useState(
    () => params.paymentDeadline ?? deadlineFromSeconds(payOutTimeTotal || undefined),
  );
  const loadOrder = () => loadConsult(service, consultOrderId, { ...chatModel, paymentDeadline });
  const order = useLoad(loadOrder, [consultOrderId]);
  const loadedOrder = order.data;
  // The doctor's details come from the route parameters. Non-empty values in the loaded order override them.
  const doctor = { ...docDetailInfo, ...withoutEmptyFields(loadedOrder ? doctorFromOrder(loadedOrder) : {}) };

  const enterConsultationRoom = () => {
    const chatDetails =
      loadedOrder && !visitInfo
        ? chatModelOf(chatModel, loadedOrder)
        : { ...chatModel, payAmount: doctor.price };
    const chat = chatFromNewOrder(chatDetails, consultOrderId, doctor.dUserId);
    enterNewRoom(service, chat, visitInfo ? EnteredFrom.Booking : EnteredFrom.Payment, showVisits);
  };
  const { paymentStatusOf, pay, isOpeningPayment } = usePayment(
    { ...consultationPaymentAdapter, load: loadOrder },
    {
      order,
      onEnd(outcome) {
        if (outcome === 'refused') showVisits();
        else enterConsultationRoom();
      },
    },
  );
  // Until the order has loaded, show the price from the route parameters.
  const bill: Bill = loadedOrder
    ? billOf(loadedOrder)
    : { kind: 'consultation', orderId: consultOrderId, state: 'due', amount: amountOf(doctor.price) };
  const timeToPay = useTimeToPay(loadedOrder ? loadedOrder.payOutTimeInt : secondsUntil(paymentDeadline));
  return {
    order,
    doctor,
    bill,
    paymentStatus: paymentStatusOf(bill),
    timeToPay,
    pay,
    isOpeningPayment,
  };
}
