import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { PaymentHead, useTimeToPay } from '../../trelliskit/form/paymentHead';
import { PayWays } from '../../trelliskit/form/payWays';
import { useHostEvent } from '../../trelliskit/host/useHostEvent';
import { numberOf, textOf } from '../../trelliskit/rules/json';
import { amountOf, withCents } from '../../trelliskit/rules/money';
import { personText } from '../../trelliskit/rules/person';
import { useHeader } from '../../trelliskit/screens/header';
import { useLoad } from '../../trelliskit/screens/load';
import type { ScreenProps } from '../../trelliskit/screens/navigation';
import { useService } from '../../trelliskit/service';
import { useSubmit } from '../../trelliskit/service/hooks';
import { Button, Card, Foot, ScrollPage } from '../../trelliskit/views';
import { RoundAvatar } from '../../trelliskit/views/avatar';
import { DoctorHead } from '../../trelliskit/views/doctorHead';
import { Fact } from '../../trelliskit/views/facts';
import { colors } from '../../trelliskit/views/theme';
import { chatOfNewOrder, EnteredFrom } from '../../trelliskit/with-host/chat';
import { usePayment } from '../../trelliskit/with-host/payment';
import { drafts } from '../application/drafts';
import { useShowVisits } from '../home/tabs';
import {
  ConsultOrderStatus,
  loadConsult,
  readConsultOrder,
  serviceText,
  stateOf,
  useAsPaid,
} from '../rooms/order';
import { VisitTime } from '../rooms/VisitTime';
import { enterNewRoom } from './room';

/** Pays for a consultation, by the host, and enters its room. */
export function PaymentAppointmentPage({ route }: ScreenProps<'PaymentAppointmentPage'>) {
  const { service, tell, busy } = useService();
  const {
    docDetailInfo: doctor,
    visitInfo,
    chatModel,
    consultOrderId,
    payOutTimeTotal,
    visitTime,
  } = route.params;
  const showVisits = useShowVisits();
  const { pay, paying } = usePayment(paid => {
    if (!paid) return showVisits();
    const chat = chatOfNewOrder(chatModel, consultOrderId, doctor.dUserId);
    enterNewRoom(service, chat, visitInfo ? EnteredFrom.Booking : EnteredFrom.Payment, showVisits);
  });
  const submit = useSubmit(async () => {
    // It may have been cancelled or paid elsewhere since.
    const now = await busy(loadConsult(service, consultOrderId));
    if (!now.ok) return tell(now);
    if (now.data?.status === ConsultOrderStatus.Unpaid) pay('weixinAppointment', consultOrderId);
    else await order.reload();
  });
  useHostEvent('popToChatList', showVisits);
  const order = useLoad(() => loadConsult(service, consultOrderId), [consultOrderId]);
  const known = order.data ?? {
    furthConsultOrderId: consultOrderId,
    status: ConsultOrderStatus.Unpaid as string,
  };
  const { status } = useAsPaid(order, [known])(known);
  const isUnpaid = status === ConsultOrderStatus.Unpaid;
  /** Nobody has paid yet, or the host is about to ask for it. */
  const isDue = isUnpaid || paying;
  // A new order has all of its time; one from a list comes with what is left.
  const left =
    order.data?.payOutTimeInt ?? numberOf(chatModel.payOutTimeInt) ?? (payOutTimeTotal || undefined);
  const { isOver, words, leaving } = useTimeToPay(left);
  const ranOut = isOver && isUnpaid;
  useEffect(() => {
    if (ranOut) drafts.of(service).ranOut(consultOrderId);
  }, [ranOut, service, consultOrderId]);
  useHeader({ title: '在线支付', back: showVisits, loses: isUnpaid && leaving });

  const price = amountOf(order.data?.payAmount) ?? amountOf(doctor.price) ?? NaN;
  const type = serviceText(visitInfo?.sourceTypeStr || textOf(chatModel.sourceTypeStr));
  const patient = order.data ?? readConsultOrder(chatModel);
  return (
    <>
      <ScrollPage>
        <PaymentHead
          amount={price}
          state={isDue ? undefined : stateOf(status)[0]}
          confirming={!isDue && status === ConsultOrderStatus.Confirming}
          time={isDue && words}
          facts={[
            ['就诊人', personText(patient.patientName, patient.sex)],
            ['就诊类型', `${type}(${withCents(price) || '--'}元/次)`],
          ]}
        />
        <Card>
          <DoctorHead
            avatar={<RoundAvatar source={doctor.headIcon} height={60} />}
            name={doctor.realName}
            lines={[[doctor.userTitle, doctor.deptName], doctor.hospitalName]}
          />
          <View style={styles.when}>
            <VisitTime style={styles.time}>{visitTime}</VisitTime>
          </View>
          <Fact label="费别" kind="ends">
            自费
          </Fact>
        </Card>
        {isDue && <PayWays ways={{ weixinAppointment: '微信支付' }} chosen="weixinAppointment" />}
      </ScrollPage>
      <Foot>
        {isDue ? (
          <Button
            text={isOver ? '预约单超时' : paying ? '支付中...' : '确定并支付'}
            kind="main"
            wide
            disabled={isOver || paying || order.stale || Number.isNaN(price)}
            press={submit}
          />
        ) : (
          <Button text="查看我的就诊" kind="main" wide press={showVisits} />
        )}
      </Foot>
    </>
  );
}

const styles = StyleSheet.create({
  when: {
    alignItems: 'center',
    marginVertical: 12,
    paddingVertical: 8,
    paddingHorizontal: 16,
    borderRadius: 18,
    backgroundColor: colors.page,
  },
  time: { fontSize: 16, fontWeight: '600' },
});
