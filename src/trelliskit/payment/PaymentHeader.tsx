import Clock from 'lucide-react-native/icons/clock';
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { withCents } from '../rules/money';
import { Card, Notice } from '../views';
import { Facts, type FactsProps } from '../views/facts';
import { Text } from '../views/text';
import { colors, usePalette } from '../views/theme';
import type { ConfirmationStatus } from './bill';
import { CONFIRMING_TEXT, ConfirmingNotice, TooLateNotice } from './notices';

interface PaymentHeaderProps {
  /**
   * The amount to pay, or `undefined` while loading. Pass NaN if the loaded order has no valid amount. The card then
   * says that the order can't be paid online, unless the order may have been paid already.
   */
  amount?: number;
  statusText?: string;
  paymentStatus?: ConfirmationStatus;
  /** The message about the time left to pay. Hidden while a payment awaits its confirmation. */
  timeLeftMessage?: ReactNode;
  /** The order's details, as label and value pairs. */
  facts: FactsProps['facts'];
}

/** The top card of a payment screen: the amount, the time left to pay and the order's details. */
export function PaymentHeader({
  amount,
  statusText = '待支付',
  paymentStatus,
  timeLeftMessage,
  facts,
}: PaymentHeaderProps) {
  const { tint } = usePalette();
  return (
    <Card>
      <View style={styles.summary}>
        <Text style={styles.text}>{paymentStatus === 'confirming' ? CONFIRMING_TEXT : statusText}</Text>
        <Text style={styles.price}>
          <Text style={styles.currencySymbol}>¥</Text>
          {withCents(amount) || '--'}
        </Text>
        {paymentStatus === 'confirming' && <ConfirmingNotice />}
        {paymentStatus === 'tooLate' && <TooLateNotice />}
        {Number.isNaN(amount) && !paymentStatus && (
          <Notice>费用暂时无法确认，不能在线支付，请稍后重试或到医院收费处办理。</Notice>
        )}
        {!!timeLeftMessage && (
          // While hidden, the message stays mounted. Otherwise its countdown would start again after a refused payment.
          <View
            style={[
              styles.timeLeft,
              { backgroundColor: tint },
              paymentStatus === 'confirming' && styles.hidden,
            ]}
          >
            <Clock size={16} color={colors.secondaryText} style={styles.clock} />
            {typeof timeLeftMessage === 'string' ? (
              <Text style={[styles.text, styles.timeLeftText]}>{timeLeftMessage}</Text>
            ) : (
              timeLeftMessage
            )}
          </View>
        )}
      </View>
      <Facts kind="rightAligned" facts={facts} />
    </Card>
  );
}

/**
 * The price's colour. This red is lighter than `colors.error`, but stays legible because the price has a large font.
 */
const PRICE_COLOR = '#E35454';

const styles = StyleSheet.create({
  summary: { alignItems: 'center', gap: 8, marginBottom: 8 },
  text: { fontSize: 14, lineHeight: 21, color: colors.secondaryText },
  price: { fontSize: 40, lineHeight: 50, fontWeight: 'bold', color: PRICE_COLOR },
  currencySymbol: { fontSize: 24, fontWeight: 'bold', color: PRICE_COLOR },
  timeLeft: {
    alignSelf: 'stretch',
    flexDirection: 'row',
    justifyContent: 'center',
    alignItems: 'center',
    gap: 6,
    paddingVertical: 8,
    paddingHorizontal: 14,
    borderRadius: 8,
  },
  hidden: { display: 'none' },
  clock: { flexShrink: 0 },
  timeLeftText: { flexShrink: 1 },
});
