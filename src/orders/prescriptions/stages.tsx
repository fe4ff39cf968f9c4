import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { ask, toast } from '../../trelliskit/overlay';
import { tell } from '../../trelliskit/request';
import { send } from '../../trelliskit/request/send';
import { isLost } from '../../trelliskit/rules/answer';
import { isCode } from '../../trelliskit/rules/json';
import { money, total } from '../../trelliskit/rules/money';
import { closeInBrowser } from '../../trelliskit/screens/closeService';
import type { Load } from '../../trelliskit/screens/load';
import { useLeave } from '../../trelliskit/screens/navigation';
import { variables } from '../../trelliskit/session';
import { useSubmit } from '../../trelliskit/session/hooks';
import { Button, ButtonRow } from '../../trelliskit/views';
import { Text } from '../../trelliskit/views/text';
import { colors } from '../../trelliskit/views/theme';
import { orders } from '../operations';
import { DrugWayCard, SavedWay } from './DrugWayCard';
import { useDrugWay } from './drugWay';
import { OrderPage } from './OrderPage';
import { DELIVERY, PAID_OFFLINE, PICK_UP, type RecipeOrder, secondsLeft, Unpaid } from './order';

// A prescription's order has two stages: its way to the patient is chosen, then it is paid and fetched.

/** Back to the screen that the order was opened from, or to the host. */
export function useLeaveOrder() {
  const leave = useLeave();
  return () => {
    if (!leave()) closeInBrowser();
  };
}

interface OrderProps {
  order: RecipeOrder;
  load: Load<unknown>;
}

/** Does something with an order while there is still time. */
const useInTime = (order: RecipeOrder, work: () => Promise<unknown>) => {
  const leave = useLeaveOrder();
  return useSubmit(async () => {
    if (secondsLeft(order) > 0) return work();
    await ask({ title: '订单已超过支付时间，不支持此操作', buttons: ['我知道了'] });
    leave();
  });
};

/** How the medicines get to the patient is still to be chosen. */
export function OpenOrder({ order, load }: OrderProps) {
  const choice = useDrugWay(order);
  const { way, address, store, drugStoreType, fee } = choice;
  const { recipeOrderId, recipeAmount, costType } = order;
  const isSent = way === DELIVERY;
  const amount = isSent ? total([recipeAmount, address ? feeOf(fee) : 0]) : (order.payAmount ?? NaN);

  const submit = useInTime(order, async () => {
    if (!way) return toast('请选择取药方式后再支付');
    if (way === PICK_UP && !store?.drugstoreId) return toast('请选择自取药店后再支付');
    if (isSent && !address) return toast('请选择收货地址后再支付');
    const target = isSent
      ? { receiveAddressId: address?.receiveAddressId, drugStoreType }
      : {
          drugstoreName: store?.drugstoreName,
          drugstroeCode: store?.drugstroeCode,
          drugstoreId: store?.drugstoreId,
        };
    const fields = { pUserId: variables.userId, recipeOrderId, getDrugWay: way, ...target };
    const saved = await send(orders.Saverecipeordergetway, fields);
    if (!saved.ok) tell(saved);
    else if (!isCode(saved.data, '1')) toast('暂无配送药店，请稍后重试');
  });

  const button = <Button text="立即提交" kind="main" wide disabled={load.stale} press={submit} />;
  return (
    <OrderPage
      order={order}
      load={load}
      fee={isSent && !!address && feeShown(fee)}
      total={amount}
      foot={
        costType === PAID_OFFLINE ? (
          <>
            <Text style={styles.hint}>提示:请线下支付处方费用</Text>
            {button}
          </>
        ) : (
          <View style={styles.bar}>
            <Text style={styles.amount}>{money(amount) || '--'}</Text>
            <View style={styles.next}>{button}</View>
          </View>
        )
      }
    >
      <DrugWayCard order={order} choice={choice} />
    </OrderPage>
  );
}

/** An answer without an amount is no fee; no answer is no amount. */
const feeOf = ({ data, loading, failed }: Load<number | undefined>) =>
  data ?? (loading || failed ? undefined : 0);

function feeShown(fee: Load<number | undefined>): ReactNode {
  if (fee.failed) return <Button text="重新加载" press={fee.reload} />;
  return money(feeOf(fee)) || '--';
}

interface SubmittedProps extends OrderProps {
  pay(): void;
  paying: boolean;
  confirming: boolean;
}

export function SubmittedOrder({ order, load, pay, paying, confirming }: SubmittedProps) {
  const { recipeOrderId, status, costType, getDrugWay, deliveryAmount = 0, recipeAmount } = order;
  const leave = useLeaveOrder();
  const isSent = getDrugWay === DELIVERY;
  const amount = isSent ? total([recipeAmount, deliveryAmount]) : (order.payAmount ?? NaN);
  const settle = useInTime(order, async () => {
    if (getDrugWay) pay();
    else toast('请选择取药方式后再支付');
  });
  const cancel = useInTime(order, async () => {
    if ((await ask({ title: '确定取消该处方单？', buttons: ['取消', '确定'] })) !== 1) return;
    const cancelled = await send(orders.Cancelorder, { pUserId: variables.userId, recipeOrderId });
    if (isLost(cancelled)) return toast(cancelled.message);
    const isDone = cancelled.ok && isCode(cancelled.data, '1');
    toast(isDone ? '取消成功' : '取消失败，请稍候重试');
    if (isDone) leave();
  });
  const payButton = (
    <Button
      text={`立即支付${money(amount) && `(${money(amount)})`}`}
      kind="main"
      wide
      disabled={paying || load.stale}
      press={settle}
    />
  );
  return (
    <OrderPage
      order={order}
      load={load}
      fee={isSent && deliveryAmount > 0 && money(deliveryAmount)}
      total={amount}
      foot={
        status === Unpaid &&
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
      <SavedWay order={order} />
    </OrderPage>
  );
}

const styles = StyleSheet.create({
  hint: { marginBottom: 8, fontSize: 14, textAlign: 'center', color: colors.warning },
  bar: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  amount: { flexShrink: 1, fontSize: 22, fontWeight: 'bold' },
  next: { flexGrow: 1, marginLeft: 'auto', maxWidth: 180 },
});
