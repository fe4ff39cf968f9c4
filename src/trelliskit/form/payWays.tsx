import Circle from 'lucide-react-native/icons/circle';
import CircleCheck from 'lucide-react-native/icons/circle-check';
import { StyleSheet, View } from 'react-native';
import { type Icon, Notice } from '../views';
import { Pressable } from '../views/pressable';
import { Text } from '../views/text';
import { colors, usePalette } from '../views/theme';
import { type PaidFor, payWays, type Way } from '../with-host/payWays';
import { FormGroup } from './page';

interface PayWaysProps {
  kind: PaidFor;
  chosen: Way;
  choose(way: Way): void;
}

/** The list of payment methods for the patient to choose from. */
export const PayWays = ({ kind, chosen, choose }: PayWaysProps) => (
  <FormGroup title="请选择支付方式">
    {(Object.keys(payWays) as Way[])
      .filter(way => payWays[way].operations[kind])
      .map(way => (
        <PayWay key={way} {...payWays[way]} chosen={way === chosen} choose={() => choose(way)} />
      ))}
  </FormGroup>
);

interface PayWayProps {
  name: string;
  icon: Icon;
  color: string;
  chosen: boolean;
  choose(): void;
}

function PayWay({ name, icon: Sign, color, chosen, choose }: PayWayProps) {
  const { ink } = usePalette();
  return (
    <Pressable
      style={styles.way}
      onPress={choose}
      accessibilityRole="radio"
      accessibilityState={{ checked: chosen }}
    >
      <Sign size={22} color={color} />
      <Text style={styles.name}>{name}</Text>
      {chosen ? (
        <CircleCheck size={26} color={colors.card} fill={ink} />
      ) : (
        <View style={styles.open}>
          <Circle size={22} color={colors.hint} strokeWidth={1.5} />
        </View>
      )}
    </Pressable>
  );
}

/** The status text for an order whose payment may have been made but is not yet confirmed by the platform. */
export const CONFIRMING = '支付确认中';

/** The notice for an order with the `CONFIRMING` status. It tells the patient not to pay a second time. */
export const PaidNote = () => (
  <Notice>款项正在确认，到账后会自动更新，无需重复支付。如果没有付款，几分钟后可以再付。</Notice>
);

/** The notice for a cancelled order that may nevertheless have been paid. */
export const TooLateNote = () => <Notice>订单取消后付款无效。如已扣款，请联系医院收费处办理退款。</Notice>;

const styles = StyleSheet.create({
  way: { minHeight: 52, flexDirection: 'row', alignItems: 'center', gap: 10 },
  name: { flex: 1, fontSize: 16 },
  open: { padding: 2 },
});
