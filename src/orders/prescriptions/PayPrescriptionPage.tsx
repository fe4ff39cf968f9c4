import { useState } from 'react';
import { PaymentHeader, useTimeToPay } from '../../trelliskit/form/paymentHead';
import { PaymentMethodList } from '../../trelliskit/form/payWays';
import { amountOf, formatMoney, total } from '../../trelliskit/rules/money';
import { useHeader } from '../../trelliskit/screens/header';
import { useLoad } from '../../trelliskit/screens/load';
import { type ScreenProps, useCloseScreen } from '../../trelliskit/screens/navigation';
import { useService } from '../../trelliskit/service';
import { Button, Card, Footer, ScrollPage } from '../../trelliskit/views';
import { Countdown } from '../../trelliskit/views/countdown';
import { Facts, Heading } from '../../trelliskit/views/facts';
import { type Bill, usePayment } from '../../trelliskit/with-host/payment';
import type { PaymentMethod } from '../../trelliskit/with-host/payWays';
import { nothing } from './drugWay';
import { billOf, DELIVERY, feeIn, loadDeliveryFee, prescription, secondsLeft } from './order';

/** Pays for a prescription with the payment method that the patient selects. */
export function PayPrescriptionPage({ route }: ScreenProps<'PayPrescriptionPage'>) {
  const service = useService();
  const { params } = route.params;
  const { recipeOrderId, addressInfo, drugTotalPrice, payTimeOut, getDrugWay, isSubmit } = params;
  const closeScreen = useCloseScreen();
  const [method, setWay] = useState<PaymentMethod>('wechat');
  const isSent = getDrugWay === DELIVERY;
  const asked = useLoad(
    () =>
      isSubmit === '1' && isSent
        ? loadDeliveryFee(service, recipeOrderId, addressInfo.receiveAddressId)
        : nothing(),
    [],
  );
  const order = useLoad(() => prescription.load(service, recipeOrderId), [recipeOrderId]);
  const { pay, isPaying, paymentStatusOf } = usePayment(prescription, {
    order,
    onEnd: () => void closeScreen(),
  });
  // Prefer the amounts in the loaded order. The amounts in the route parameters are only a fallback.
  const drugs = order.data?.recipeAmount ?? amountOf(drugTotalPrice);
  const fee = order.data ? feeIn(order.data) : (asked.data ?? amountOf(params.expressPrice) ?? 0);
  const bill: Bill = order.data
    ? billOf(order.data)
    : { kind: 'prescription', orderId: recipeOrderId, state: 'due', amount: total([drugs, fee]) };
  const amount = bill.amount ?? NaN;
  const paymentStatus = paymentStatusOf(bill);
  const isDue = bill.state === 'due' || bill.state === 'over';
  const left = order.data?.payTimeOut ? secondsLeft(order.data) : payTimeOut;
  const { isExpired, leaveWarning } = useTimeToPay(left);
  useHeader({ title: '在线支付', leaveWarning: isDue && !paymentStatus && !isPaying && leaveWarning });
  return (
    <>
      <ScrollPage>
        <PaymentHeader
          amount={amount}
          status={order.data?.statusDesc}
          paymentStatus={paymentStatus}
          time={
            isDue &&
            (isExpired ? (
              '未在规定时间内支付'
            ) : (
              <Countdown
                key={left}
                seconds={left}
                prefix="请在 "
                suffix=" 内完成支付，超时系统将自动取消"
                onEnd={order.reload}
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
              ['药品费', formatMoney(drugs) || '--'],
              ['配送费', (isSent || fee > 0) && (formatMoney(fee) || '--')],
              ['合计', formatMoney(amount) || '--'],
            ]}
          />
        </Card>
        {isDue && !paymentStatus && (
          <PaymentMethodList kind="prescription" selected={method} onSelect={setWay} />
        )}
      </ScrollPage>
      {isDue && !paymentStatus && (
        <Footer>
          <Button
            text="立即支付"
            kind="main"
            wide
            disabled={isPaying || Number.isNaN(amount)}
            onPress={() => pay(bill, method)}
          />
        </Footer>
      )}
    </>
  );
}
