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
import { usePayment } from '../../trelliskit/with-host/payment';
import { loadDeliveryFee, nothing } from './drugWay';
import { DELIVERY } from './order';

const ways = { weixinPrescription: '微信支付', alipayPrescription: '支付宝' } as const;
type Way = keyof typeof ways;

/** Pays for a prescription by a way of the patient's choice. */
export function PayPrescriptionPage({ route }: ScreenProps<'PayPrescriptionPage'>) {
  const service = useService();
  const { params } = route.params;
  const { recipeOrderId, addressInfo, drugTotalPrice, payTimeOut, getDrugWay, isSubmit } = params;
  const leave = useLeave();
  const [way, setWay] = useState<Way>('weixinPrescription');
  const isSent = getDrugWay === DELIVERY;
  const asked = useLoad(
    () =>
      isSubmit === '1' && isSent
        ? loadDeliveryFee(service, recipeOrderId, addressInfo.receiveAddressId)
        : nothing(),
    [],
  );
  const fee = asked.data ?? amountOf(params.expressPrice) ?? 0;
  const amount = total([amountOf(drugTotalPrice), fee]);

  const { pay, paying, isHanded } = usePayment(() => void leave());
  const confirming = isHanded(way, recipeOrderId);
  const { isOver, leaving } = useTimeToPay(payTimeOut);
  useHeader({ title: '在线支付', loses: !confirming && leaving });
  return (
    <>
      <ScrollPage>
        <PaymentHead
          amount={amount}
          confirming={confirming}
          time={
            isOver ? (
              '未在规定时间内支付'
            ) : (
              <Countdown seconds={payTimeOut} before="请在 " after=" 内完成支付，超时系统将自动取消" />
            )
          }
          facts={[['收货人', isSent && addressInfo.receiveName]]}
        />
        <Card>
          <Heading text="费用明细" />
          <Facts
            kind="ends"
            facts={[
              ['药品费', money(amountOf(drugTotalPrice)) || '--'],
              ['配送费', (isSent || fee > 0) && money(fee)],
              ['合计', money(amount) || '--'],
            ]}
          />
        </Card>
        {!confirming && <PayWays<Way> ways={ways} chosen={way} choose={setWay} />}
      </ScrollPage>
      {!confirming && (
        <Foot>
          <Button
            text="立即支付"
            kind="main"
            wide
            disabled={paying || isOver || Number.isNaN(amount)}
            press={() => pay(way, recipeOrderId)}
          />
        </Foot>
      )}
    </>
  );
}
