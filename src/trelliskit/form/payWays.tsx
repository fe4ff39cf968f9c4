import Circle from 'lucide-react-native/icons/circle';
import CircleCheck from 'lucide-react-native/icons/circle-check';
import MessagesSquare from 'lucide-react-native/icons/messages-square';
import Wallet from 'lucide-react-native/icons/wallet';
import { Pressable, StyleSheet, View } from 'react-native';
import { type Icon, Notice } from '../views';
import { Text } from '../views/text';
import { colors, usePalette } from '../views/theme';
import { FormGroup } from './page';

interface PayWaysProps<W extends string> {
  /** What the host is asked for, each with its name. */
  ways: Record<W, string>;
  chosen: W;
  choose?(way: W): void;
}

/** Lets the patient choose how to pay. */
export const PayWays = <W extends string>({ ways, chosen, choose }: PayWaysProps<W>) => (
  <FormGroup title="请选择支付方式">
    {(Object.keys(ways) as W[]).map(way => (
      <PayWay key={way} name={ways[way]} chosen={way === chosen} choose={() => choose?.(way)} />
    ))}
  </FormGroup>
);

const signs: Record<string, readonly [icon: Icon, color: string]> = {
  微信支付: [MessagesSquare, '#0A9A4B'],
  支付宝: [Wallet, '#1677FF'],
};

function PayWay({ name, chosen, choose }: { name: string; chosen: boolean; choose(): void }) {
  const { ink } = usePalette();
  const [Sign, color] = signs[name] ?? [Wallet, ink];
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

/** The patient has paid, or may have, and the platform hasn't heard of it yet. */
export const CONFIRMING = '支付确认中';

/** Stands wherever an order says `CONFIRMING`. */
export const PaidNote = () => (
  <Notice>款项正在确认，到账后会自动更新，无需重复支付。如果没有付款，请重新打开本服务后再付。</Notice>
);

const styles = StyleSheet.create({
  way: { minHeight: 52, flexDirection: 'row', alignItems: 'center', gap: 10 },
  name: { flex: 1, fontSize: 16 },
  open: { padding: 2 },
});
