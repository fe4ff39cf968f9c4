import ChevronRight from 'lucide-react-native/icons/chevron-right';
import { StyleSheet, View } from 'react-native';
import { amountOf, formatPrice } from '../../trelliskit/rules/money';
import { useNavigate } from '../../trelliskit/screens/navigation';
import { Card } from '../../trelliskit/views';
import { Fact } from '../../trelliskit/views/facts';
import { Pressable } from '../../trelliskit/views/pressable';
import { Text } from '../../trelliskit/views/text';
import { colors, usePalette } from '../../trelliskit/views/theme';
import { type NursingOrderDetail, NursingOrderStatus } from './order';

/** Shows the fees of a home nursing order, including paid surcharges. `OrderStatusCard` shows an unpaid surcharge. */
export function OrderFees({ order }: { order: NursingOrderDetail }) {
  const navigate = useNavigate();
  const openConsumables = (consumType: number) =>
    navigate('ConsumablesPackageDetialPage', { data: order, consumType });
  const openProcedures = (consumType: number) =>
    navigate('CostConsumablesPackageDetialPage', { data: order, consumType });
  return (
    <Card>
      <Fact label="预约号" kind="rightAligned">
        {order.onlineVisitId}
      </Fact>
      <Fee label="出诊费" amount={order.visitPrice} />
      <Fee label="操作技术费" amount={order.servicePrice} onOpenDetails={() => openProcedures(4)} />
      <Fee label="基础护理耗材包" amount={order.baseConsumPrice} onOpenDetails={() => openConsumables(1)} />
      <Fee label="拓展护理耗材包" amount={order.optionConsumPrice} onOpenDetails={() => openConsumables(2)} />
      <Fee label="护士往返交通费用" amount={order.trafficPrice} />
      <Text style={styles.note}>注：护士往返交通费需要与实际为准，与护士进行线下结算</Text>
      {order.status !== NursingOrderStatus.SurchargeDue && (
        <>
          <Fee label="补交耗材费用" amount={order.suppConsumPrice} onOpenDetails={() => openConsumables(3)} />
          <Fee
            label="操作技术费(补交)"
            amount={order.operationConsumPrice}
            onOpenDetails={() => openProcedures(5)}
          />
        </>
      )}
      {isAmount(order.appointTotalPrice) && (
        <View style={styles.total}>
          <Text style={styles.label}>订单金额合计</Text>
          <Text style={styles.sum}>{formatPrice(order.appointTotalPrice)}</Text>
        </View>
      )}
    </Card>
  );
}

const isAmount = (amount: string) => (amountOf(amount) ?? -1) >= 0;

interface FeeProps {
  label: string;
  /** The amount as the platform sent it. The row is hidden unless this is a valid, non-negative amount. */
  amount: string;
  onOpenDetails?(): void;
}

const Fee = ({ label, amount, onOpenDetails }: FeeProps) =>
  isAmount(amount) && (
    <View style={styles.fee}>
      <Text style={styles.label}>{label}</Text>
      {onOpenDetails && <DetailsLink onPress={onOpenDetails} />}
      <Text style={styles.amount}>{formatPrice(amount)}</Text>
    </View>
  );

/** Renders a link to an amount's breakdown. */
export function DetailsLink({ onPress }: { onPress(): void }) {
  const { primary } = usePalette();
  return (
    <Pressable style={styles.details} hitSlop={8} onPress={onPress} accessibilityRole="button">
      <Text style={[styles.detailsText, { color: primary }]}>明细</Text>
      <ChevronRight size={16} color={primary} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  fee: { minHeight: 32, flexDirection: 'row', alignItems: 'center', gap: 8 },
  label: { fontSize: 15, lineHeight: 22, color: colors.tertiaryText },
  amount: { flexGrow: 1, fontSize: 15, lineHeight: 22, textAlign: 'right' },
  details: { minHeight: 28, flexDirection: 'row', alignItems: 'center' },
  detailsText: { fontSize: 14 },
  note: { fontSize: 13, lineHeight: 20, color: colors.error },
  total: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    marginTop: 8,
    paddingTop: 10,
    borderTopWidth: 1,
    borderColor: colors.line,
  },
  sum: { fontSize: 20, lineHeight: 26, fontWeight: 'bold' },
});
