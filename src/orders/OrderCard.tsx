import { StyleSheet, View } from 'react-native';
import { CONFIRMING, PaidNote } from '../trelliskit/form/payWays';
import { money } from '../trelliskit/rules/money';
import { Button, CardFoot, OpenCard, Tag, type TagColor } from '../trelliskit/views';
import { DoctorHead } from '../trelliskit/views/doctorHead';
import { Facts } from '../trelliskit/views/facts';
import { Text } from '../trelliskit/views/text';
import { colors } from '../trelliskit/views/theme';

interface OrderCardProps {
  doctor: string;
  profession: string;
  deptName: string;
  hospital: string;
  state: readonly [text: string, color: TagColor];
  /** True if the order may have been paid, but the platform hasn't confirmed the payment yet. */
  confirming: boolean;
  facts: readonly (readonly [label: string, value: string])[];
  /** The number of ordered items, if known. */
  count?: number;
  amount?: number;
  press(): void;
  /** Starts the payment. Set only if the order can be paid from the list. */
  pay?(): void;
  /** True while the order may be out of date. Disables the pay button. */
  stale?: boolean;
}

/** A list card for a prescription, or for an order of tests or examinations. */
export function OrderCard({
  doctor,
  profession,
  deptName,
  hospital,
  state,
  facts,
  ...order
}: OrderCardProps) {
  const [text, color] = state;
  const { confirming, count, amount, press, pay, stale } = order;
  const foot = (
    <CardFoot>
      <Text style={styles.sum}>
        {count !== undefined && `共${count}项`}
        {amount !== undefined && (
          <>
            {count !== undefined && '，'}
            <Text style={styles.amount}>{money(amount)}</Text>
          </>
        )}
      </Text>
      <View style={styles.buttons}>
        <Button text="查看详情" press={press} />
        {pay && !confirming && <Button text="去支付" kind="chosen" disabled={stale} press={pay} />}
      </View>
    </CardFoot>
  );
  return (
    <OpenCard press={press} foot={foot}>
      <DoctorHead name={doctor} lines={[[profession, deptName], hospital]}>
        <Tag text={confirming ? CONFIRMING : text || '其他'} color={color} />
      </DoctorHead>
      <View style={styles.facts}>
        <Facts facts={facts} />
        {confirming && <PaidNote />}
      </View>
    </OpenCard>
  );
}

const styles = StyleSheet.create({
  facts: { marginTop: 8, gap: 8 },
  sum: { flexGrow: 1, color: colors.second },
  buttons: { flexDirection: 'row', gap: 10 },
  amount: { fontSize: 16, fontWeight: '600' },
});
