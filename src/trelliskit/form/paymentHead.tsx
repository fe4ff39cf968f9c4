import Clock from 'lucide-react-native/icons/clock';
import { type ReactNode, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { withCents } from '../rules/money';
import { useTimer } from '../service/hooks';
import { Card, Notice } from '../views';
import { Facts, type FactsProps } from '../views/facts';
import { Text } from '../views/text';
import { colors, usePalette } from '../views/theme';
import type { ConfirmationStatus } from '../with-host/payment';
import { CONFIRMING, PaidNote, TooLateNote } from './payWays';

interface PaymentHeadProps {
  /**
   * The amount to pay, or `undefined` while loading. Pass NaN if the loaded order has no valid amount. The card then
   * says that the order can't be paid online, unless the order may have been paid already.
   */
  amount?: number;
  /** The order's status text. */
  state?: string;
  standing?: ConfirmationStatus;
  /** The message about the time left to pay. */
  time?: ReactNode;
  /** The order's details, as label and value pairs. */
  facts: FactsProps['facts'];
}

/** The top card of a payment screen: the amount, the time left to pay and the order's details. */
export function PaymentHead({ amount, state = '待支付', standing, time, facts }: PaymentHeadProps) {
  const { tint } = usePalette();
  return (
    <Card>
      <View style={styles.sum}>
        <Text style={styles.text}>{standing === 'confirming' ? CONFIRMING : state}</Text>
        <Text style={styles.price}>
          <Text style={styles.yuan}>¥</Text>
          {withCents(amount) || '--'}
        </Text>
        {standing === 'confirming' && <PaidNote />}
        {standing === 'tooLate' && <TooLateNote />}
        {Number.isNaN(amount) && !standing && (
          <Notice>费用暂时无法确认，不能在线支付，请稍后重试或到医院收费处办理。</Notice>
        )}
        {!!time && (
          <View style={[styles.time, { backgroundColor: tint }]}>
            <Clock size={16} color={colors.second} style={styles.clock} />
            {typeof time === 'string' ? <Text style={[styles.text, styles.words]}>{time}</Text> : time}
          </View>
        )}
      </View>
      <Facts kind="ends" facts={facts} />
    </Card>
  );
}

/** Counts down from `seconds`. The result updates about once a minute, then every second in the last minute. */
function useSecondsLeft(seconds: number | undefined): number | undefined {
  const [told, tell] = useState({ seconds, at: Date.now(), now: Date.now() });
  if (told.seconds !== seconds) tell({ seconds, at: Date.now(), now: Date.now() });
  const left = seconds && Math.max(0, seconds - Math.round((told.now - told.at) / 1000));
  const next = left && (left > 60 ? Math.min(60, left - 60) : 1);
  useTimer(() => tell({ ...told, now: Date.now() }), next ? next * 1000 : undefined, told);
  return left;
}

/**
 * Counts down the time left to pay. The result has these fields:
 * - `isOver`: whether the time has run out.
 * - `words`: the text for the `time` prop of `PaymentHead`. Absent if `seconds` is `undefined`.
 * - `leaving`: the warning for a user who leaves without paying. Present only while time remains.
 */
export function useTimeToPay(seconds: number | undefined) {
  const left = useSecondsLeft(seconds);
  if (left === undefined) return { isOver: false };
  if (left <= 0) return { isOver: true, words: '预约单已超时，请重新下单' };
  const time = left < 60 ? `${left}s` : `${Math.floor(left / 60)}分钟`;
  return {
    isOver: false,
    words: `请于${time}内完成支付，超时自动失效`,
    leaving: `订单需在${time}内完成支付，超时自动取消，确定离开`,
  };
}

/**
 * The price's colour. This red is lighter than `colors.error`, but stays legible because the price has a large font.
 */
const PRICE = '#E35454';

const styles = StyleSheet.create({
  sum: { alignItems: 'center', gap: 8, marginBottom: 8 },
  text: { fontSize: 14, lineHeight: 21, color: colors.second },
  price: { fontSize: 40, lineHeight: 50, fontWeight: 'bold', color: PRICE },
  yuan: { fontSize: 24, fontWeight: 'bold', color: PRICE },
  time: {
    alignSelf: 'stretch',
    flexDirection: 'row',
    justifyContent: 'center',
    alignItems: 'center',
    gap: 6,
    paddingVertical: 8,
    paddingHorizontal: 14,
    borderRadius: 8,
  },
  clock: { flexShrink: 0 },
  words: { flexShrink: 1 },
});
