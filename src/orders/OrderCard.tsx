import { StyleSheet, View } from 'react-native';
import { CONFIRMING_TEXT, ConfirmingNotice } from '../trelliskit/payment/notices';
import { formatMoney } from '../trelliskit/rules/money';
import { Button, CardFooter, PressableCard, Tag, type TagColor } from '../trelliskit/views';
import { DoctorHeader } from '../trelliskit/views/doctorHeader';
import { Facts } from '../trelliskit/views/facts';
import { Text } from '../trelliskit/views/text';
import { colors } from '../trelliskit/views/theme';

interface OrderCardProps {
  doctorName: string;
  profession: string;
  deptName: string;
  hospitalName: string;
  statusTag: readonly [text: string, color: TagColor];
  /** True if the order may have been paid, but the platform hasn't confirmed the payment yet. */
  isConfirming: boolean;
  facts: readonly (readonly [label: string, value: string])[];
  itemCount?: number;
  amount?: number;
  onPress(): void;
  /** Starts the payment. Set only if the order can be paid from the list. */
  onPay?(): void;
  /** True while the order may be out of date. Disables the pay button. */
  stale?: boolean;
}

/** A list card for a prescription, or for an order of tests or examinations. */
export function OrderCard({
  doctorName,
  profession,
  deptName,
  hospitalName,
  statusTag,
  facts,
  ...rest
}: OrderCardProps) {
  const [statusText, statusColor] = statusTag;
  const { isConfirming, itemCount, amount, onPress, onPay, stale } = rest;
  const footer = (
    <CardFooter>
      <Text style={styles.summary}>
        {itemCount !== undefined && `共${itemCount}项`}
        {amount !== undefined && (
          <>
            {itemCount !== undefined && '，'}
            <Text style={styles.amount}>{formatMoney(amount)}</Text>
          </>
        )}
      </Text>
      <View style={styles.buttons}>
        <Button text="查看详情" onPress={onPress} />
        {onPay && !isConfirming && <Button text="去支付" kind="outlined" disabled={stale} onPress={onPay} />}
      </View>
    </CardFooter>
  );
  return (
    <PressableCard onPress={onPress} footer={footer}>
      <DoctorHeader name={doctorName} lines={[[profession, deptName], hospitalName]}>
        <Tag text={isConfirming ? CONFIRMING_TEXT : statusText || '其他'} color={statusColor} />
      </DoctorHeader>
      <View style={styles.facts}>
        <Facts facts={facts} />
        {isConfirming && <ConfirmingNotice />}
      </View>
    </PressableCard>
  );
}

const styles = StyleSheet.create({
  facts: { marginTop: 8, gap: 8 },
  summary: { flexGrow: 1, color: colors.secondaryText },
  buttons: { flexDirection: 'row', gap: 10 },
  amount: { fontSize: 16, fontWeight: '600' },
});
