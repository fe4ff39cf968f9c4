import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { markViewChanged } from '../../trelliskit/device/doubleTap';
import { PaymentHeader } from '../../trelliskit/form/paymentHead';
import { TooLateNotice } from '../../trelliskit/form/payWays';
import { errorMessageOf } from '../../trelliskit/request';
import { changes } from '../../trelliskit/request/changes';
import { isOutcomeUnknown } from '../../trelliskit/rules/answer';
import { isCode } from '../../trelliskit/rules/json';
import { formatMoney, total } from '../../trelliskit/rules/money';
import { personText } from '../../trelliskit/rules/person';
import type { Load } from '../../trelliskit/screens/load';
import { useService } from '../../trelliskit/service';
import { useSubmit } from '../../trelliskit/service/hooks';
import { Button, ButtonRow, Card } from '../../trelliskit/views';
import { Text } from '../../trelliskit/views/text';
import { colors } from '../../trelliskit/views/theme';
import type { usePayment } from '../../trelliskit/with-host/payment';
import { orders } from '../operations';
import { payText } from '../parts';
import { DrugWayCard, SavedWay } from './DrugWayCard';
import { feeOf, useDrugWay, type WishKeeper } from './drugWay';
import { OrderPage } from './OrderPage';
import {
  billOf,
  costOf,
  DELIVERY,
  deliveryFees,
  feeIn,
  PAID_OFFLINE,
  PICK_UP,
  type RecipeOrder,
  secondsLeft,
  Unpaid,
} from './order';
import { TimeLeft } from './StatusHead';

// A prescription order has two stages: first the patient chooses delivery or pick-up, then pays and gets the medicines.

interface OrderProps {
  order: RecipeOrder;
  load: Load<unknown>;
}

/**
 * Returns a handler that runs `work` if there is still time to pay for the order. If the time has run out, the handler
 * shows a dialog and then triggers a reload.
 */
const useInTime = (order: RecipeOrder, work: () => Promise<unknown>) => {
  const { showDialog } = useService();
  return useSubmit(async () => {
    if (secondsLeft(order) > 0) return work();
    await showDialog({ title: '订单已超过支付时间，不支持此操作', buttons: ['我知道了'] });
    changes.notify();
  });
};

interface OpenProps extends OrderProps {
  keeper: WishKeeper;
}

/** Shows an order for which the patient still has to choose delivery or pick-up. */
export function OpenOrder({ order, load, keeper }: OpenProps) {
  const { service, launch, send, showError, toast } = useService();
  const choice = useDrugWay(order, keeper);
  const { way, address, store, wish, want } = choice;
  const { recipeOrderId, costType } = order;
  const isSent = way === DELIVERY;
  const fee = address ? feeOf(choice.fee) : choice.book === 'awaited' ? undefined : 0;
  const amount = total(isSent ? [order.recipeAmount, fee] : [costOf(order)]);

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
    // Remember `way` (delivery or pick-up) as if the user had selected it. If `way` is only a default, it could change
    // when a failed request makes the order reload.
    want({ way });
    if (isSent && address && fee !== undefined)
      deliveryFees
        .actionsFor(service)
        .set(recipeOrderId, { receiveAddressId: address.receiveAddressId, fee });
    const fields = { pUserId: launch.userId, recipeOrderId, getDrugWay: way, ...target };
    const saved = await send(orders.Saverecipeordergetway, fields);
    if (!saved.ok) showError(saved);
    else if (!isCode(saved.data, '1')) toast('暂无配送药店，请稍后重试');
  });

  /**
   * Disables the submit button while it waits for data.
   * - Delivery waits for the delivery fee.
   * - Pick-up waits for the list of drugstores, unless a drugstore is already selected.
   */
  const isUnknown = isSent ? fee === undefined : way === PICK_UP && !store && choice.drugstores.loading;
  const refused = isSent && isUnknown && choice.fee.failure && (
    <Text style={styles.failure}>{errorMessageOf(choice.fee.failure)}</Text>
  );
  const button = (
    <Button text="立即提交" kind="main" wide disabled={load.stale || isUnknown} onPress={submit} />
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
            {refused || <Text style={styles.amount}>{formatMoney(amount) || '--'}</Text>}
            <View style={styles.next}>{button}</View>
          </View>
        )
      }
    >
      <DrugWayCard order={order} choice={choice} />
    </OrderPage>
  );
}

/** Renders the delivery fee, or an error with a retry button if loading failed. A fee of zero is hidden. */
function feeShown(load: Load<number | undefined>) {
  const { failure, reload } = load;
  const fee = feeOf(load);
  if (fee === undefined && failure)
    return (
      <View style={styles.failed}>
        <Text style={styles.failure}>{errorMessageOf(failure)}</Text>
        <Button text="重新加载" onPress={reload} />
      </View>
    );
  return fee !== 0 && (formatMoney(fee) || '--');
}

interface SubmittedProps extends OrderProps {
  payment: ReturnType<typeof usePayment<RecipeOrder>>;
}

export function SubmittedOrder({ order, load, payment }: SubmittedProps) {
  const { launch, send, toast } = useService();
  const { recipeOrderId, status, costType, getDrugWay } = order;
  const { paymentStatusOf, pay, isPaying, confirmCancellation } = payment;
  // The pay button appears where the submit button just was. `markViewChanged` stops the second tap of a double tap
  // from pressing the pay button.
  useEffect(markViewChanged, []);
  const isUnpaid = status === Unpaid;
  const bill = billOf(order);
  const { amount = NaN } = bill;
  const paymentStatus = paymentStatusOf(bill);
  const fee = feeIn(order);
  const settle = () => {
    if (getDrugWay) pay(bill, 'wechat', true);
    else toast('请选择取药方式后再支付');
  };
  const cancel = useInTime(order, async () => {
    if (!(await confirmCancellation(order))) return;
    const cancelled = await send(orders.Cancelorder, { pUserId: launch.userId, recipeOrderId });
    if (isOutcomeUnknown(cancelled)) return toast(cancelled.message);
    toast(cancelled.ok && isCode(cancelled.data, '1') ? '取消成功' : '取消失败，请稍候重试');
  });
  const mayCancel = isUnpaid && costType === '2';
  const mayPay = isUnpaid && !paymentStatus;
  return (
    <OrderPage
      order={order}
      load={load}
      fee={getDrugWay === DELIVERY && fee > 0 && formatMoney(fee)}
      total={amount}
      foot={
        (mayCancel || mayPay) && (
          <ButtonRow>
            {mayCancel && <Button text="取消订单" wide disabled={load.stale} onPress={cancel} />}
            {mayPay && (
              <Button
                text={payText(amount)}
                kind="main"
                wide
                disabled={isPaying || load.stale || Number.isNaN(amount)}
                onPress={settle}
              />
            )}
          </ButtonRow>
        )
      }
    >
      {isUnpaid && (
        <PaymentHeader
          amount={amount}
          paymentStatus={paymentStatus}
          time={<TimeLeft order={order} over={changes.notify} />}
          facts={[
            ['就诊人', personText(order.visitPatientName, order.visitSex, order.visitAge)],
            ['处方药品', `共${order.recipeDetailVos.length}项`],
          ]}
        />
      )}
      {paymentStatus === 'tooLate' && (
        <Card>
          <TooLateNotice />
        </Card>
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
