import { StyleSheet, View } from 'react-native';
import { CONFIRMING, ConfirmingNotice, TooLateNotice } from '../../trelliskit/form/payWays';
import { formatPrice } from '../../trelliskit/rules/money';
import { useNavigate } from '../../trelliskit/screens/navigation';
import { Button, Card } from '../../trelliskit/views';
import { Text } from '../../trelliskit/views/text';
import { colors, usePalette } from '../../trelliskit/views/theme';
import type { ConfirmationStatus } from '../../trelliskit/with-host/payment';
import { OpenDetails } from './OrderFees';
import {
  isCancelled,
  type NursingOrderDetail,
  NursingOrderStatus,
  reasonOfCancelling,
  road,
  stateOf,
} from './order';

const { Owing, Done } = NursingOrderStatus;

interface OrderStateProps {
  order: NursingOrderDetail;
  paymentStatus: ConfirmationStatus;
  /** Whether the order may be out of date. Disables the pay button. */
  stale?: boolean;
  pay(): void;
}

/** Shows an order's status and any unpaid surcharge. */
export function OrderState(state: OrderStateProps) {
  const { order, paymentStatus } = state;
  const confirming = paymentStatus === 'confirming';
  const { primary } = usePalette();
  const isOff = isCancelled(order);
  const reason = isOff && reasonOfCancelling(order);
  return (
    <Card style={styles.card}>
      <Text style={[styles.title, { color: isOff ? colors.tertiaryText : primary }]}>
        {confirming ? CONFIRMING : stateOf(order)[0] || '未定义'}
      </Text>
      {!!reason && <Text style={styles.text}>{reason}</Text>}
      {paymentStatus === 'tooLate' && <TooLateNotice />}
      {confirming ? <ConfirmingNotice /> : <Road status={order.status} />}
      {order.status === Owing && <Owed {...state} />}
    </Card>
  );
}

/** Shows the visit's progress as a non-interactive step indicator. */
function Road({ status }: { status: string }) {
  const { primary, tint } = usePalette();
  const position = road.findIndex(([code]) => code === status);
  if (position < 0 || status === Done) return null;
  const gone = { backgroundColor: primary, opacity: 0.5 };
  const here = { backgroundColor: primary, borderColor: tint };
  return (
    <View style={styles.road} accessible accessibilityLabel={`第${position + 1}步，共${road.length}步`}>
      {road.map(([code, name], index) => (
        <View key={code} style={styles.step}>
          {index > 0 && <View style={[styles.way, index <= position && gone]} />}
          <View style={[styles.dot, index < position && gone, index === position && here]} />
          <Text style={[styles.stepText, index === position && { color: primary, fontWeight: '600' }]}>
            {name}
          </Text>
        </View>
      ))}
    </View>
  );
}

function Owed({ order, paymentStatus, stale, pay }: OrderStateProps) {
  const navigate = useNavigate();
  const { totleFree, paymentPayWay } = order.cost;
  return (
    <View style={styles.owed}>
      <View style={styles.words}>
        <Text style={styles.text}>补交项目总费用</Text>
        <View style={styles.line}>
          {!!totleFree && <Text style={styles.sum}>{formatPrice(totleFree)}</Text>}
          <OpenDetails onPress={() => navigate('SuppConsumablesPackageDetialPage', { data: order })} />
        </View>
      </View>
      {paymentPayWay === '1' && !paymentStatus && (
        <View>
          <Button text="立即支付" kind="main" wide disabled={stale} onPress={pay} />
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  card: { gap: 8 },
  title: { fontSize: 22, lineHeight: 30, fontWeight: 'bold' },
  text: { fontSize: 14, lineHeight: 21, color: colors.secondaryText },
  road: { flexDirection: 'row' },
  step: { flex: 1, alignItems: 'center', gap: 4 },
  way: {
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
  owed: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    marginTop: 4,
    paddingTop: 12,
    borderTopWidth: 1,
    borderColor: colors.line,
  },
  words: { flex: 1, gap: 2 },
  line: { minHeight: 32, flexDirection: 'row', alignItems: 'center', gap: 8 },
  sum: { fontSize: 20, lineHeight: 28, fontWeight: 'bold', color: colors.error },
});
