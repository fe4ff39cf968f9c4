import ChevronRight from 'lucide-react-native/icons/chevron-right';
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { usePayment } from '../../trelliskit/payment/usePayment';
import { errorMessageOf } from '../../trelliskit/request';
import { changes } from '../../trelliskit/request/changes';
import { withoutSeconds } from '../../trelliskit/rules/dates';
import { textOf } from '../../trelliskit/rules/json';
import { closeService } from '../../trelliskit/screens/closeService';
import { useHeader } from '../../trelliskit/screens/header';
import { useLoad } from '../../trelliskit/screens/load';
import {
  type ScreenProps,
  useCloseScreen,
  useNavigate,
  usePopToTop,
} from '../../trelliskit/screens/navigation';
import { Loaded } from '../../trelliskit/screens/states';
import { useService } from '../../trelliskit/service';
import { useSubmit } from '../../trelliskit/service/hooks';
import { Button, ButtonRow, Card, ScrollPage } from '../../trelliskit/views';
import { RoundAvatar } from '../../trelliskit/views/avatar';
import { DoctorHeader } from '../../trelliskit/views/doctorHeader';
import { Fact, Facts } from '../../trelliskit/views/facts';
import { colors } from '../../trelliskit/views/theme';
import { type ConsultRoom, enterRoom } from '../../trelliskit/with-host/chat';
import { BOOKING_TAB_INDEX, homeTabStore } from '../home/homeTabStore';
import { consultOperations } from '../operations';
import { useCheckIn } from './checkIn';
import {
  billOf,
  type ConsultDetail,
  ConsultOrderStatus,
  consultationPaymentAdapter,
  consultationTypeText,
  isCancelled,
  isKnownStatus,
  loadConsult,
  withPaymentStatus,
} from './order';
import { chatModelOf, paymentParamsOf } from './orderData';
import { StatusCard } from './StatusCard';
import { VisitTime } from './VisitTime';

/**
 * Shows a consultation's status, order and available actions. The patient's answers from the application are on the next
 * screen, `RevisitInfoDetailPage`, which has the same title.
 */
export function VisitInfoDetailPage({ route }: ScreenProps<'VisitInfoDetailPage'>) {
  const { service, launchText } = useService();
  const { infoDetail: initialOrder, paymentDeadline } = route.params;
  const furthConsultOrderId = textOf(initialOrder.furthConsultOrderId);
  const navigate = useNavigate();
  const closeScreen = useCloseScreen();
  const popToTop = usePopToTop();
  // True if the host opened this screen directly, through the launch parameter `targetPageParams`. An order passed in
  // this way (`initialOrder`) has no status.
  const isFromPush = !!launchText('targetPageParams') && !initialOrder.status;
  useHeader({ title: '预约详情', onBack: isFromPush ? () => closeService(service, 'popView') : undefined });
  const detail = useLoad(
    () => loadConsult(service, furthConsultOrderId, { ...initialOrder, paymentDeadline }),
    [furthConsultOrderId],
  );
  const { paymentStatusOf, confirmCancellation } = usePayment(consultationPaymentAdapter, { order: detail });
  const cancelOrder = useCancelOrder(confirmCancellation);

  const bookAgain = () => {
    if (isFromPush) return navigate('DoctorListPage', {}, { replace: true });
    // Show the booking tab before opening the doctor list. Going back from the list then leads to that tab, not to the
    // finished consultation.
    homeTabStore.actionsFor(service).select(BOOKING_TAB_INDEX);
    popToTop();
    navigate('DoctorListPage');
  };

  const closeAfterTimeout = () => {
    changes.notify(); // reloads the order lists
    closeScreen();
  };
  const refresh = () => {
    changes.notify(); // reloads the patient's place in the queue
    return detail.reload();
  };

  return (
    <Loaded load={detail}>
      {order => {
        const paymentStatus = paymentStatusOf(billOf(order));
        const visit = withPaymentStatus(order, paymentStatus);
        const isUnpaid = order.status === ConsultOrderStatus.Unpaid;
        const price = isUnpaid || !isKnownStatus(order.status) ? visit.payAmount : visit.paidAmount;
        const consultRoom = chatModelOf(initialOrder, visit);
        const time = textOf(consultRoom.scheduleStr);
        return (
          <ScrollPage load={{ reload: refresh }}>
            <StatusCard
              visit={visit}
              time={time}
              paymentStatus={paymentStatus}
              onTimeout={closeAfterTimeout}
            />
            <Card onPress={() => navigate('DoctorIntroducePage', { dUserId: visit.dUserId })}>
              <WithChevron>
                <DoctorHeader
                  avatar={<RoundAvatar source={visit.headIcon} />}
                  name={visit.doctorUserName}
                  lines={[[visit.profession, visit.deptName], visit.hospitalNameCn]}
                />
              </WithChevron>
            </Card>
            <Card onPress={() => navigate('RevisitInfoDetailPage', { infoDetail: visit })}>
              <WithChevron>
                <Fact label="就诊人" kind="divided">
                  {visit.patientName}
                </Fact>
                <Fact label="病情描述" kind="divided">
                  {visit.illnessDesc}
                </Fact>
              </WithChevron>
            </Card>
            <Card>
              <Facts
                facts={[
                  ['就诊时间', !!time && <VisitTime>{time}</VisitTime>],
                  ['诊断结果', visit.diagnosis || '暂无诊断结果'],
                  ['服务类型', consultationTypeText(visit.sourceTypeStr)],
                  ['费用类型', '自付'],
                  ['就诊费用', `${price || '--'}元`],
                ]}
              />
            </Card>
            {!isUnpaid && <OrderCard visit={visit} />}
            <VisitActions
              visit={visit}
              stale={detail.stale}
              consultRoom={consultRoom}
              time={time}
              onCancel={() => cancelOrder(order)}
              onBookAgain={bookAgain}
            />
          </ScrollPage>
        );
      }}
    </Loaded>
  );
}

/**
 * Returns a function that cancels an order and closes the screen. `confirmCancellation` must resolve to `undefined` if
 * the order must not be cancelled.
 */
function useCancelOrder(confirmCancellation: (order: ConsultDetail) => Promise<ConsultDetail | undefined>) {
  const { launch, send, showDialog, toast } = useService();
  const closeScreen = useCloseScreen();
  return useSubmit(async (order: ConsultDetail) => {
    if (!(await confirmCancellation(order))) return;
    const { furthConsultOrderId } = order;
    const { userId } = launch;
    const reason = '用户自主取消:我选择的科室/医生有误';
    const result = await send(consultOperations.Cancelconsultatpayment, {
      furthConsultOrderId,
      userId,
      reason,
    });
    const buttons = ['我知道了'];
    if (!result.ok) return showDialog({ title: errorMessageOf(result), buttons });
    if (!result.data) return showDialog({ title: '取消失败，请稍候重试', text: result.message, buttons });
    toast('取消成功！');
    closeScreen();
  });
}

const WithChevron = ({ children }: { children: ReactNode }) => (
  <View style={styles.row}>
    <View style={styles.content}>{children}</View>
    <ChevronRight size={18} color={colors.arrow} />
  </View>
);

function OrderCard({ visit }: { visit: ConsultDetail }) {
  const facts = [
    ['预约时间', withoutSeconds(visit.consultOrderTime)],
    ['支付时间', withoutSeconds(visit.requestTime)],
    ['交易流水号', visit.payOrderId],
    ['取消时间', isCancelled(visit) ? withoutSeconds(visit.cancelTime) : ''],
  ] as const;
  return (
    <Card>
      <Facts facts={facts} />
    </Card>
  );
}

interface ActionsProps {
  visit: ConsultDetail;
  /** True while the order may be out of date. Cancelling, paying and check-in are disabled until it reloads. */
  stale?: boolean;
  /** The order's data, in the format that the host needs to open the chat room. */
  consultRoom: ConsultRoom;
  time: string;
  onCancel(): void;
  onBookAgain(): void;
}

function VisitActions({ visit, stale, consultRoom, time, onCancel, onBookAgain }: ActionsProps) {
  const service = useService();
  const navigate = useNavigate();
  const checkIn = useCheckIn();
  switch (visit.status) {
    case ConsultOrderStatus.Unpaid:
      return (
        <ButtonRow>
          <Button text="取消预约" wide disabled={stale} onPress={onCancel} />
          <Button
            text="立即支付"
            kind="main"
            wide
            disabled={stale}
            onPress={() => navigate('PaymentAppointmentPage', paymentParamsOf(visit, time, consultRoom))}
          />
        </ButtonRow>
      );
    case ConsultOrderStatus.Booked:
      return (
        <ButtonRow>
          <Button text="取消预约" wide disabled={stale} onPress={onCancel} />
          <Button
            text="报到"
            kind="main"
            wide
            disabled={stale}
            onPress={() => checkIn(visit.furthConsultOrderId)}
          />
        </ButtonRow>
      );
    case ConsultOrderStatus.Confirming:
      return <Button text="取消预约" wide disabled={stale} onPress={onCancel} />;
    case ConsultOrderStatus.CheckedIn:
    case ConsultOrderStatus.InProgress:
      return <Button text="进入诊室" kind="main" wide onPress={() => enterRoom(service, consultRoom)} />;
    case ConsultOrderStatus.Done:
      return <Button text="再次咨询" kind="main" wide onPress={onBookAgain} />;
    default:
      return null;
  }
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  content: { flex: 1 },
});
