import { useState } from 'react';
import type { Bill } from '../../trelliskit/payment/bill';
import type { PaymentMethod } from '../../trelliskit/payment/methods';
import { PaymentHeader } from '../../trelliskit/payment/PaymentHeader';
import { PaymentMethodList } from '../../trelliskit/payment/PaymentMethodList';
import { usePayment } from '../../trelliskit/payment/usePayment';
import { useTimeToPay } from '../../trelliskit/payment/useTimeToPay';
import { amountOf, formatMoney, sumAmounts } from '../../trelliskit/rules/money';
import { useHeader } from '../../trelliskit/screens/header';
import { useLoad } from '../../trelliskit/screens/load';
import { type ScreenProps, useCloseScreen } from '../../trelliskit/screens/navigation';
import { useService } from '../../trelliskit/service';
import { Button, Card, Footer, ScrollPage } from '../../trelliskit/views';
import { Countdown } from '../../trelliskit/views/countdown';
import { Facts, Heading } from '../../trelliskit/views/facts';
import { loadNothing } from './deliveryChoice';
import {
  billOf,
  DELIVERY,
  deliveryFeeOfOrder,
  loadDeliveryFee,
  prescriptionPaymentAdapter,
  secondsLeftOf,
} from './order';

/**
 * Pays for a prescription with the payment method that the patient selects. No other screen opens this one: patients pay
 * in `PrescriptionDetailPage`.
 */
export function PayPrescriptionPage({ route }: ScreenProps<'PayPrescriptionPage'>) {
  const service = useService();
  const { params } = route.params;
  const { recipeOrderId, addressInfo, drugTotalPrice, payTimeOut, getDrugWay, isSubmit } = params;
  const closeScreen = useCloseScreen();
  const [method, setMethod] = useState<PaymentMethod>('wechat');
  const isDelivery = getDrugWay === DELIVERY;
  const deliveryFeeLoad = useLoad(
    () =>
      isSubmit === '1' && isDelivery
        ? loadDeliveryFee(service, recipeOrderId, addressInfo.receiveAddressId)
        : loadNothing(),
    [],
  );
  const order = useLoad(() => prescriptionPaymentAdapter.load(service, recipeOrderId), [recipeOrderId]);
  const { pay, isOpeningPayment, paymentStatusOf } = usePayment(prescriptionPaymentAdapter, {
    order,
    onEnd: () => closeScreen(),
  });
  // Prefer the amounts in the loaded order. The amounts in the route parameters are only a fallback.
  const medicineCost = order.data?.recipeAmount ?? amountOf(drugTotalPrice);
  const fallbackDeliveryFee = deliveryFeeLoad.data ?? amountOf(params.expressPrice) ?? 0;
  const deliveryFee = order.data ? deliveryFeeOfOrder(order.data) : fallbackDeliveryFee;
  const bill: Bill = order.data
    ? billOf(order.data)
    : {
        kind: 'prescription',
        orderId: recipeOrderId,
        state: 'due',
        amount: sumAmounts([medicineCost, deliveryFee]),
      };
  const amount = bill.amount ?? NaN;
  const paymentStatus = paymentStatusOf(bill);
  const isUnpaid = bill.state === 'due' || bill.state === 'overdue';
  const initialSecondsLeft = order.data?.payTimeOut ? secondsLeftOf(order.data) : payTimeOut;
  const { isExpired, leaveWarning } = useTimeToPay(initialSecondsLeft);
  useHeader({
    title: '在线支付',
    leaveWarning: isUnpaid && !paymentStatus && !isOpeningPayment && leaveWarning,
  });
  const timeLeftMessage = isExpired ? (
    '未在规定时间内支付'
  ) : (
    <Countdown
      key={initialSecondsLeft}
      seconds={initialSecondsLeft}
      prefix="请在 "
      suffix=" 内完成支付，超时系统将自动取消"
      onEnd={order.reload}
    />
  );
  return (
    <>
      <ScrollPage>
        <PaymentHeader
          amount={amount}
          statusText={order.data?.statusDesc}
          paymentStatus={paymentStatus}
          timeLeftMessage={isUnpaid && timeLeftMessage}
          facts={[['收货人', isDelivery && addressInfo.receiveName]]}
        />
        <Card>
          <Heading text="费用明细" />
          <Facts
            kind="rightAligned"
            facts={[
              ['药品费', formatMoney(medicineCost) || '--'],
              ['配送费', (isDelivery || deliveryFee > 0) && (formatMoney(deliveryFee) || '--')],
              ['合计', formatMoney(amount) || '--'],
            ]}
          />
        </Card>
        {isUnpaid && !paymentStatus && (
          <PaymentMethodList kind="prescription" selected={method} onSelect={setMethod} />
        )}
      </ScrollPage>
      {isUnpaid && !paymentStatus && (
        <Footer>
          <Button
            text="立即支付"
            kind="main"
            wide
            disabled={isOpeningPayment || Number.isNaN(amount)}
            onPress={() => pay(bill, method)}
          />
        </Footer>
      )}
    </>
  );
}
