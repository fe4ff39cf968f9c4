import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useHostEvent } from '../../trelliskit/host/useHostEvent';
import type { PaymentMethod } from '../../trelliskit/payment/methods';
import { PaymentFooter } from '../../trelliskit/payment/PaymentFooter';
import { PaymentHeader } from '../../trelliskit/payment/PaymentHeader';
import { PaymentMethodList } from '../../trelliskit/payment/PaymentMethodList';
import { withCents } from '../../trelliskit/rules/money';
import { personText } from '../../trelliskit/rules/person';
import { useHeader } from '../../trelliskit/screens/header';
import type { ScreenProps } from '../../trelliskit/screens/navigation';
import { ErrorBanner } from '../../trelliskit/screens/states';
import { Card, ScrollPage } from '../../trelliskit/views';
import { RoundAvatar } from '../../trelliskit/views/avatar';
import { DoctorHeader } from '../../trelliskit/views/doctorHeader';
import { Fact } from '../../trelliskit/views/facts';
import { colors } from '../../trelliskit/views/theme';
import { useShowVisits } from '../home/tabs';
import {
  consultationTypeText,
  isRescheduled,
  parseConsultOrder,
  slotText,
  statusTagOf,
} from '../rooms/order';
import { VisitTime } from '../rooms/VisitTime';
import { useConsultPayment } from './useConsultPayment';

/** Shows the order, and lets the user pay for the consultation through the host. */
export function PaymentAppointmentPage({ route }: ScreenProps<'PaymentAppointmentPage'>) {
  const { visitInfo, chatModel, visitTime } = route.params;
  const showVisits = useShowVisits();
  const [method, setMethod] = useState<PaymentMethod>('wechat');
  useHostEvent('popToChatList', showVisits);
  const payment = useConsultPayment(route.params, showVisits);
  const { order, doctor, bill, paymentStatus, timeToPay, isOpeningPayment } = payment;
  const loadedOrder = order.data;
  const isUnpaid = bill.state === 'due' || bill.state === 'overdue';
  useHeader({
    title: '在线支付',
    onBack: showVisits,
    leaveWarning: isUnpaid && !paymentStatus && !isOpeningPayment && timeToPay.leaveWarning,
  });

  const shownOrder = loadedOrder ?? parseConsultOrder(chatModel);
  const consultationType = consultationTypeText(visitInfo?.sourceTypeStr || shownOrder.sourceTypeStr);
  // The hospital may have rescheduled the consultation since it was booked or listed.
  const bookedSlot = visitInfo ? { scheduleStartTime: visitInfo.startTime } : chatModel;
  return (
    <>
      {order.failure && (
        <ErrorBanner failure={order.failure} onRetry={order.reload} loading={order.loading} />
      )}
      <ScrollPage load={order}>
        <PaymentHeader
          amount={loadedOrder ? (bill.amount ?? NaN) : bill.amount}
          statusText={loadedOrder && statusTagOf(loadedOrder.status)[0]}
          paymentStatus={paymentStatus}
          timeLeftMessage={isUnpaid && timeToPay.text}
          facts={[
            ['就诊人', personText(shownOrder.patientName, shownOrder.sex)],
            ['就诊类型', `${consultationType}(${withCents(bill.amount) || '--'}元/次)`],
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
              {loadedOrder && isRescheduled(bookedSlot, loadedOrder) ? slotText(loadedOrder, '') : visitTime}
            </VisitTime>
          </View>
          <Fact label="费别" kind="rightAligned">
            自费
          </Fact>
        </Card>
        {isUnpaid && !paymentStatus && (
          <PaymentMethodList kind="consultation" selected={method} onSelect={setMethod} />
        )}
      </ScrollPage>
      <PaymentFooter
        bill={loadedOrder && bill}
        isConfirming={paymentStatus === 'confirming'}
        isOpeningPayment={isOpeningPayment}
        isCountdownOver={timeToPay.isExpired}
        payButtonText="确定并支付"
        onPay={() => payment.pay(bill, method)}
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
