import ChevronRight from 'lucide-react-native/icons/chevron-right';
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { withoutSeconds } from '../../trelliskit/rules/dates';
import { useNavigate } from '../../trelliskit/screens/navigation';
import { type Service, useService } from '../../trelliskit/service';
import { tagColors } from '../../trelliskit/views';
import { Countdown } from '../../trelliskit/views/countdown';
import { Pressable } from '../../trelliskit/views/pressable';
import { Text } from '../../trelliskit/views/text';
import { colors, usePalette } from '../../trelliskit/views/theme';
import { paymentPlaceName } from '../rules';
import {
  Cancelled,
  DELIVERY,
  Done,
  isAwaitingPayment,
  isPaid,
  NOT_PAID_IN_TIME,
  OFFLINE_PAYMENT,
  PAID_AT_HOSPITAL,
  PayAtHospital,
  type PrescriptionOrder,
  secondsLeftOf,
  statusColorOf,
} from './order';

/** Lets the user move between a visit's prescriptions. `index` is the index of the displayed prescription. */
export interface PrescriptionPager {
  index: number;
  count: number;
  setIndex(newIndex: number): void;
}

interface StatusHeaderProps {
  pager: PrescriptionPager;
  /** The status of the displayed prescription. */
  children?: ReactNode;
}

/** The header above a prescription. Its previous and next buttons work even if the prescription fails to load. */
export function StatusHeader({ pager, children }: StatusHeaderProps) {
  const { index, count } = pager;
  if (count < 2 && !children) return null;
  return (
    <View style={styles.header}>
      <PagerButton text="上一张" pager={pager} offset={-1} />
      <View style={styles.middle}>
        {children || <Text style={styles.text}>{`${index + 1}/${count}`}</Text>}
      </View>
      <PagerButton text="下一张" pager={pager} offset={1} />
    </View>
  );
}

interface OrderStatusProps {
  order: PrescriptionOrder;
  /** Called when the payment deadline passes. */
  onTimeout(): void;
}

/** Shows a prescription's status. Below the status is a payment countdown, a delivery tracking link or a hint. */
export function OrderStatusView({ order, onTimeout }: OrderStatusProps) {
  const { primary } = usePalette();
  const color = statusColorOf(order);
  return (
    <>
      <Text style={[styles.status, { color: color === 'theme' ? primary : tagColors[color][1] }]}>
        {order.statusDesc || '其他'}
      </Text>
      {isAwaitingPayment(order.status) ? (
        <TimeLeft large order={order} onTimeout={onTimeout} />
      ) : (
        <NextStepHint order={order} />
      )}
    </>
  );
}

function PagerButton({
  text,
  pager: { index, count, setIndex },
  offset,
}: {
  text: string;
  pager: PrescriptionPager;
  offset: 1 | -1;
}) {
  const { primary } = usePalette();
  if (count < 2) return null;
  const disabled = index + offset < 0 || index + offset >= count;
  return (
    <Pressable
      style={styles.pagerButton}
      onPress={() => setIndex(index + offset)}
      disabled={disabled}
      accessibilityRole="button"
      accessibilityState={{ disabled }}
    >
      <Text style={{ color: disabled ? colors.hint : primary }}>{text}</Text>
    </Pressable>
  );
}

/** Shows the time left to pay. If the patient pays at the hospital, shows the time left to submit the order instead. */
export function TimeLeft({ order, onTimeout, large }: OrderStatusProps & { large?: boolean }) {
  const secondsLeft = secondsLeftOf(order);
  if (secondsLeft <= 0) return <Text style={styles.text}>未在规定时间内支付</Text>;
  const actionName = order.costType === OFFLINE_PAYMENT ? '提交' : '支付';
  return (
    <View style={styles.timeLeft}>
      <Countdown
        key={`${order.recipeOrderId} ${secondsLeft}`}
        large={large}
        seconds={secondsLeft}
        prefix="请在 "
        suffix={` 内完成${actionName}，`}
        onEnd={onTimeout}
      />
      <Text style={styles.text}>超时系统将自动取消</Text>
    </View>
  );
}

function NextStepHint({ order }: { order: PrescriptionOrder }) {
  const service = useService();
  const navigate = useNavigate();
  const { primary } = usePalette();
  const { recipeOrderId, status, getDrugWay } = order;
  if (getDrugWay === DELIVERY && (isPaid(status) || status === PayAtHospital))
    return (
      <Pressable
        style={styles.link}
        hitSlop={8}
        onPress={() => navigate('ExpressDetailPage', { recipeOrderId })}
        accessibilityRole="button"
      >
        <Text style={{ color: primary }}>查看物流详情</Text>
        <ChevronRight size={16} color={primary} />
      </Pressable>
    );
  return (
    <Text style={[styles.text, status === PayAtHospital && styles.urgentText]}>{hintOf(service, order)}</Text>
  );
}

function hintOf(service: Service, { status, statusOther, getTime, remindTips }: PrescriptionOrder): string {
  if (status === Done)
    return statusOther === PAID_AT_HOSPITAL
      ? '该处方已在线下进行支付缴费'
      : `${withoutSeconds(getTime)} 取药完成`.trim();
  if (isPaid(status)) return '请尽快前往取药';
  if (status === Cancelled) return statusOther === NOT_PAID_IN_TIME ? '未在规定时间内支付' : '用户自主取消';
  return (
    remindTips ||
    `请前往${paymentPlaceName(service)}进行结算及取药（门特门慢患者支持医保结算，暂无电子发票，可前往门诊自助机打印纸质单）`
  );
}

const styles = StyleSheet.create({
  header: {
    flexDirection: 'row',
    alignItems: 'center',
    paddingHorizontal: 16,
    paddingBottom: 12,
    backgroundColor: colors.card,
    borderBottomWidth: 1,
    borderColor: colors.line,
  },
  middle: { flex: 1, alignItems: 'center', gap: 2 },
  timeLeft: { alignItems: 'center' },
  status: { fontSize: 18, lineHeight: 26, fontWeight: '600' },
  pagerButton: { minHeight: 44, minWidth: 44, justifyContent: 'center' },
  text: { fontSize: 14, lineHeight: 21, textAlign: 'center', color: colors.secondaryText },
  urgentText: { color: colors.error },
  link: { minHeight: 32, flexDirection: 'row', alignItems: 'center' },
});
