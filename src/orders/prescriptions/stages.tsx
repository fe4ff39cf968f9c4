import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { markViewChanged } from '../../trelliskit/device/doubleTap';
import { TooLateNotice } from '../../trelliskit/payment/notices';
import { PaymentHeader } from '../../trelliskit/payment/PaymentHeader';
import type { usePayment } from '../../trelliskit/payment/usePayment';
import { matchesCode } from '../../trelliskit/rules/json';
import { formatMoney, sumAmounts } from '../../trelliskit/rules/money';
import { personText } from '../../trelliskit/rules/person';
import { isOutcomeUnknown } from '../../trelliskit/rules/result';
import type { Load } from '../../trelliskit/screens/load';
import { useService } from '../../trelliskit/service';
import { useSubmit } from '../../trelliskit/service/hooks';
import { Button, ButtonRow, Card } from '../../trelliskit/views';
import { Text } from '../../trelliskit/views/text';
import { colors } from '../../trelliskit/views/theme';
import { orderOperations } from '../operations';
import { payButtonText } from '../parts';
import { DeliveryCard, DeliveryDetails } from './DeliveryCard';
import { type DeliveryForm, type PreferencesState, useDeliveryChoice } from './deliveryChoice';
import { OrderPage } from './OrderPage';
import {
  billOf,
  DELIVERY,
  deliveryFeeOfOrder,
  deliveryFeeStore,
  OFFLINE_PAYMENT,
  PICK_UP,
  type PrescriptionOrder,
  pickUpCostOf,
  secondsLeftOf,
  Unpaid,
} from './order';
import { TimeLeft } from './StatusHeader';

// A prescription order has two stages: first the patient chooses delivery or pick-up, then pays and gets the medicines.

interface OrderProps {
  order: PrescriptionOrder;
  load: Load<unknown>;
  leave(): void;
}

/**
 * Returns a handler that runs `task` if there is still time to pay for the order. If the time has run out, the handler
 * shows a dialog and then leaves the screen.
 */
const useSubmitBeforeDeadline = ({ order, leave }: OrderProps, task: () => Promise<unknown>) => {
  const { showDialog } = useService();
  return useSubmit(async () => {
    if (secondsLeftOf(order) > 0) return task();
    await showDialog({ title: '订单已超过支付时间，不支持此操作', buttons: ['我知道了'] });
    leave();
  });
};

/** Returns the delivery fee to show, or `undefined` while it is loading. Without an address, returns 0. */
function selectedDeliveryFeeOf({ address, addressStatus, feeLoad, lastFee }: DeliveryForm) {
  if (address) return feeLoad.data ?? (feeLoad.loading ? undefined : lastFee);
  return addressStatus === 'loading' ? undefined : 0;
}

interface DeliveryChoiceStageProps extends OrderProps {
  preferencesState: PreferencesState;
}

/** Shows an order for which the patient still has to choose delivery or pick-up. */
export function DeliveryChoiceStage(props: DeliveryChoiceStageProps) {
  const { order, load, preferencesState } = props;
  const { service, launch, send, showError, toast } = useService();
  const deliveryForm = useDeliveryChoice(order, preferencesState);
  const { deliveryMethod, address, drugstore, preferences, changePreferences } = deliveryForm;
  const { recipeOrderId, costType } = order;
  const isDelivery = deliveryMethod === DELIVERY;
  const fee = selectedDeliveryFeeOf(deliveryForm);
  const total = sumAmounts(isDelivery ? [order.recipeAmount, fee] : [pickUpCostOf(order)]);

  const submit = useSubmitBeforeDeadline(props, async () => {
    if (!deliveryMethod) return toast('请选择取药方式后再支付');
    if (deliveryMethod === PICK_UP && !drugstore?.drugstoreId) return toast('请选择自取药店后再支付');
    if (isDelivery && !address) return toast('请选择收货地址后再支付');
    const destination = {
      [DELIVERY]: { receiveAddressId: address?.receiveAddressId, drugStoreType: preferences.drugStoreType },
      [PICK_UP]: {
        drugstoreName: drugstore?.drugstoreName,
        drugstroeCode: drugstore?.drugstroeCode,
        drugstoreId: drugstore?.drugstoreId,
      },
    }[deliveryMethod];
    // Remember `deliveryMethod` (delivery or pick-up) as if the user had selected it. If `deliveryMethod` is only a
    // default, it could change when a failed request makes the order reload.
    changePreferences({ deliveryMethod });
    const { data: knownFee } = deliveryForm.feeLoad;
    if (isDelivery && address && knownFee !== undefined)
      deliveryFeeStore
        .actionsFor(service)
        .set(recipeOrderId, { receiveAddressId: address.receiveAddressId, fee: knownFee });
    const fields = { pUserId: launch.userId, recipeOrderId, getDrugWay: deliveryMethod, ...destination };
    const result = await send(orderOperations.Saverecipeordergetway, fields);
    if (!result.ok) showError(result);
    else if (!matchesCode(result.data, '1')) toast('暂无配送药店，请稍后重试');
  });

  const isLoadingFee = isDelivery && fee === undefined;
  const isLoadingDrugstores = deliveryMethod === PICK_UP && !drugstore && deliveryForm.drugstores.loading;
  const submitButton = (
    <Button
      text="立即提交"
      kind="main"
      wide
      disabled={load.stale || isLoadingFee || isLoadingDrugstores}
      onPress={submit}
    />
  );
  return (
    <OrderPage
      order={order}
      load={load}
      deliveryFeeContent={isDelivery && !!address && fee !== 0 && (formatMoney(fee) || '--')}
      total={total}
      footer={
        costType === OFFLINE_PAYMENT ? (
          <>
            <Text style={styles.hint}>提示:请线下支付处方费用</Text>
            {submitButton}
          </>
        ) : (
          <View style={styles.bar}>
            <Text style={styles.amount}>{formatMoney(total) || '--'}</Text>
            <View style={styles.submitButton}>{submitButton}</View>
          </View>
        )
      }
    >
      <DeliveryCard order={order} deliveryForm={deliveryForm} />
    </OrderPage>
  );
}

interface SubmittedStageProps extends OrderProps {
  payment: ReturnType<typeof usePayment<PrescriptionOrder>>;
  /** Called when the payment deadline passes. */
  onTimeout(): void;
}

export function SubmittedStage(props: SubmittedStageProps) {
  const { order, load, payment, leave, onTimeout } = props;
  const { launch, send, showDialog, toast } = useService();
  const { recipeOrderId, status, costType, getDrugWay } = order;
  const { paymentStatusOf, pay, isOpeningPayment, confirmCancellation } = payment;
  // The pay button appears where the submit button just was. `markViewChanged` stops the second tap of a double tap
  // from pressing the pay button.
  useEffect(markViewChanged, []);
  const isUnpaid = status === Unpaid;
  const bill = billOf(order);
  const { amount = NaN } = bill;
  const paymentStatus = paymentStatusOf(bill);
  const fee = deliveryFeeOfOrder(order);
  const payOrder = useSubmitBeforeDeadline(props, async () => {
    if (getDrugWay) pay(bill, 'wechat', true);
    else toast('请选择取药方式后再支付');
  });
  const cancel = useSubmitBeforeDeadline(props, async () => {
    if (!(await confirmCancellation(order))) return;
    const result = await send(orderOperations.Cancelorder, { pUserId: launch.userId, recipeOrderId });
    if (isOutcomeUnknown(result)) return toast(result.message);
    if (result.ok && matchesCode(result.data, '1')) toast('取消成功');
    // Show a failure in a dialog, because `leave` may close the service, and a toast with it.
    else await showDialog({ title: '取消失败，请稍候重试', buttons: ['我知道了'] });
    leave();
  });
  const showsCancelButton = isUnpaid && costType === '2';
  const showsPayButton = isUnpaid && !paymentStatus;
  return (
    <OrderPage
      order={order}
      load={load}
      deliveryFeeContent={getDrugWay === DELIVERY && fee > 0 && formatMoney(fee)}
      total={amount}
      footer={
        (showsCancelButton || showsPayButton) && (
          <ButtonRow>
            {showsCancelButton && <Button text="取消订单" wide disabled={load.stale} onPress={cancel} />}
            {showsPayButton && (
              <Button
                text={payButtonText(amount)}
                kind="main"
                wide
                disabled={isOpeningPayment || load.stale || Number.isNaN(amount)}
                onPress={payOrder}
              />
            )}
          </ButtonRow>
        )
      }
    >
      {isUnpaid && (
        <PaymentHeader
          amount={amount}
          statusText={order.statusDesc || '其他'}
          paymentStatus={paymentStatus}
          timeLeftMessage={<TimeLeft order={order} onTimeout={onTimeout} />}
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
      <DeliveryDetails order={order} />
    </OrderPage>
  );
}

const styles = StyleSheet.create({
  hint: { marginBottom: 8, fontSize: 14, textAlign: 'center', color: colors.warning },
  bar: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  amount: { flexShrink: 1, fontSize: 22, fontWeight: 'bold' },
  submitButton: { flexGrow: 1, marginLeft: 'auto', maxWidth: 180 },
});
