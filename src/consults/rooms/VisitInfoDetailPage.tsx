import { useNavigation } from '@react-navigation/native';
import ChevronRight from 'lucide-react-native/icons/chevron-right';
import { StyleSheet, View } from 'react-native';
import { host } from '../../trelliskit/host';
import { chatOfOrder, enterRoom, openEvaluation } from '../../trelliskit/host/chat';
import { ask, busy, toast } from '../../trelliskit/overlay';
import { call, reasonOf } from '../../trelliskit/request';
import { numberOf, recordOf, textOf } from '../../trelliskit/rules/json';
import { closeService } from '../../trelliskit/screens/closeService';
import { useHeader } from '../../trelliskit/screens/header';
import { useHostEvent, useSubmit } from '../../trelliskit/screens/hooks';
import { useLoad } from '../../trelliskit/screens/load';
import { type ScreenProps, useLeave, useOpen } from '../../trelliskit/screens/navigation';
import { launchText, variables } from '../../trelliskit/session';
import { Button, ButtonRow, Card, ScrollPage, Tag } from '../../trelliskit/views';
import { RoundAvatar } from '../../trelliskit/views/avatar';
import { CountdownText } from '../../trelliskit/views/countdown';
import { DoctorHead } from '../../trelliskit/views/doctorHead';
import { Fact, Facts } from '../../trelliskit/views/facts';
import { Loaded } from '../../trelliskit/views/states';
import { Text } from '../../trelliskit/views/text';
import { colors, usePalette } from '../../trelliskit/views/theme';
import { consults } from '../operations';
import { useCheckIn } from './checkIn';
import { ConsultOrderStatus, consultOrderFields, slotText, stateOf } from './order';
import { paymentOf } from './pay';

const readDetail = recordOf({
  ...consultOrderFields,
  payOutTimeInt: numberOf,
  payOutTimeTotal: numberOf,
  payAmount: textOf,
  paidAmount: textOf,
  consultOrderTime: textOf,
  requestTime: textOf,
  payOrderId: textOf,
  cancelTime: textOf,
  diagnosis: textOf,
  dUserId: textOf,
  consultType: textOf,
});
type VisitDetail = ReturnType<typeof readDetail>;

/** One consultation: where it stands, and what the patient can do. */
export function VisitInfoDetailPage({ route }: ScreenProps<'VisitInfoDetailPage'>) {
  const { infoDetail: listed } = route.params;
  const { furthConsultOrderId } = listed;
  const open = useOpen();
  const leave = useLeave();
  const navigation = useNavigation();
  // The host names only the order that it launches the service for.
  const fromPush = !!launchText('targetPageParams') && !listed.status;
  useHeader({ title: '预约详情', back: fromPush ? () => closeService('popView') : undefined });
  const { userId, hospitalNo, app } = variables;
  const detail = useLoad(
    () => call(consults.Geteasyvisitdetail, { furthConsultOrderId, hospitalNo }, { read: readDetail }),
    [furthConsultOrderId],
  );
  useHostEvent('nativeRefreshConsultList', detail.reload);
  useHostEvent('refreshConsultList', detail.reload);

  const gone = () => {
    host.emit('refreshConsultList');
    // A payment that is under way above this screen stays.
    if (navigation.isFocused()) leave();
  };
  const cancel = useSubmit(async () => {
    if ((await ask({ title: '确定取消该预约', buttons: ['取消', '确定'] })) !== 1) return;
    const reason = '用户自主取消:我选择的科室/医生有误';
    const answer = await busy(call(consults.Cancelconsultatpayment, { furthConsultOrderId, userId, reason }));
    if (!answer.ok || !answer.data)
      return ask({
        title: answer.ok ? '取消失败，请稍候重试' : reasonOf(answer),
        buttons: ['我知道了'],
      });
    toast('取消成功！');
    gone();
  });
  const checkIn = useCheckIn();

  return (
    <Loaded load={detail}>
      {visit => {
        const { status, statusOther } = visit;
        const chat = { ...chatOfOrder(visit), ...listed, status, statusOther };
        const time = textOf(listed.scheduleStr) || slotText(visit);
        const isUnpaid = status === ConsultOrderStatus.Unpaid;
        return (
          <ScrollPage load={detail}>
            <StateCard
              visit={visit}
              over={gone}
              waiting={{ furthConsultOrderId, pUserId: userId, hospitalNo, app }}
            />
            <Card press={() => open('DoctorIntroducePage', { dUserId: visit.dUserId })}>
              <View style={styles.doctor}>
                <View style={styles.wide}>
                  <DoctorHead
                    avatar={<RoundAvatar source={visit.headIcon} />}
                    name={visit.doctorUserName}
                    lines={[
                      [visit.profession, visit.deptName].filter(Boolean).join('  '),
                      visit.hospitalNameCn,
                    ]}
                  />
                </View>
                <ChevronRight size={18} color={colors.arrow} />
              </View>
            </Card>
            <Card press={() => open('RevisitInfoDetailPage', { infoDetail: visit })}>
              <Fact label="就诊人" kind="ruled">
                {visit.patientName}
              </Fact>
              <Fact label="病情描述" kind="ruled">
                {visit.illnessDesc}
              </Fact>
            </Card>
            <Card>
              {!!time && (
                <Fact label="就诊时间" kind="ruled">
                  {time}
                </Fact>
              )}
              <Fact label="诊断结果" kind="ruled">
                {visit.diagnosis || '暂无诊断结果'}
              </Fact>
              <Fact label="服务类型" kind="ruled">
                {visit.sourceTypeStr || '专科复诊'}
              </Fact>
              <Fact label="费用类型" kind="ruled">
                自付
              </Fact>
              <Fact label="就诊费用" kind="ruled">{`${visit.paidAmount || '--'}元`}</Fact>
            </Card>
            {!isUnpaid && <OrderCard visit={visit} />}
            {(isUnpaid || status === ConsultOrderStatus.Booked) && (
              <ButtonRow>
                <Button text="取消预约" wide press={cancel} />
                {isUnpaid ? (
                  <Button
                    text="立即支付"
                    kind="main"
                    wide
                    press={() => open('PaymentAppointmentPage', paymentOf(visit, time, chat))}
                  />
                ) : (
                  <Button text="报到" kind="main" wide press={() => checkIn(furthConsultOrderId)} />
                )}
              </ButtonRow>
            )}
            {(status === ConsultOrderStatus.CheckedIn || status === ConsultOrderStatus.Running) && (
              <Button text="进入诊室" kind="main" wide press={() => enterRoom(chat)} />
            )}
            {status === ConsultOrderStatus.Done && (
              <Button
                text="再次咨询"
                kind="main"
                wide
                press={() => open('DoctorListPage', {}, { instead: true })}
              />
            )}
          </ScrollPage>
        );
      }}
    </Loaded>
  );
}

const reasons: Record<string, string> = {
  '-540': '医生取消',
  '-500': '用户取消预约',
  '-520': '取消预约单',
  '-530': '未在规定时间内就诊',
  '-550': '未在规定时间内就诊',
};
/** Of a cancelled order: the time to pay ran out. */
const RAN_OUT = '2';

interface StateCardProps {
  visit: VisitDetail;
  over(): void;
  /** What the queue is asked by. */
  waiting: object;
}

function StateCard({ visit, over, waiting }: StateCardProps) {
  const { ink } = usePalette();
  const { status, statusOther, payOutTimeInt, furthConsultOrderId } = visit;
  const [state, color] = stateOf(status);
  const reason =
    status === ConsultOrderStatus.Cancelled && statusOther === RAN_OUT
      ? '未在规定时间内完成支付'
      : reasons[status];
  return (
    <Card style={styles.state}>
      <Tag text={state} color={color} />
      {status === ConsultOrderStatus.Unpaid && payOutTimeInt !== undefined && (
        <CountdownText
          key={furthConsultOrderId}
          seconds={payOutTimeInt}
          before="请在 "
          after=" 内完成支付，超时系统将自动取消"
          over={over}
        />
      )}
      {status === ConsultOrderStatus.Booked && (
        <Text style={{ color: ink }}>为避免过号，请及时报到排队候诊</Text>
      )}
      {status === ConsultOrderStatus.CheckedIn && <Queue waiting={waiting} />}
      {status === ConsultOrderStatus.Running && (
        <Text>{`视频问诊开始时间 ${visit.scheduleStartTime.slice(11, 16)}`}</Text>
      )}
      {status === ConsultOrderStatus.Done && (
        <Button
          text="去评价"
          kind="chosen"
          press={() => openEvaluation({ ...visit, consultBillId: furthConsultOrderId })}
        />
      )}
      {!!reason && <Text style={styles.text}>{reason}</Text>}
    </Card>
  );
}

/** How many patients are before this one. */
function Queue({ waiting }: { waiting: object }) {
  const { ink } = usePalette();
  const count = useLoad(
    () => call(consults.Getsurplusnoticescount, { ...waiting }, { read: recordOf({ waitCount: numberOf }) }),
    [],
  );
  const { reload } = count;
  useHostEvent('nativeRefreshConsultList', reload);
  const before = count.data?.waitCount ?? 0;
  if (!count.data) return <Text style={styles.text}>候诊中</Text>;
  return (
    <Text>
      {before > 0 ? '候诊中  前面还有 ' : '候诊中  医生即将发起视频'}
      {before > 0 && <Text style={[styles.count, { color: ink }]}>{before}</Text>}
      {before > 0 && ' 人等候'}
    </Text>
  );
}

function OrderCard({ visit }: { visit: VisitDetail }) {
  const isCancelled = ['-500', '-520', '-540'].includes(visit.status);
  const facts = [
    ['预约时间', visit.consultOrderTime],
    ['支付时间', visit.requestTime],
    ['交易流水号', visit.payOrderId],
    ['取消时间', isCancelled ? visit.cancelTime : ''],
  ] as const;
  return (
    <Card>
      <Facts facts={facts} />
    </Card>
  );
}

const styles = StyleSheet.create({
  state: { alignItems: 'flex-start', gap: 10 },
  doctor: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  wide: { flex: 1 },
  text: { fontSize: 14, lineHeight: 20, color: colors.second },
  count: { fontSize: 22, fontWeight: 'bold' },
});
