import Video from 'lucide-react-native/icons/video';
import { StyleSheet, View } from 'react-native';
import { chatOfOrder, enterRoom } from '../../trelliskit/host/chat';
import { call } from '../../trelliskit/request';
import { personText } from '../../trelliskit/rules/text';
import { useHostEvent } from '../../trelliskit/screens/hooks';
import { pageOf, usePages } from '../../trelliskit/screens/load';
import { useOpen } from '../../trelliskit/screens/navigation';
import { variables } from '../../trelliskit/session';
import { Button, ButtonRow, Card, Tag } from '../../trelliskit/views';
import { RoundAvatar } from '../../trelliskit/views/avatar';
import { DoctorHead } from '../../trelliskit/views/doctorHead';
import { Fact } from '../../trelliskit/views/facts';
import { PageList } from '../../trelliskit/views/pageList';
import { EmptyView } from '../../trelliskit/views/states';
import { Text } from '../../trelliskit/views/text';
import { colors, usePalette } from '../../trelliskit/views/theme';
import { consults } from '../operations';
import { useCheckIn } from './checkIn';
import { type ConsultOrderItem, ConsultOrderStatus, readConsultOrder, slotText, stateOf } from './order';

/** The consultations that are about to be: here the patient checks in and enters. */
export function NetworkConsultRoomPage() {
  const open = useOpen();
  const orders = usePages(
    pageNum => {
      const { app, hospitalNo, userId } = variables;
      const fields = { app, hospitalNo, pageNum, pageSize: '20', pUserId: userId };
      return call(consults.Getfurthorderpatientlist, fields, { read: pageOf(readConsultOrder) });
    },
    [],
    { least: 19 },
  );
  useHostEvent('refreshConsultList', orders.reload);
  useHostEvent('nativeRefreshConsultList', orders.reload);
  return (
    <PageList
      pages={orders}
      row={order => <ConsultCard order={order} />}
      empty={
        <EmptyView
          icon={Video}
          title="您还没有等候的就诊，赶快去预约吧"
          action={<Button text="立即预约" kind="chosen" press={() => open('DoctorListPage')} />}
        />
      }
    />
  );
}

function ConsultCard({ order }: { order: ConsultOrderItem }) {
  const [state, color] = stateOf(order.status);
  const { doctorUserName, profession, deptName, hospitalNameCn, headIcon } = order;
  return (
    <Card style={styles.card}>
      <DoctorHead
        avatar={<RoundAvatar source={headIcon} />}
        name={doctorUserName}
        lines={[[profession, deptName].filter(Boolean).join('  '), hospitalNameCn]}
      >
        <Tag text={state} color={color} />
      </DoctorHead>
      <View>
        <Fact label="服务类型" kind="ruled">
          {order.sourceTypeStr || '专科复诊'}
        </Fact>
        <Fact label="就诊人" kind="ruled">
          {personText(order.patientName, order.sex, 0)}
        </Fact>
        <Fact label="病情描述" kind="ruled">
          <Text style={styles.illness} numberOfLines={2}>
            {order.illnessDesc}
          </Text>
        </Fact>
        {order.status === ConsultOrderStatus.Running && (
          <Fact label="就诊时间" kind="ruled">
            {slotText(order)}
          </Fact>
        )}
      </View>
      <NextStep order={order} />
    </Card>
  );
}

/** What the patient has to do now. */
function NextStep({ order }: { order: ConsultOrderItem }) {
  const { ink } = usePalette();
  const checkIn = useCheckIn();
  const { status, waitCount = 0, furthConsultOrderId } = order;
  const enter = (main: boolean) => (
    <Button
      text="进入诊室"
      kind={main ? 'main' : 'chosen'}
      wide
      press={() => enterRoom(chatOfOrder(order))}
    />
  );
  const hint = (text: string) => <Text style={[styles.hint, { color: ink }]}>{text}</Text>;
  const time = <Text style={styles.time}>{slotText(order)}</Text>;
  if (status === ConsultOrderStatus.Booked)
    return (
      <View style={styles.step}>
        {time}
        {hint('为避免过号，请及时报到排队候诊')}
        <ButtonRow>
          <Button text="报到" kind="main" wide press={() => checkIn(furthConsultOrderId)} />
          {enter(false)}
        </ButtonRow>
      </View>
    );
  if (status === ConsultOrderStatus.CheckedIn)
    return (
      <View style={styles.step}>
        {time}
        {waitCount > 0 ? (
          <Text style={styles.queue}>
            前面还有 <Text style={[styles.count, { color: ink }]}>{waitCount}</Text> 人等候
          </Text>
        ) : (
          <Text style={styles.queue}>医生即将发起视频</Text>
        )}
        {hint('请耐心等候，医生会主动发起视频')}
        {enter(true)}
      </View>
    );
  if (status === ConsultOrderStatus.Running)
    return (
      <View style={styles.step}>
        <Text style={styles.time}>{`开始时间 ${order.scheduleStartTime.slice(11, 16)}`}</Text>
        {enter(true)}
      </View>
    );
  if (status === ConsultOrderStatus.Missed)
    return (
      <View style={styles.step}>
        {time}
        {hint('当前就诊已过号，\n如医生其他就诊完成会重新叫号，请耐心等待')}
        {enter(true)}
      </View>
    );
  return null;
}

const styles = StyleSheet.create({
  card: { gap: 12 },
  illness: { fontSize: 15, lineHeight: 22 },
  step: { gap: 10, paddingTop: 12, borderTopWidth: 1, borderColor: colors.line },
  time: {
    paddingVertical: 7,
    borderRadius: 17,
    overflow: 'hidden',
    fontSize: 15,
    lineHeight: 20,
    textAlign: 'center',
    backgroundColor: colors.page,
  },
  hint: { fontSize: 14, lineHeight: 21, textAlign: 'center' },
  queue: { fontSize: 16, lineHeight: 28, textAlign: 'center' },
  count: { fontSize: 24, fontWeight: 'bold' },
});
