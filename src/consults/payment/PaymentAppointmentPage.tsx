import Clock from 'lucide-react-native/icons/clock';
import { StyleSheet, View } from 'react-native';
import { PaidNote, PayWays } from '../../trelliskit/form/payWays';
import { useHostEvent } from '../../trelliskit/host/useHostEvent';
import { numberOf, textOf } from '../../trelliskit/rules/json';
import { withCents } from '../../trelliskit/rules/money';
import { useHeader } from '../../trelliskit/screens/header';
import { useLoad } from '../../trelliskit/screens/load';
import type { ScreenProps } from '../../trelliskit/screens/navigation';
import { Button, Card, Foot, ScrollPage } from '../../trelliskit/views';
import { RoundAvatar } from '../../trelliskit/views/avatar';
import { DoctorHead } from '../../trelliskit/views/doctorHead';
import { Fact } from '../../trelliskit/views/facts';
import { Text } from '../../trelliskit/views/text';
import { colors, usePalette } from '../../trelliskit/views/theme';
import { chatOfNewOrder, EnteredFrom } from '../../trelliskit/with-host/chat';
import { usePayment } from '../../trelliskit/with-host/payment';
import { useShowVisits } from '../home/tabs';
import { ConsultOrderStatus, loadConsult, serviceText, stateOf, useAsPaid } from '../rooms/order';
import { enterNewRoom } from './room';

/** Pays for a consultation, by the host, and enters its room. */
export function PaymentAppointmentPage({ route }: ScreenProps<'PaymentAppointmentPage'>) {
  const {
    docDetailInfo: doctor,
    visitInfo,
    chatModel,
    consultOrderId,
    payOutTimeTotal,
    visitTime,
  } = route.params;
  const { tint } = usePalette();
  const showVisits = useShowVisits();
  const secondsLeft = numberOf(chatModel.payOutTimeInt);
  const isOver = secondsLeft !== undefined && secondsLeft <= 0;
  const minutes = Math.floor(payOutTimeTotal / 60);
  const { pay, paying } = usePayment(paid => {
    if (!paid) return showVisits();
    const chat = chatOfNewOrder(chatModel, consultOrderId, doctor.dUserId);
    enterNewRoom(chat, visitInfo ? EnteredFrom.Booking : EnteredFrom.Payment, showVisits);
  });
  useHostEvent('popToChatList', showVisits);
  const order = useLoad(() => loadConsult(consultOrderId), [consultOrderId]);
  const known = order.data ?? {
    furthConsultOrderId: consultOrderId,
    status: ConsultOrderStatus.Unpaid as string,
  };
  const { status } = useAsPaid(order, [known])(known);
  const isUnpaid = status === ConsultOrderStatus.Unpaid;
  /** Nobody has paid yet, or the host is about to ask for it. */
  const isDue = isUnpaid || paying;
  useHeader({
    title: '在线支付',
    back: showVisits,
    loses: isUnpaid && !isOver && `订单需在${minutes}分钟内完成支付，超时自动取消，确定离开`,
  });

  const type = serviceText(visitInfo?.sourceTypeStr || textOf(chatModel.sourceTypeStr));
  return (
    <>
      <ScrollPage>
        <Card style={styles.amount}>
          <Text style={styles.label}>{stateOf(isDue ? ConsultOrderStatus.Unpaid : status)[0]}</Text>
          <Text style={styles.price}>
            <Text style={styles.yuan}>¥</Text>
            {withCents(doctor.price) || '--'}
          </Text>
          {isDue && (
            <View style={[styles.time, { backgroundColor: tint }]}>
              <Clock size={16} color={colors.second} style={styles.clock} />
              <Text style={[styles.label, styles.timeText]}>
                {isOver ? '预约单已超时，请重新下单' : `请于${minutes}分钟内完成支付，超时自动失效`}
              </Text>
            </View>
          )}
          {!isDue && status === ConsultOrderStatus.Confirming && <PaidNote />}
        </Card>
        <Card>
          <DoctorHead
            avatar={<RoundAvatar source={doctor.headIcon} height={60} />}
            name={doctor.realName}
            lines={[[doctor.userTitle, doctor.deptName].filter(Boolean).join(' | '), doctor.hospitalName]}
          />
          <Text style={styles.when}>{visitTime}</Text>
          <Fact label="就诊类型" kind="ends">{`${type}(${withCents(doctor.price) || '--'}元/次)`}</Fact>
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
            disabled={isOver || paying || order.stale}
            press={() => pay('weixinAppointment', consultOrderId)}
          />
        ) : (
          <Button text="查看我的就诊" kind="main" wide press={showVisits} />
        )}
      </Foot>
    </>
  );
}

/** Large enough to be read in this lighter red. */
const PRICE = '#E35454';

const styles = StyleSheet.create({
  amount: { alignItems: 'center', gap: 8 },
  label: { fontSize: 14, lineHeight: 21, color: colors.second },
  price: { fontSize: 40, lineHeight: 50, fontWeight: 'bold', color: PRICE },
  yuan: { fontSize: 24, fontWeight: 'bold', color: PRICE },
  time: {
    alignSelf: 'stretch',
    flexDirection: 'row',
    justifyContent: 'center',
    alignItems: 'center',
    gap: 6,
    paddingVertical: 8,
    paddingHorizontal: 14,
    borderRadius: 8,
  },
  clock: { flexShrink: 0 },
  timeText: { flexShrink: 1 },
  when: {
    marginVertical: 12,
    paddingVertical: 8,
    borderRadius: 18,
    overflow: 'hidden',
    fontSize: 16,
    fontWeight: '600',
    textAlign: 'center',
    backgroundColor: colors.page,
  },
});
