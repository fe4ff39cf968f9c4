import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useHostEvent } from '../../trelliskit/host/useHostEvent';
import type { Bill } from '../../trelliskit/payment/bill';
import type { PaymentMethod } from '../../trelliskit/payment/methods';
import { PaymentFooter } from '../../trelliskit/payment/PaymentFooter';
import { PaymentHeader } from '../../trelliskit/payment/PaymentHeader';
import { PaymentMethodList } from '../../trelliskit/payment/PaymentMethodList';
import { usePayment } from '../../trelliskit/payment/usePayment';
import { useTimeToPay } from '../../trelliskit/payment/useTimeToPay';
import { numberOf, withoutEmpty } from '../../trelliskit/rules/json';
import { amountOf, withCents } from '../../trelliskit/rules/money';
import { personText } from '../../trelliskit/rules/person';
import { useHeader } from '../../trelliskit/screens/header';
import { useLoad } from '../../trelliskit/screens/load';
import { type ScreenProps, useCloseScreen, useNavigate } from '../../trelliskit/screens/navigation';
import { ErrorBanner } from '../../trelliskit/screens/states';
import { useService } from '../../trelliskit/service';
import { Card, ScrollPage } from '../../trelliskit/views';
import { RoundAvatar } from '../../trelliskit/views/avatar';
import { DoctorHeader } from '../../trelliskit/views/doctorHeader';
import { Fact } from '../../trelliskit/views/facts';
import { colors } from '../../trelliskit/views/theme';
import { chatFromNewOrder, chatFromOrder, EnteredFrom } from '../../trelliskit/with-host/chat';
import { useShowVisits } from '../home/tabs';
import {
  billOf,
  consultationPayable,
  deadlineIn,
  isCancelled,
  loadConsult,
  parseConsultOrder,
  secondsUntil,
  serviceText,
  slotText,
  statusTagOf,
} from '../rooms/order';
import { chatRoomOf, doctorFromOrder } from '../rooms/orderData';
import { VisitTime } from '../rooms/VisitTime';
import { useToday } from '../today';
import { enterNewRoom } from './enterNewRoom';

/** Pays for a consultation through the host, then enters the consultation room. */
export function PaymentAppointmentPage({ route }: ScreenProps<'PaymentAppointmentPage'>) {
  const { service } = useService();
  const { docDetailInfo, visitInfo, chatModel, consultOrderId, payOutTimeTotal, visitTime } = route.params;
  const showVisits = useShowVisits();
  const navigate = useNavigate();
  const closeScreen = useCloseScreen();
  const today = useToday();
  const [method, setMethod] = useState<PaymentMethod>('wechat');
  useHostEvent('popToChatList', showVisits);

  const slot = visitInfo && { scheduleStartTime: visitInfo.startTime, scheduleEndTime: visitInfo.endTime };
  // If neither the order nor its copy in `chatModel` has a deadline, allow the full payment period from now on.
  const [payBy] = useState(() => numberOf(chatModel.payBy) ?? deadlineIn(payOutTimeTotal || undefined));
  const load = () => loadConsult(service, consultOrderId, { ...chatModel, ...slot, payBy });
  const order = useLoad(load, [consultOrderId]);
  const loadedOrder = order.data;
  // The doctor's details come from the route parameters. Non-empty values in the loaded order override them.
  const doctor = { ...docDetailInfo, ...withoutEmpty(loadedOrder ? doctorFromOrder(loadedOrder) : {}) };
  const chat =
    loadedOrder && !visitInfo
      ? chatRoomOf(chatModel, loadedOrder)
      : { ...chatModel, payAmount: doctor.price };
  const payable = { ...consultationPayable, load };
  const { paymentStatusOf, pay, isPaying } = usePayment(payable, {
    order,
    onEnd: outcome => {
      if (outcome === 'refused') return showVisits();
      const chatRoom = chatFromNewOrder(chat, consultOrderId, doctor.dUserId);
      enterNewRoom(service, chatRoom, visitInfo ? EnteredFrom.Booking : EnteredFrom.Payment, showVisits);
    },
  });
  const bill: Bill = loadedOrder
    ? billOf(loadedOrder)
    : { kind: 'consultation', orderId: consultOrderId, state: 'due', amount: amountOf(doctor.price) };
  const paymentStatus = paymentStatusOf(bill);
  const isDue = bill.state === 'due' || bill.state === 'over';

  const { isExpired, text, leaveWarning } = useTimeToPay(
    loadedOrder ? loadedOrder.payOutTimeInt : secondsUntil(payBy),
  );
  useHeader({
    title: '在线支付',
    onBack: showVisits,
    leaveWarning: isDue && !paymentStatus && !isPaying && leaveWarning,
  });

  const showOrder = () =>
    loadedOrder &&
    navigate('VisitInfoDetailPage', { infoDetail: chatFromOrder(loadedOrder) }, { replace: true });
  const bookAgain = () => {
    // `visitInfo` is set if the user came from the doctor's schedule, so try to go back there. Open the doctor's screen
    // if there is no schedule to go back to.
    if (!visitInfo || !closeScreen())
      navigate('DoctorDetailPage', { dUserId: doctor.dUserId }, { replace: true });
  };
  const patient = loadedOrder ?? parseConsultOrder(chatModel);
  const serviceType = serviceText(visitInfo?.sourceTypeStr || patient.sourceTypeStr);
  return (
    <>
      {order.failure && (
        <ErrorBanner failure={order.failure} onRetry={order.reload} loading={order.loading} />
      )}
      <ScrollPage load={order}>
        <PaymentHeader
          amount={loadedOrder ? (bill.amount ?? NaN) : bill.amount}
          status={loadedOrder && statusTagOf(loadedOrder.status)[0]}
          paymentStatus={paymentStatus}
          timeLeft={isDue && text}
          facts={[
            ['就诊人', personText(patient.patientName, patient.sex)],
            ['就诊类型', `${serviceType}(${withCents(bill.amount) || '--'}元/次)`],
          ]}
        />
        <Card>
          <DoctorHeader
            avatar={<RoundAvatar source={doctor.headIcon} height={60} />}
            name={doctor.realName}
            lines={[[doctor.userTitle, doctor.deptName], doctor.hospitalName]}
          />
          <View style={styles.appointmentTime}>
            <VisitTime style={styles.time}>
              {(loadedOrder && slotText(loadedOrder, today)) || visitTime}
            </VisitTime>
          </View>
          <Fact label="费别" kind="ends">
            自费
          </Fact>
        </Card>
        {isDue && !paymentStatus && (
          <PaymentMethodList kind="consultation" selected={method} onSelect={setMethod} />
        )}
      </ScrollPage>
      <PaymentFooter
        bill={loadedOrder && bill}
        isConfirming={paymentStatus === 'confirming'}
        isPaying={isPaying}
        isExpired={isExpired}
        payButtonText="确定并支付"
        onPay={() => pay(bill, method)}
        // A cancelled order is not listed among the upcoming visits, so link to its details instead.
        viewOrderButton={
          loadedOrder && isCancelled(loadedOrder) ? ['查看预约', showOrder] : ['查看我的就诊', showVisits]
        }
        onBookAgain={bookAgain}
      />
    </>
  );
}

const styles = StyleSheet.create({
  appointmentTime: {
    alignItems: 'center',
    marginVertical: 12,
    paddingVertical: 8,
    paddingHorizontal: 16,
    borderRadius: 18,
    backgroundColor: colors.page,
  },
  time: { fontSize: 16, fontWeight: '600' },
});
