import Circle from 'lucide-react-native/icons/circle';
import CircleCheck from 'lucide-react-native/icons/circle-check';
import { StyleSheet, View } from 'react-native';
import { FormGroup } from '../form/page';
import { type Icon, Notice } from '../views';
import { Pressable } from '../views/pressable';
import { Text } from '../views/text';
import { colors, usePalette } from '../views/theme';
import { type OrderKind, type PaymentMethod, paymentMethods } from './methods';

interface PaymentMethodsProps {
  kind: OrderKind;
  selected: PaymentMethod;
  onSelect(method: PaymentMethod): void;
}

/** The list of payment methods for the patient to choose from. */
export const PaymentMethodList = ({ kind, selected, onSelect }: PaymentMethodsProps) => (
  <FormGroup title="请选择支付方式">
    {(Object.keys(paymentMethods) as PaymentMethod[])
      .filter(method => paymentMethods[method].operations[kind])
      .map(method => (
        <PaymentMethodRow
          key={method}
          {...paymentMethods[method]}
          selected={method === selected}
          onSelect={() => onSelect(method)}
        />
      ))}
  </FormGroup>
);

interface PaymentMethodRowProps {
  name: string;
  icon: Icon;
  color: string;
  selected: boolean;
  onSelect(): void;
}

function PaymentMethodRow({ name, icon: MethodIcon, color, selected, onSelect }: PaymentMethodRowProps) {
  const { primary } = usePalette();
  return (
    <Pressable
      style={styles.row}
      onPress={onSelect}
      accessibilityRole="radio"
      accessibilityState={{ checked: selected }}
    >
      <MethodIcon size={22} color={color} />
      <Text style={styles.name}>{name}</Text>
      {selected ? (
        <CircleCheck size={26} color={colors.card} fill={primary} />
      ) : (
        <View style={styles.unselectedIcon}>
          <Circle size={22} color={colors.hint} strokeWidth={1.5} />
        </View>
      )}
    </Pressable>
  );
}

/** The status text for an order whose payment may have been made but is not yet confirmed by the platform. */
export const CONFIRMING = '支付确认中';

/** The notice for an order with the `CONFIRMING` status. It tells the patient not to pay a second time. */
export const ConfirmingNotice = () => (
  <Notice>款项正在确认，到账后会自动更新，无需重复支付。如果没有付款，几分钟后可以再付。</Notice>
);

/** The notice for a cancelled order that may nevertheless have been paid. */
export const TooLateNotice = () => <Notice>订单取消后付款无效。如已扣款，请联系医院收费处办理退款。</Notice>;

const styles = StyleSheet.create({
  row: { minHeight: 52, flexDirection: 'row', alignItems: 'center', gap: 10 },
  name: { flex: 1, fontSize: 16 },
  unselectedIcon: { padding: 2 },
});
