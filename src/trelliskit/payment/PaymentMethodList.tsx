import Circle from 'lucide-react-native/icons/circle';
import CircleCheck from 'lucide-react-native/icons/circle-check';
import { StyleSheet, View } from 'react-native';
import { FormGroup } from '../form/page';
import type { Icon } from '../views';
import { Pressable } from '../views/pressable';
import { Text } from '../views/text';
import { colors, usePalette } from '../views/theme';
import { type OrderKind, type PaymentMethod, paymentMethods } from './methods';

interface PaymentMethodListProps {
  kind: OrderKind;
  selected: PaymentMethod;
  onSelect(method: PaymentMethod): void;
}

export const PaymentMethodList = ({ kind, selected, onSelect }: PaymentMethodListProps) => (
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

const styles = StyleSheet.create({
  row: { minHeight: 52, flexDirection: 'row', alignItems: 'center', gap: 10 },
  name: { flex: 1, fontSize: 16 },
  unselectedIcon: { padding: 2 },
});
