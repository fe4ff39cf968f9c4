import Check from 'lucide-react-native/icons/check';
import Hospital from 'lucide-react-native/icons/hospital';
import Undo from 'lucide-react-native/icons/undo-2';
import X from 'lucide-react-native/icons/x';
import { StyleSheet, View } from 'react-native';
import { deviceOS } from '../../trelliskit/device/platform';
import type { ConfirmationStatus } from '../../trelliskit/payment/bill';
import { TooLateNotice } from '../../trelliskit/payment/notices';
import { PaymentHeader } from '../../trelliskit/payment/PaymentHeader';
import { usePayment } from '../../trelliskit/payment/usePayment';
import { datePart, withoutSeconds } from '../../trelliskit/rules/dates';
import { matchesCode } from '../../trelliskit/rules/json';
import { formatMoney } from '../../trelliskit/rules/money';
import { personText } from '../../trelliskit/rules/person';
import { useHeader } from '../../trelliskit/screens/header';
import { useLoad } from '../../trelliskit/screens/load';
import type { ScreenProps } from '../../trelliskit/screens/navigation';
import { Loaded } from '../../trelliskit/screens/states';
import { launchValueOf, useService } from '../../trelliskit/service';
import { useSubmit } from '../../trelliskit/service/hooks';
import {
  Button,
  ButtonRow,
  Card,
  Footer,
  type Icon,
  Notice,
  ScrollPage,
  tagColors,
} from '../../trelliskit/views';
import { Facts, Heading } from '../../trelliskit/views/facts';
import { Text } from '../../trelliskit/views/text';
import { colors, usePalette } from '../../trelliskit/views/theme';
import { orderOperations } from '../operations';
import { Guidance, PatientBarcode, payButtonText } from '../parts';
import { type InspectionOrder, InspectionOrderStatus, inspectionPaymentAdapter, totalOf } from './order';
import { WECHAT_APP_ID } from './settings';

const { Unpaid, Paid, Cancelled, Refunded, OfflinePayment } = InspectionOrderStatus;

/**
 * Shows an order for tests or examinations. The user can pay for an unpaid order here. For a paid order, the screen
 * tells the patient where to go in the hospital.
 */
export function InspectionDetailPage({ route }: ScreenProps<'InspectionDetailPage'>) {
  const service = useService();
  const { item: listedOrder } = route.params ?? {};
  const orderId = listedOrder ? listedOrder.orderId : launchValueOf(service, 'orderId');
  useHeader({ title: '申请单详情' });
  const order = useLoad(() => inspectionPaymentAdapter.load(service, orderId), [orderId]);
  const payment = usePayment(inspectionPaymentAdapter, { order });
  const isUnpaid = order.data?.orderStatus === Unpaid;
  const paymentStatus = payment.bill && payment.paymentStatusOf(payment.bill);
  return (
    <Loaded load={order}>
      {loadedOrder => (
        <>
          <ScrollPage key={loadedOrder.orderStatus} load={order}>
            {isUnpaid ? (
              <PaymentHeader
                amount={totalOf(loadedOrder)}
                statusText={loadedOrder.orderStatusDesc || undefined}
                paymentStatus={paymentStatus}
                facts={[
                  ['就诊人', personText(loadedOrder.patientName, loadedOrder.sex, loadedOrder.age)],
                  ['检验检查', !!loadedOrder.applInsps.length && `共${loadedOrder.applInsps.length}项`],
                ]}
              />
            ) : (
              <StatusCard order={loadedOrder} paymentStatus={paymentStatus} />
            )}
            {loadedOrder.orderStatus === Paid && !!loadedOrder.patientCardNo && (
              <PatientBarcode number={loadedOrder.patientCardNo} />
            )}
            {loadedOrder.orderStatus === Paid && <Guidance entries={loadedOrder.applGuidanceList} />}
            <Card>
              {loadedOrder.applInsps.length > 0 && (
                <>
                  <InspectionItems order={loadedOrder} />
                  <TicketDivider />
                </>
              )}
              <Facts
                facts={[
                  ['编        号', loadedOrder.orderId],
                  ['开具科室', loadedOrder.deptName],
                  ['开具医生', loadedOrder.doctorUserName],
                  ['开具日期', datePart(loadedOrder.createTime)],
                  ['支付时间', withoutSeconds(loadedOrder.requestTime)],
                  ['退款时间', withoutSeconds(loadedOrder.refundTime)],
                ]}
              />
            </Card>
          </ScrollPage>
          {isUnpaid && (
            <Actions
              order={loadedOrder}
              stale={order.stale}
              hidesPayButton={!!paymentStatus}
              payment={payment}
            />
          )}
        </>
      )}
    </Loaded>
  );
}

const statusIcons: Record<string, readonly [Icon, keyof typeof tagColors]> = {
  [Paid]: [Check, 'green'],
  [OfflinePayment]: [Hospital, 'blue'],
  [Refunded]: [Undo, 'grey'],
};

function StatusCard({ order, paymentStatus }: { order: InspectionOrder; paymentStatus: ConfirmationStatus }) {
  const { orderStatus, orderStatusDesc, patientName, sex, age, reason } = order;
  const [StatusIcon, color] = statusIcons[orderStatus] ?? [X, 'grey'];
  const [background, iconColor] = tagColors[color];
  return (
    <Card style={styles.card}>
      <View style={styles.status}>
        <View style={[styles.statusIcon, { backgroundColor: background }]}>
          <StatusIcon size={22} color={iconColor} />
        </View>
        <View style={styles.texts}>
          <Text style={styles.statusText}>{orderStatusDesc || '其他'}</Text>
          <Text style={styles.text}>{personText(patientName, sex, age)}</Text>
          {orderStatus === Cancelled && !!reason && <Text style={styles.text}>{reason}</Text>}
        </View>
      </View>
      {paymentStatus === 'tooLate' && <TooLateNotice />}
      {orderStatus === Paid && (
        <Notice>
          您已缴费成功,请根据导诊信息就诊。取药或者做检验检查报告时请出示病历号二维码,如需补打发票请到收费处。
        </Notice>
      )}
    </Card>
  );
}

function InspectionItems({ order: { applInsps } }: { order: InspectionOrder }) {
  const { primary } = usePalette();
  return (
    <>
      <Heading text="检验检查项目" />
      {applInsps.map(({ itemname, amount, sampleitem, totalPrice }, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: the same item may be ordered twice
        <View key={index} style={[styles.item, index > 0 && styles.withDivider]}>
          <View style={styles.texts}>
            <Text style={styles.name}>{itemname}</Text>
            {!!sampleitem && <Text style={styles.sample}>{`标本：${sampleitem}`}</Text>}
          </View>
          <View style={styles.amounts}>
            <Text style={styles.text}>{`x${amount}`}</Text>
            <Text style={[styles.price, { color: primary }]}>{formatMoney(totalPrice)}</Text>
          </View>
        </View>
      ))}
    </>
  );
}

const NOTCH_SIZE = 20;
/** The offset that centres a notch on the edge of the card. The card's padding is 16. */
const NOTCH_OFFSET = -16 - NOTCH_SIZE / 2;

/** A dashed line with a notch at each end, like a ticket's tear-off line. */
const TicketDivider = () => (
  <View style={styles.ticketDivider}>
    <View style={styles.dashedLine} />
    <View style={[styles.notch, { left: NOTCH_OFFSET }]} />
    <View style={[styles.notch, { right: NOTCH_OFFSET }]} />
  </View>
);

interface ActionsProps {
  order: InspectionOrder;
  /** True while the order may be out of date. Disables the buttons. */
  stale?: boolean;
  /** Hides the pay button. True if the order may already have been paid, or if it is too late to pay. */
  hidesPayButton: boolean;
  payment: ReturnType<typeof usePayment<InspectionOrder>>;
}

/** Shows the cancel and pay buttons of an unpaid order. A free order gets a submit button instead of the pay button. */
function Actions({ order, stale, hidesPayButton, payment }: ActionsProps) {
  const { send, showError, toast } = useService();
  const { orderId } = order;
  const { pay, recheckBill, confirmCancellation } = payment;
  const bill = inspectionPaymentAdapter.billOf(order);

  const submit = useSubmit(async () => {
    if (!(await recheckBill(bill))) return;
    const submissionResult = await send(orderOperations.OrderPrice, {
      openId: '',
      orderId,
      payOrigin: deviceOS === 'ios' ? '2' : '1',
      sceneInfo: '',
      spbillCreateIp: '',
      wechatTradeType: 'APP',
      wechatpayAppid: WECHAT_APP_ID,
    });
    if (!submissionResult.ok) showError(submissionResult);
  });
  const cancel = useSubmit(async () => {
    if (!(await confirmCancellation(order))) return;
    const cancellationResult = await send(orderOperations.Patientcancelpay, { orderId });
    if (!cancellationResult.ok) return showError(cancellationResult);
    toast(matchesCode(cancellationResult.data, '1', 'true') ? '取消成功' : '取消失败，请稍候重试');
  });
  return (
    <Footer>
      <ButtonRow>
        <Button text="取消订单" wide disabled={stale} onPress={cancel} />
        {!hidesPayButton && (
          <Button
            text={bill.amount === 0 ? '立即提交' : payButtonText(bill.amount)}
            kind="main"
            wide
            disabled={stale || bill.amount === undefined}
            onPress={bill.amount === 0 ? submit : () => pay(bill)}
          />
        )}
      </ButtonRow>
    </Footer>
  );
}

const styles = StyleSheet.create({
  card: { gap: 14 },
  status: { flexDirection: 'row', alignItems: 'center', gap: 14 },
  statusIcon: { width: 44, height: 44, borderRadius: 22, alignItems: 'center', justifyContent: 'center' },
  texts: { flex: 1, gap: 2 },
  statusText: { fontSize: 20, lineHeight: 28, fontWeight: '600' },
  text: { fontSize: 15, lineHeight: 22, color: colors.secondaryText },
  item: { flexDirection: 'row', gap: 16, paddingBottom: 10 },
  withDivider: { paddingTop: 10, borderTopWidth: 1, borderColor: colors.line },
  name: { fontSize: 16, lineHeight: 23 },
  sample: { fontSize: 13, lineHeight: 19, color: colors.tertiaryText },
  amounts: { alignItems: 'flex-end', gap: 2 },
  price: { fontSize: 16, lineHeight: 23, fontWeight: '600' },
  ticketDivider: { height: 20, marginVertical: 2, justifyContent: 'center' },
  dashedLine: { height: 1, borderWidth: 1, borderStyle: 'dashed', borderColor: colors.border },
  notch: {
    position: 'absolute',
    width: NOTCH_SIZE,
    height: NOTCH_SIZE,
    borderRadius: NOTCH_SIZE / 2,
    backgroundColor: colors.page,
  },
});
