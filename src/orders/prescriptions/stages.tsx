import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { sightChanged } from '../../trelliskit/device/doubleTap';
import { PaymentHead } from '../../trelliskit/form/paymentHead';
import { reasonOf } from '../../trelliskit/request';
import { isLost } from '../../trelliskit/rules/answer';
import { isCode } from '../../trelliskit/rules/json';
import { money, total } from '../../trelliskit/rules/money';
import { personText } from '../../trelliskit/rules/person';
import { closeInBrowser } from '../../trelliskit/screens/closeService';
import type { Load } from '../../trelliskit/screens/load';
import { useLeave } from '../../trelliskit/screens/navigation';
import { useService } from '../../trelliskit/service';
import { useSubmit, useTimer } from '../../trelliskit/service/hooks';
import { Button, ButtonRow } from '../../trelliskit/views';
import { Text } from '../../trelliskit/views/text';
import { colors } from '../../trelliskit/views/theme';
import { orders } from '../operations';
import { payText } from '../parts';
import { DrugWayCard, SavedWay } from './DrugWayCard';
import { feeOf, useDrugWay, useFeeOf, type WishKeeper } from './drugWay';
import { OrderPage } from './OrderPage';
import { DELIVERY, PAID_OFFLINE, PICK_UP, type RecipeOrder, secondsLeft, Unpaid } from './order';
import { TimeLeft } from './StatusHead';

// A prescription's order has two stages: its way to the patient is chosen, then it is paid and fetched.

/** How long a last message can be read before the host closes the service. */
const READING = 2000;

/** Back to the screen that the order was opened from, or to the host; with a message for who leaves. */
export function useLeaveOrder() {
  const { service, toast } = useService();
  const leave = useLeave();
  const [isRead, read] = useState(false);
  useTimer(() => closeInBrowser(service), isRead ? READING : undefined);
  return (message?: string) => {
    toast(message);
    if (leave()) return;
    if (message) read(true);
    else closeInBrowser(service);
  };
}

interface OrderProps {
  order: RecipeOrder;
  load: Load<unknown>;
}

/** Does something with an order while there is still time. */
const useInTime = (order: RecipeOrder, work: () => Promise<unknown>) => {
  const { ask } = useService();
  const leave = useLeaveOrder();
  return useSubmit(async () => {
    if (secondsLeft(order) > 0) return work();
    await ask({ title: '订单已超过支付时间，不支持此操作', buttons: ['我知道了'] });
    leave();
  });
};

interface OpenProps extends OrderProps {
  /** Hears the delivery fee that the order is submitted with. */
  agree(fee?: number): void;
  keeper: WishKeeper;
}

/** How the medicines get to the patient is still to be chosen. */
export function OpenOrder({ order, load, agree, keeper }: OpenProps) {
  const { launch, send, tell, toast } = useService();
  const choice = useDrugWay(order, keeper);
  const { way, address, store, wish, want } = choice;
  const { recipeOrderId, recipeAmount, costType } = order;
  const isSent = way === DELIVERY;
  const fee = address ? feeOf(choice.fee) : choice.book === 'awaited' ? undefined : 0;
  const amount = isSent ? total([recipeAmount, fee]) : (order.payAmount ?? NaN);

  const submit = useInTime(order, async () => {
    if (!way) return toast('请选择取药方式后再支付');
    if (way === PICK_UP && !store?.drugstoreId) return toast('请选择自取药店后再支付');
    if (isSent && !address) return toast('请选择收货地址后再支付');
    const target = isSent
      ? { receiveAddressId: address?.receiveAddressId, drugStoreType: wish.drugStoreType }
      : {
          drugstoreName: store?.drugstoreName,
          drugstroeCode: store?.drugstroeCode,
          drugstoreId: store?.drugstoreId,
        };
    agree(isSent ? fee : undefined);
    want({ way }); // after a refusal no other way is taken unasked
    const fields = { pUserId: launch.userId, recipeOrderId, getDrugWay: way, ...target };
    const saved = await send(orders.Saverecipeordergetway, fields);
    if (!saved.ok) tell(saved);
    else if (!isCode(saved.data, '1')) toast('暂无配送药店，请稍后重试');
  });

  /** Where the medicines go, and for how much. */
  const isUnknown = isSent ? fee === undefined : way === PICK_UP && !store && choice.drugstores.loading;
  const refused = isSent && isUnknown && choice.fee.failed && (
    <Text style={styles.failure}>{reasonOf(choice.fee.failed)}</Text>
  );
  const button = (
    <Button text="立即提交" kind="main" wide disabled={load.stale || isUnknown} press={submit} />
  );
  return (
    <OrderPage
      order={order}
      load={load}
      fee={isSent && !!address && feeShown(choice.fee)}
      total={amount}
      foot={
        costType === PAID_OFFLINE ? (
          <>
            {refused || <Text style={styles.hint}>提示:请线下支付处方费用</Text>}
            {button}
          </>
        ) : (
          <View style={styles.bar}>
            {refused || <Text style={styles.amount}>{money(amount) || '--'}</Text>}
            <View style={styles.next}>{button}</View>
          </View>
        )
      }
    >
      <DrugWayCard order={order} choice={choice} />
    </OrderPage>
  );
}

/** The delivery fee, or why there is none; one that costs nothing isn't told. */
function feeShown(load: Load<number | undefined>) {
  const { failed, reload } = load;
  const fee = feeOf(load);
  if (fee === undefined && failed)
    return (
      <View style={styles.failed}>
        <Text style={styles.failure}>{reasonOf(failed)}</Text>
        <Button text="重新加载" press={reload} />
      </View>
    );
  return fee !== 0 && (money(fee) || '--');
}

interface SubmittedProps extends OrderProps {
  /** The delivery fee that it was submitted with. */
  agreed?: number;
  /** The time to pay is up. */
  over(): void;
  pay(): void;
  paying: boolean;
  confirming: boolean;
}

export function SubmittedOrder({ order, load, agreed, over, pay, paying, confirming }: SubmittedProps) {
  const { launch, send, ask, toast } = useService();
  const { recipeOrderId, status, costType, getDrugWay, recipeAmount } = order;
  const leave = useLeaveOrder();
  // It is paid where it was submitted a moment ago.
  useEffect(sightChanged, []);
  const isSent = getDrugWay === DELIVERY;
  const isUnpaid = status === Unpaid;
  const fee = useFeeOf(order, agreed);
  const amount = isSent ? total([recipeAmount, feeOf(fee)]) : (order.payAmount ?? NaN);
  const settle = useInTime(order, async () => {
    if (getDrugWay) pay();
    else toast('请选择取药方式后再支付');
  });
  const cancel = useInTime(order, async () => {
    if ((await ask({ title: '确定取消该处方单？', buttons: ['取消', '确定'] })) !== 1) return;
    const cancelled = await send(orders.Cancelorder, { pUserId: launch.userId, recipeOrderId });
    if (isLost(cancelled)) return toast(cancelled.message);
    if (cancelled.ok && isCode(cancelled.data, '1')) leave('取消成功');
    else toast('取消失败，请稍候重试');
  });
  const payButton = (
    <Button
      text={payText(amount)}
      kind="main"
      wide
      disabled={paying || load.stale || Number.isNaN(amount)}
      press={settle}
    />
  );
  return (
    <OrderPage
      order={order}
      load={load}
      fee={isSent && feeShown(fee)}
      total={amount}
      foot={
        isUnpaid &&
        !confirming &&
        (costType === '2' ? (
          <ButtonRow>
            <Button text="取消订单" wide press={cancel} />
            {payButton}
          </ButtonRow>
        ) : (
          payButton
        ))
      }
    >
      {isUnpaid && (
        <PaymentHead
          amount={fee.loading ? undefined : amount}
          confirming={confirming}
          time={<TimeLeft order={order} over={over} />}
          facts={[
            ['就诊人', personText(order.visitPatientName, order.visitSex, order.visitAge)],
            ['处方药品', `共${order.recipeDetailVos.length}项`],
          ]}
        />
      )}
      <SavedWay order={order} />
    </OrderPage>
  );
}

const styles = StyleSheet.create({
  hint: { marginBottom: 8, fontSize: 14, textAlign: 'center', color: colors.warning },
  bar: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  amount: { flexShrink: 1, fontSize: 22, fontWeight: 'bold' },
  next: { flexGrow: 1, marginLeft: 'auto', maxWidth: 180 },
  failed: { alignItems: 'flex-end', gap: 4 },
  failure: { flexShrink: 1, fontSize: 14, lineHeight: 20, color: colors.error },
});
