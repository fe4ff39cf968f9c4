import { useIsFocused } from '@react-navigation/native';
import Pill from 'lucide-react-native/icons/pill';
import { type ReactNode, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { consults } from '../../consults';
import { usePayment } from '../../trelliskit/host/payment';
import { ask, busy, isCovered, toast } from '../../trelliskit/overlay';
import { type Answer, call, tell } from '../../trelliskit/request';
import { type Fields, fieldsOf, isCode, listOf, readJson, textOf } from '../../trelliskit/rules/json';
import { money, total } from '../../trelliskit/rules/money';
import { closeInBrowser } from '../../trelliskit/screens/closeService';
import { useHeader } from '../../trelliskit/screens/header';
import { useSubmit } from '../../trelliskit/screens/hooks';
import { type Load, useLoad } from '../../trelliskit/screens/load';
import { type ScreenProps, useLeave } from '../../trelliskit/screens/navigation';
import { launchText, openedByPush, useSession, variables } from '../../trelliskit/session';
import { Button, ButtonRow } from '../../trelliskit/views';
import { EmptyView, Loaded } from '../../trelliskit/views/states';
import { Text } from '../../trelliskit/views/text';
import { colors } from '../../trelliskit/views/theme';
import { useConfirmation } from '../parts';
import { DrugWayCard, SavedWay } from './DrugWayCard';
import { useDrugWay } from './drugWay';
import { OrderPage } from './OrderPage';
import {
  DELIVERY,
  isOpen,
  PAID_OFFLINE,
  PICK_UP,
  type RecipeOrder,
  readOrder,
  secondsLeft,
  Unpaid,
} from './order';
import { StatusHead, type Steps } from './StatusHead';

/** One prescription, or those of a visit one after the other: choosing, paying, fetching. */
export function PrescriptionDetailPage({ route }: ScreenProps<'PrescriptionDetailPage'>) {
  const { visitItem, item, callBack } = route.params ?? {};
  const [at, go] = useState(0);
  const ids = useLoad(() => ordersToShow(visitItem, item), []);
  useHeader({ title: '处方详情' });
  return (
    <Loaded load={ids} empty={<EmptyView icon={Pill} />}>
      {list => {
        const recipeOrderId = list[at] ?? '';
        const steps = { at, count: list.length, go };
        return <Prescription key={recipeOrderId} {...{ recipeOrderId, steps }} changed={callBack} />;
      }}
    </Loaded>
  );
}

/** What was tapped goes before what the host has opened. */
async function ordersToShow(visit?: Fields, order?: Fields): Promise<Answer<string[]>> {
  const idOf = (sent: unknown) => textOf(fieldsOf(sent).recipeOrderId);
  if (visit) {
    const { furthConsultOrderId } = visit;
    const read = (sent: unknown) => listOf(sent).map(idOf).filter(Boolean);
    return call(consults.Getrecipedetail, { furthConsultOrderId }, { read });
  }
  const launched = openedByPush()
    ? launchText('recipeOrderId')
    : idOf(readJson(variables.lookReportAndVisitParmas));
  const id = order ? idOf(order) : launched;
  return { ok: true, code: '0', message: '', data: id ? [id] : [] };
}

/** Back to the screen that the order was opened from, or to the host. */
function useLeaveOrder() {
  const leave = useLeave();
  return () => {
    if (!leave()) closeInBrowser();
  };
}

interface PrescriptionProps {
  recipeOrderId: string;
  steps: Steps;
  /** The list behind loads again. */
  changed?(): void;
}

function Prescription({ recipeOrderId, steps, changed }: PrescriptionProps) {
  const own = useSession();
  const leave = useLeaveOrder();
  const isInFront = useIsFocused();
  const isPaying = useRef(false);
  const order = useLoad(
    () =>
      call(
        consults.GetPatrecipeorderdetail,
        { pUserId: variables.userId, recipeOrderId },
        { read: readOrder },
      ),
    [recipeOrderId],
  );
  const renew = () => {
    order.reload();
    changed?.();
  };
  const over = () => {
    // What is open above the order stays open, as does the host's payment.
    if (isPaying.current || !isInFront || isCovered(own)) order.reload();
    else leave();
    changed?.();
  };
  const { pay, paying, paid } = usePayment(() => {
    isPaying.current = false;
    renew();
  });
  const confirming = paid === recipeOrderId && order.data?.status === Unpaid;
  useConfirmation(confirming, order.failed ?? order.data, renew);
  const payOrder = () => {
    isPaying.current = true;
    pay('weixinPrescription', recipeOrderId);
  };
  return (
    <Loaded load={order}>
      {data => (
        <>
          <StatusHead order={data} steps={steps} over={over} confirming={confirming} />
          {isOpen(data.status) ? (
            <OpenOrder order={data} load={order} renew={renew} />
          ) : (
            <SubmittedOrder
              order={data}
              load={order}
              renew={renew}
              pay={payOrder}
              paying={paying}
              confirming={confirming}
            />
          )}
        </>
      )}
    </Loaded>
  );
}

interface OrderProps {
  order: RecipeOrder;
  load: Load<unknown>;
  renew(): void;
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
function OpenOrder({ order, load, renew }: OrderProps) {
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
    const saved = await busy(call(consults.Saverecipeordergetway, fields));
    if (!saved.ok) tell(saved);
    else if (isCode(saved.data, '1')) renew();
    else toast('暂无配送药店，请稍后重试');
  });

  const button = <Button text="立即提交" kind="main" wide press={submit} />;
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

function SubmittedOrder({ order, load, renew, pay, paying, confirming }: SubmittedProps) {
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
    const cancelled = await busy(call(consults.Cancelorder, { pUserId: variables.userId, recipeOrderId }));
    const isDone = cancelled.ok && isCode(cancelled.data, '1');
    toast(isDone ? '取消成功' : '取消失败，请稍候重试');
    renew();
    if (isDone) leave();
  });
  const payButton = (
    <Button
      text={`立即支付${money(amount) && `(${money(amount)})`}`}
      kind="main"
      wide
      disabled={paying}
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
