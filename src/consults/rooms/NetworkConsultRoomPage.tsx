import Clock from 'lucide-react-native/icons/clock';
import Video from 'lucide-react-native/icons/video';
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { ConfirmingNotice } from '../../trelliskit/payment/notices';
import { personText } from '../../trelliskit/rules/person';
import { pageParser, usePages } from '../../trelliskit/screens/load';
import { useNavigate } from '../../trelliskit/screens/navigation';
import { PageList } from '../../trelliskit/screens/pageList';
import { EmptyView } from '../../trelliskit/screens/states';
import { useService } from '../../trelliskit/service';
import { Button, Card, Tag } from '../../trelliskit/views';
import { RoundAvatar } from '../../trelliskit/views/avatar';
import { DoctorHeader } from '../../trelliskit/views/doctorHeader';
import { Fact } from '../../trelliskit/views/facts';
import { Text } from '../../trelliskit/views/text';
import { colors, usePalette } from '../../trelliskit/views/theme';
import { chatFromOrder, enterRoom } from '../../trelliskit/with-host/chat';
import { useTabPress } from '../home/homeTabStore';
import { consultOperations } from '../operations';
import { useToday } from '../today';
import { useCheckIn } from './checkIn';
import {
  type ConsultOrderItem,
  ConsultOrderStatus,
  consultationTypeText,
  parseConsultOrder,
  slotText,
  startTimeOf,
  statusTagOf,
  useWithPaymentStatus,
} from './order';
import { VisitTime } from './VisitTime';

/** Lists upcoming consultations, and lets the patient check in and enter the consultation room. */
export function NetworkConsultRoomPage() {
  const { launch, call } = useService();
  const navigate = useNavigate();
  const orders = usePages(
    pageNum => {
      const { app, hospitalNo, userId } = launch;
      const fields = { app, hospitalNo, pageNum, pageSize: '20', pUserId: userId };
      return call(consultOperations.Getfurthorderpatientlist, fields, {
        parse: pageParser(parseConsultOrder),
      });
    },
    [],
    { minRowsForNextPage: 19 },
  );
  useTabPress(orders.reload);
  const withPaymentStatus = useWithPaymentStatus(orders);
  return (
    <PageList
      pages={orders}
      renderRow={order => <ConsultCard order={withPaymentStatus(order)} stale={orders.stale} />}
      emptyView={
        <EmptyView
          icon={Video}
          title="您还没有等候的就诊，赶快去预约吧"
          action={<Button text="立即预约" kind="outlined" onPress={() => navigate('DoctorListPage')} />}
        />
      }
    />
  );
}

interface ConsultCardProps {
  order: ConsultOrderItem;
  /** True while the order may be out of date. Disables the check-in button. */
  stale?: boolean;
}

function ConsultCard({ order, stale }: ConsultCardProps) {
  const time = slotText(order, useToday());
  const [statusText, color] = statusTagOf(order.status);
  const { doctorUserName, profession, deptName, hospitalNameCn, headIcon } = order;
  return (
    <Card style={styles.card}>
      <DoctorHeader
        avatar={<RoundAvatar source={headIcon} />}
        name={doctorUserName}
        lines={[[profession, deptName, hospitalNameCn]]}
      >
        <Tag text={statusText} color={color} />
      </DoctorHeader>
      <View>
        <View style={styles.facts}>
          <Fact label="就诊人" kind="compact">
            {personText(order.patientName, order.sex)}
          </Fact>
          <Fact label="服务类型" kind="compact">
            {consultationTypeText(order.sourceTypeStr)}
          </Fact>
        </View>
        <Fact label="病情描述" kind="compact">
          {order.illnessDesc}
        </Fact>
        {order.status === ConsultOrderStatus.InProgress && !!time && (
          <Fact label="就诊时间" kind="compact">
            <VisitTime style={styles.timeText}>{time}</VisitTime>
          </Fact>
        )}
      </View>
      <NextStep order={order} time={time} stale={stale} />
    </Card>
  );
}

function NextStep({ order, time, stale }: ConsultCardProps & { time: string }) {
  const service = useService();
  const { primary } = usePalette();
  const checkIn = useCheckIn();
  const enterConsultRoom = () => enterRoom(service, chatFromOrder(order.received));
  const { status, waitCount, furthConsultOrderId } = order;
  const startTime = startTimeOf(order);
  switch (status) {
    case ConsultOrderStatus.Confirming:
      return <ConfirmingNotice />;
    case ConsultOrderStatus.Booked:
      return (
        <>
          <AppointmentTime text={time} />
          <Hint>为避免过号，请及时报到排队候诊</Hint>
          <View style={styles.buttons}>
            <View style={styles.button}>
              <Button text="进入诊室" onPress={enterConsultRoom} />
            </View>
            <View style={styles.button}>
              <Button text="报到" kind="main" disabled={stale} onPress={() => checkIn(furthConsultOrderId)} />
            </View>
          </View>
        </>
      );
    case ConsultOrderStatus.CheckedIn:
      return (
        <>
          <QueueStatus hint="请耐心等候，医生会主动发起视频">
            {!!waitCount && (
              <Text style={styles.queueText}>
                前面还有 <Text style={[styles.queueCount, { color: primary }]}>{waitCount}</Text> 人等候
              </Text>
            )}
            {waitCount === 0 && <Text style={styles.queueText}>医生即将发起视频</Text>}
          </QueueStatus>
          <AppointmentTime text={time} />
          <Button text="进入诊室" onPress={enterConsultRoom} />
        </>
      );
    case ConsultOrderStatus.InProgress:
      return (
        <View style={styles.runningVisit}>
          {!!startTime && (
            <Text style={styles.startTimeLabel}>
              开始时间 <Text style={styles.startTime}>{startTime}</Text>
            </Text>
          )}
          <Button text="进入诊室" kind="main" onPress={enterConsultRoom} />
        </View>
      );
    case ConsultOrderStatus.MissedTurn:
      return (
        <>
          <QueueStatus hint="如医生其他就诊完成会重新叫号，请耐心等待">
            <Text style={[styles.missedText, { color: primary }]}>当前就诊已过号，</Text>
          </QueueStatus>
          <AppointmentTime text={time} />
          <Button text="进入诊室" onPress={enterConsultRoom} />
        </>
      );
    default:
      return null;
  }
}

const AppointmentTime = ({ text }: { text: string }) =>
  !!text && (
    <View style={styles.time}>
      <Clock size={16} color={colors.tertiaryText} />
      <VisitTime style={styles.timeText}>{text}</VisitTime>
    </View>
  );

function Hint({ children }: { children: string }) {
  const { primary } = usePalette();
  return <Text style={[styles.hint, { color: primary }]}>{children}</Text>;
}

function QueueStatus({ hint, children }: { hint: string; children: ReactNode }) {
  const { tint } = usePalette();
  return (
    <View style={[styles.queueStatus, { backgroundColor: tint }]}>
      {children}
      <Hint>{hint}</Hint>
    </View>
  );
}

const styles = StyleSheet.create({
  card: { gap: 12 },
  facts: { flexDirection: 'row', flexWrap: 'wrap', columnGap: 20 },
  queueStatus: { alignItems: 'center', gap: 4, paddingVertical: 10, paddingHorizontal: 8, borderRadius: 8 },
  time: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 6,
    paddingVertical: 6,
    paddingHorizontal: 12,
    borderRadius: 17,
    backgroundColor: colors.page,
  },
  timeText: { lineHeight: 22 },
  hint: { fontSize: 14, lineHeight: 21, textAlign: 'center' },
  queueText: { fontSize: 16, lineHeight: 36, textAlign: 'center' },
  queueCount: { fontSize: 30, fontWeight: 'bold' },
  missedText: { lineHeight: 22, fontWeight: '600' },
  buttons: { flexDirection: 'row', gap: 12 },
  button: { flex: 1 },
  runningVisit: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: 8,
    paddingVertical: 8,
    paddingHorizontal: 12,
    borderRadius: 8,
    backgroundColor: colors.text,
  },
  startTimeLabel: { fontSize: 14, color: '#FFFFFF' },
  startTime: { fontSize: 20, fontWeight: '600', color: '#FFFFFF' },
});
