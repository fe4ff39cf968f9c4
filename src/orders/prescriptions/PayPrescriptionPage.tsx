import { useState } from 'react';
import { PaymentHead, useTimeToPay } from '../../trelliskit/form/paymentHead';
import { PayWays } from '../../trelliskit/form/payWays';
import { amountOf, money, total } from '../../trelliskit/rules/money';
import { useHeader } from '../../trelliskit/screens/header';
import { useLoad } from '../../trelliskit/screens/load';
import { type ScreenProps, useLeave } from '../../trelliskit/screens/navigation';
import { useService } from '../../trelliskit/service';
import { Button, Card, Foot, ScrollPage } from '../../trelliskit/views';
import { Countdown } from '../../trelliskit/views/countdown';
import { Facts, Heading } from '../../trelliskit/views/facts';
import { type Bill, usePayment } from '../../trelliskit/with-host/payment';
import type { Way } from '../../trelliskit/with-host/payWays';
import { nothing } from './drugWay';
import { billOf, DELIVERY, feeIn, loadDeliveryFee, prescription, secondsLeft } from './order';

/** Pays for a prescription with the payment method that the patient selects. */
export function PayPrescriptionPage({ route }: ScreenProps<'PayPrescriptionPage'>) {
  const service = useService();
  const { params } = route.params;
  const { recipeOrderId, addressInfo, drugTotalPrice, payTimeOut, getDrugWay, isSubmit } = params;
  const leave = useLeave();
  const [way, setWay] = useState<Way>('wechat');
  const isSent = getDrugWay === DELIVERY;
  const asked = useLoad(
    () =>
      isSubmit === '1' && isSent
        ? loadDeliveryFee(service, recipeOrderId, addressInfo.receiveAddressId)
        : nothing(),
    [],
  );
  const order = useLoad(() => prescription.load(service, recipeOrderId), [recipeOrderId]);
  const { pay, isPaying, standing } = usePayment(prescription, { order, ended: () => void leave() });
  // Prefer the amounts in the loaded order. The amounts in the route parameters are only a fallback.
  const drugs = order.data?.recipeAmount ?? amountOf(drugTotalPrice);
  const fee = order.data ? feeIn(order.data) : (asked.data ?? amountOf(params.expressPrice) ?? 0);
  const bill: Bill = order.data
    ? billOf(order.data)
    : { kind: 'prescription', orderId: recipeOrderId, state: 'due', amount: total([drugs, fee]) };
  const amount = bill.amount ?? NaN;
  const stands = standing(bill);
  const isDue = bill.state === 'due' || bill.state === 'over';
  const left = order.data?.payTimeOut ? secondsLeft(order.data) : payTimeOut;
  const { isOver, leaving } = useTimeToPay(left);
  useHeader({ title: '在线支付', loses: isDue && !stands && !isPaying && leaving });
  return (
    <>
      <ScrollPage>
        <PaymentHead
          amount={amount}
          state={order.data?.statusDesc}
          standing={stands}
          time={
            isDue &&
            (isOver ? (
              '未在规定时间内支付'
            ) : (
              <Countdown
                key={left}
                seconds={left}
                before="请在 "
                after=" 内完成支付，超时系统将自动取消"
                over={order.reload}
              />
            ))
          }
          facts={[['收货人', isSent && addressInfo.receiveName]]}
        />
        <Card>
          <Heading text="费用明细" />
          <Facts
            kind="ends"
            facts={[
              ['药品费', money(drugs) || '--'],
              ['配送费', (isSent || fee > 0) && (money(fee) || '--')],
              ['合计', money(amount) || '--'],
            ]}
          />
        </Card>
        {isDue && !stands && <PayWays kind="prescription" chosen={way} choose={setWay} />}
      </ScrollPage>
      {isDue && !stands && (
        <Foot>
          <Button
            text="立即支付"
            kind="main"
            wide
            disabled={isPaying || Number.isNaN(amount)}
            press={() => pay(bill, way)}
          />
        </Foot>
      )}
    </>
  );
}
