import ChevronRight from 'lucide-react-native/icons/chevron-right';
import { Pressable, StyleSheet, View } from 'react-native';
import { CONFIRMING, PaidNote } from '../../trelliskit/form/payWays';
import { useOpen } from '../../trelliskit/screens/navigation';
import { isEdition } from '../../trelliskit/session';
import { tagColors } from '../../trelliskit/views';
import { CountdownText } from '../../trelliskit/views/countdown';
import { Text } from '../../trelliskit/views/text';
import { colors, usePalette } from '../../trelliskit/views/theme';
import {
  AtHospital,
  Cancelled,
  DELIVERY,
  DONE_OFFLINE,
  Done,
  isSettled,
  isWaiting,
  PAID_OFFLINE,
  RAN_OUT,
  type RecipeOrder,
  secondsLeft,
  stateColor,
} from './order';

/** The prescriptions of one visit, one after the other. */
export interface Steps {
  at: number;
  count: number;
  go(to: number): void;
}

interface StatusHeadProps {
  order: RecipeOrder;
  steps: Steps;
  /** The time to pay is up. */
  over(): void;
  /** It was paid, or may have been, and the platform hasn't heard of it yet. */
  confirming: boolean;
}

/** Where a prescription stands, and how long there is still time to pay. */
export function StatusHead({ order, steps, over, confirming }: StatusHeadProps) {
  const { ink } = usePalette();
  const { status, statusDesc } = order;
  const color = stateColor(order);
  return (
    <View style={styles.head}>
      <Step text="上一张" steps={steps} by={-1} />
      <View style={styles.middle}>
        <Text style={[styles.state, { color: color === 'theme' ? ink : tagColors[color][1] }]}>
          {confirming ? CONFIRMING : statusDesc || '其他'}
        </Text>
        {!isWaiting(status) && <NextStep order={order} />}
        {isWaiting(status) && (confirming ? <PaidNote /> : <TimeLeft order={order} over={over} />)}
      </View>
      <Step text="下一张" steps={steps} by={1} />
    </View>
  );
}

function Step({ text, steps: { at, count, go }, by }: { text: string; steps: Steps; by: 1 | -1 }) {
  const { ink } = usePalette();
  if (count < 2) return null;
  const disabled = at + by < 0 || at + by >= count;
  return (
    <Pressable
      style={styles.step}
      onPress={() => go(at + by)}
      disabled={disabled}
      accessibilityRole="button"
      accessibilityState={{ disabled }}
    >
      <Text style={{ color: disabled ? colors.hint : ink }}>{text}</Text>
    </Pressable>
  );
}

function TimeLeft({ order, over }: Pick<StatusHeadProps, 'order' | 'over'>) {
  const seconds = secondsLeft(order);
  if (seconds <= 0) return <Text style={styles.text}>未在规定时间内支付</Text>;
  const deed = order.costType === PAID_OFFLINE ? '提交' : '支付';
  return (
    <View style={styles.centred}>
      <CountdownText
        key={`${order.recipeOrderId} ${seconds}`}
        large
        seconds={seconds}
        before="请在 "
        after={` 内完成${deed}，`}
        over={over}
      />
      <Text style={styles.text}>超时系统将自动取消</Text>
    </View>
  );
}

function NextStep({ order }: { order: RecipeOrder }) {
  const open = useOpen();
  const { ink } = usePalette();
  const { recipeOrderId, status, getDrugWay } = order;
  if (getDrugWay === DELIVERY && (isSettled(status) || status === AtHospital))
    return (
      <Pressable
        style={styles.link}
        hitSlop={8}
        onPress={() => open('ExpressDetailPage', { recipeOrderId })}
        accessibilityRole="button"
      >
        <Text style={{ color: ink }}>查看物流详情</Text>
        <ChevronRight size={16} color={ink} />
      </Pressable>
    );
  return <Text style={[styles.text, status === AtHospital && styles.urgent]}>{hintOf(order)}</Text>;
}

function hintOf({ status, statusOther, getTime, remindTips }: RecipeOrder): string {
  if (status === Done)
    return statusOther === DONE_OFFLINE ? '该处方已在线下进行支付缴费' : `${getTime} 取药完成`.trim();
  if (isSettled(status)) return '请尽快前往取药';
  if (status === Cancelled) return statusOther === RAN_OUT ? '未在规定时间内支付' : '用户自主取消';
  const place = isEdition('RILOM') ? 'RILOM' : '医院';
  return (
    remindTips ||
    `请前往${place}进行结算及取药（门特门慢患者支持医保结算，暂无电子发票，可前往门诊自助机打印纸质单）`
  );
}

const styles = StyleSheet.create({
  head: {
    flexDirection: 'row',
    alignItems: 'center',
    paddingHorizontal: 16,
    paddingBottom: 12,
    backgroundColor: colors.card,
    borderBottomWidth: 1,
    borderColor: colors.line,
  },
  middle: { flex: 1, alignItems: 'center', gap: 2 },
  centred: { alignItems: 'center' },
  state: { fontSize: 18, lineHeight: 26, fontWeight: '600' },
  step: { minHeight: 44, minWidth: 44, justifyContent: 'center' },
  text: { fontSize: 14, lineHeight: 21, textAlign: 'center', color: colors.second },
  urgent: { color: colors.error },
  link: { minHeight: 32, flexDirection: 'row', alignItems: 'center' },
});
