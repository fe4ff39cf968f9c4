import ClipboardList from 'lucide-react-native/icons/clipboard-list';
import { StyleSheet, View } from 'react-native';
import { CONFIRMING_TEXT, ConfirmingNotice } from '../../trelliskit/payment/notices';
import { usePaymentStatus } from '../../trelliskit/payment/usePaymentStatus';
import { withoutSeconds } from '../../trelliskit/rules/dates';
import { formatPrice } from '../../trelliskit/rules/money';
import { useHeader } from '../../trelliskit/screens/header';
import { usePages } from '../../trelliskit/screens/load';
import { useNavigate } from '../../trelliskit/screens/navigation';
import { PageList } from '../../trelliskit/screens/pageList';
import { EmptyView } from '../../trelliskit/screens/states';
import { useService } from '../../trelliskit/service';
import { Button, CardFooter, PressableCard, Tag } from '../../trelliskit/views';
import { Fact } from '../../trelliskit/views/facts';
import { Text } from '../../trelliskit/views/text';
import { colors, usePalette } from '../../trelliskit/views/theme';
import {
  billOf,
  canBeRated,
  loadOrders,
  NursingOrderStatus,
  type parseOrder,
  patientText,
  serviceText,
  statusTagOf,
} from './order';

interface OrderProps {
  order: ReturnType<typeof parseOrder>;
  /** True while the app waits for confirmation of a payment that the user may have made. */
  isConfirming: boolean;
  /** True if the order's data may be out of date. The pay button is disabled while this is true. */
  stale?: boolean;
}

/** Lists the account's nursing orders. */
export function ServiceRecordListPage() {
  const { service } = useService();
  useHeader({ title: '服务记录' });
  const orders = usePages(pageNo => loadOrders(service, pageNo), []);
  const paymentStatusOf = usePaymentStatus(orders, orders.rows?.map(billOf) ?? []);
  return (
    <PageList
      pages={orders}
      renderRow={order => (
        <OrderCard
          order={order}
          isConfirming={paymentStatusOf(billOf(order)) === 'confirming'}
          stale={orders.stale}
        />
      )}
      emptyView={<EmptyView icon={ClipboardList} title="暂无服务记录" />}
    />
  );
}

function OrderCard(props: OrderProps) {
  const { order, isConfirming } = props;
  const navigate = useNavigate();
  const [statusText, color] = isConfirming ? ([CONFIRMING_TEXT, 'theme'] as const) : statusTagOf(order);
  const { orderId } = order;
  return (
    <PressableCard onPress={() => navigate('ServiceDetailPage', { orderId })} footer={<Actions {...props} />}>
      <View style={styles.header}>
        <Text style={styles.title}>{serviceText(order)}</Text>
        {!!statusText && <Tag text={statusText} color={color} />}
      </View>
      <Fact label="服务用户">{patientText(order)}</Fact>
      <Fact label="服务时间">{withoutSeconds(order.serviceTime)}</Fact>
      <Fact label="服务地址">{order.address}</Fact>
      {isConfirming && (
        <View style={styles.note}>
          <ConfirmingNotice />
        </View>
      )}
    </PressableCard>
  );
}

/** Shows the amount due and the actions available for the order's status. */
function Actions({ order, isConfirming, stale }: OrderProps) {
  const navigate = useNavigate();
  const { primary } = usePalette();
  const { status, cost, recordId } = order;
  const hasSurchargeDue = status === NursingOrderStatus.SurchargeDue;
  const isDone = status === NursingOrderStatus.Done;
  const isUnpaid = status === NursingOrderStatus.Unpaid;
  const hasNursingRecord = isDone && !!recordId;
  const canRate = canBeRated(order);
  const amountText = formatPrice(cost.totleFree);
  const showsPayButton = !isConfirming && (isUnpaid || (hasSurchargeDue && cost.paymentPayWay === '1'));
  if (!hasSurchargeDue && !isUnpaid && !hasNursingRecord && !canRate) return null;
  return (
    <CardFooter>
      <Text style={styles.sum}>
        {!isDone && !!amountText && (
          <>
            {hasSurchargeDue && '补交项目总费用 '}
            <Text style={[styles.amount, { color: primary }]}>{amountText}</Text>
          </>
        )}
      </Text>
      {hasNursingRecord && (
        <Button text="护理服务记录" onPress={() => navigate('NursingServiceRecordPage', { recordId })} />
      )}
      {canRate && (
        <Button
          text="去评价"
          kind="outlined"
          onPress={() => navigate('EvaluateNurseServicePage', { params: order })}
        />
      )}
      {showsPayButton && (
        <Button
          text="去支付"
          kind="outlined"
          disabled={stale}
          onPress={() => navigate('PayServiceViewPage', { orderId: order.orderId })}
        />
      )}
    </CardFooter>
  );
}

const styles = StyleSheet.create({
  header: { flexDirection: 'row', alignItems: 'flex-start', gap: 12, marginBottom: 4 },
  title: { flex: 1, fontSize: 17, lineHeight: 24, fontWeight: '600' },
  note: { marginTop: 12 },
  sum: { flexGrow: 1, color: colors.secondaryText },
  amount: { fontSize: 17, fontWeight: '600' },
});
