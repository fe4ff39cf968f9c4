import ClipboardList from 'lucide-react-native/icons/clipboard-list';
import { StyleSheet, View } from 'react-native';
import { CONFIRMING, ConfirmingNotice } from '../../trelliskit/form/payWays';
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
import { usePaymentStatus } from '../../trelliskit/with-host/payment';
import {
  billOf,
  canBeRated,
  loadOrders,
  NursingOrderStatus,
  patientText,
  type readOrder,
  serviceText,
  stateOf,
} from './order';

interface OrderProps {
  order: ReturnType<typeof readOrder>;
  /** True while the app waits for confirmation of a payment that the user may have made. */
  confirming: boolean;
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
          confirming={paymentStatusOf(billOf(order)) === 'confirming'}
          stale={orders.stale}
        />
      )}
      empty={<EmptyView icon={ClipboardList} title="暂无服务记录" />}
    />
  );
}

function OrderCard(card: OrderProps) {
  const { order, confirming } = card;
  const navigate = useNavigate();
  const [state, color] = confirming ? ([CONFIRMING, 'theme'] as const) : stateOf(order);
  const { orderId } = order;
  return (
    <PressableCard onPress={() => navigate('ServiceDetailPage', { orderId })} footer={<Steps {...card} />}>
      <View style={styles.head}>
        <Text style={styles.title}>{serviceText(order)}</Text>
        {!!state && <Tag text={state} color={color} />}
      </View>
      <Fact label="服务用户">{patientText(order)}</Fact>
      <Fact label="服务时间">{withoutSeconds(order.serviceTime)}</Fact>
      <Fact label="服务地址">{order.address}</Fact>
      {confirming && (
        <View style={styles.note}>
          <ConfirmingNotice />
        </View>
      )}
    </PressableCard>
  );
}

/** Shows the amount due and the actions available for the order's status. */
function Steps({ order, confirming, stale }: OrderProps) {
  const navigate = useNavigate();
  const { primary } = usePalette();
  const { status, cost, recordId } = order;
  const isOwing = status === NursingOrderStatus.Owing;
  const isDone = status === NursingOrderStatus.Done;
  const isUnpaid = status === NursingOrderStatus.Unpaid;
  const rates = canBeRated(order);
  if (!isOwing && !isUnpaid && !rates && !(isDone && recordId)) return null;
  return (
    <CardFooter>
      <Text style={styles.sum}>
        {!isDone && !!cost.totleFree && (
          <>
            {isOwing && '补交项目总费用 '}
            <Text style={[styles.amount, { color: primary }]}>{formatPrice(cost.totleFree)}</Text>
          </>
        )}
      </Text>
      {isDone && !!recordId && (
        <Button text="护理服务记录" onPress={() => navigate('NursingServiceRecordPage', { recordId })} />
      )}
      {rates && (
        <Button
          text="去评价"
          kind="chosen"
          onPress={() => navigate('EvaluateNurseServicePage', { params: order })}
        />
      )}
      {!confirming && (isUnpaid || (isOwing && cost.paymentPayWay === '1')) && (
        <Button
          text="去支付"
          kind="chosen"
          disabled={stale}
          onPress={() => navigate('PayServiceViewPage', { orderId: order.orderId })}
        />
      )}
    </CardFooter>
  );
}

const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'flex-start', gap: 12, marginBottom: 4 },
  title: { flex: 1, fontSize: 17, lineHeight: 24, fontWeight: '600' },
  note: { marginTop: 12 },
  sum: { flexGrow: 1, color: colors.secondaryText },
  amount: { fontSize: 17, fontWeight: '600' },
});
