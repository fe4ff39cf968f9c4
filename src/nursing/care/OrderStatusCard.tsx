import { StyleSheet, View } from 'react-native';
import type { ConfirmationStatus } from '../../trelliskit/payment/bill';
import { CONFIRMING_TEXT, ConfirmingNotice, TooLateNotice } from '../../trelliskit/payment/notices';
import { formatPrice } from '../../trelliskit/rules/money';
import { useNavigate } from '../../trelliskit/screens/navigation';
import { Button, Card } from '../../trelliskit/views';
import { Text } from '../../trelliskit/views/text';
import { colors, usePalette } from '../../trelliskit/views/theme';
import { DetailsLink } from './OrderFees';
import {
  cancelReasonOf,
  isCancelled,
  type NursingOrderDetail,
  NursingOrderStatus,
  progressSteps,
  statusTagOf,
} from './order';

const { SurchargeDue, Done } = NursingOrderStatus;

interface OrderStatusCardProps {
  order: NursingOrderDetail;
  paymentStatus: ConfirmationStatus;
  /** Whether the order may be out of date. Disables the pay button. */
  stale?: boolean;
  onPay(): void;
}

/** Shows an order's status and any unpaid surcharge. */
export function OrderStatusCard(props: OrderStatusCardProps) {
  const { order, paymentStatus } = props;
  const isConfirming = paymentStatus === 'confirming';
  const { primary } = usePalette();
  const isOrderCancelled = isCancelled(order);
  const cancelReason = isOrderCancelled && cancelReasonOf(order);
  return (
    <Card style={styles.card}>
      <Text style={[styles.title, { color: isOrderCancelled ? colors.tertiaryText : primary }]}>
        {isConfirming ? CONFIRMING_TEXT : statusTagOf(order)[0] || '未定义'}
      </Text>
      {!!cancelReason && <Text style={styles.text}>{cancelReason}</Text>}
      {paymentStatus === 'tooLate' && <TooLateNotice />}
      {isConfirming ? <ConfirmingNotice /> : <ProgressSteps status={order.status} />}
      {order.status === SurchargeDue && <SurchargeSection {...props} />}
    </Card>
  );
}

function ProgressSteps({ status }: { status: string }) {
  const { primary, tint } = usePalette();
  const currentIndex = progressSteps.findIndex(([code]) => code === status);
  if (currentIndex < 0 || status === Done) return null;
  const passedStyle = { backgroundColor: primary, opacity: 0.5 };
  const currentStyle = { backgroundColor: primary, borderColor: tint };
  return (
    <View
      style={styles.progress}
      accessible
      accessibilityLabel={`第${currentIndex + 1}步，共${progressSteps.length}步`}
    >
      {progressSteps.map(([code, name], index) => (
        <View key={code} style={styles.step}>
          {index > 0 && <View style={[styles.connector, index <= currentIndex && passedStyle]} />}
          <View
            style={[styles.dot, index < currentIndex && passedStyle, index === currentIndex && currentStyle]}
          />
          <Text style={[styles.stepText, index === currentIndex && { color: primary, fontWeight: '600' }]}>
            {name}
          </Text>
        </View>
      ))}
    </View>
  );
}

function SurchargeSection({ order, paymentStatus, stale, onPay }: OrderStatusCardProps) {
  const navigate = useNavigate();
  const { totleFree, paymentPayWay } = order.cost;
  const amountText = formatPrice(totleFree);
  return (
    <View style={styles.surcharge}>
      <View style={styles.texts}>
        <Text style={styles.text}>补交项目总费用</Text>
        <View style={styles.row}>
          {!!amountText && <Text style={styles.sum}>{amountText}</Text>}
          <DetailsLink onPress={() => navigate('SuppConsumablesPackageDetialPage', { data: order })} />
        </View>
      </View>
      {paymentPayWay === '1' && !paymentStatus && (
        <View>
          <Button text="立即支付" kind="main" wide disabled={stale} onPress={onPay} />
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  card: { gap: 8 },
  title: { fontSize: 22, lineHeight: 30, fontWeight: 'bold' },
  text: { fontSize: 14, lineHeight: 21, color: colors.secondaryText },
  progress: { flexDirection: 'row' },
  step: { flex: 1, alignItems: 'center', gap: 4 },
  connector: {
    position: 'absolute',
    top: 8,
    left: '-50%',
    right: '50%',
    height: 2,
    marginHorizontal: 7,
    backgroundColor: colors.border,
  },
  dot: {
    width: 18,
    height: 18,
    borderRadius: 9,
    borderWidth: 4,
    borderColor: colors.card,
    backgroundColor: colors.border,
  },
  stepText: { fontSize: 13, lineHeight: 18, color: colors.tertiaryText },
  surcharge: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    marginTop: 4,
    paddingTop: 12,
    borderTopWidth: 1,
    borderColor: colors.line,
  },
  texts: { flex: 1, gap: 2 },
  row: { minHeight: 32, flexDirection: 'row', alignItems: 'center', gap: 8 },
  sum: { fontSize: 20, lineHeight: 28, fontWeight: 'bold', color: colors.error },
});
