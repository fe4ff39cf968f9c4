import { useMemo, useState } from 'react';
import { PaymentFoot } from '../../trelliskit/form/paymentFoot';
import { PaymentHead, useTimeToPay } from '../../trelliskit/form/paymentHead';
import { PayWays } from '../../trelliskit/form/payWays';
import { useHeader } from '../../trelliskit/screens/header';
import { type ScreenProps, useLeave, useOpen, usePopToTop } from '../../trelliskit/screens/navigation';
import { Loaded } from '../../trelliskit/screens/states';
import { useService } from '../../trelliskit/service';
import { useTimer } from '../../trelliskit/service/hooks';
import { ScrollPage } from '../../trelliskit/views';
import { usePayment } from '../../trelliskit/with-host/payment';
import type { Way } from '../../trelliskit/with-host/payWays';
import { billOf, patientText, secondsToPay, stateOf, useNursingOrder } from './order';

/** How long the payment failure message is shown before the page closes, in milliseconds. */
const READING = 2000;

/** Lets the user pay for a nurse's visit or for its surcharge. */
export function PayServiceViewPage({ route }: ScreenProps<'PayServiceViewPage'>) {
  const { toast } = useService();
  const { orderId, isFromSubmitPage } = route.params;
  const open = useOpen();
  const leave = useLeave();
  const showFirst = usePopToTop();
  /** The delay before the page closes, in milliseconds. While it is `undefined`, the page stays open. */
  const [closesIn, closeIn] = useState<number>();
  useTimer(() => {
    if (isFromSubmitPage !== '1') return void leave();
    showFirst();
    open('ServiceRecordListPage');
  }, closesIn);
  const close = () => closeIn(0);

  const [way, setWay] = useState<Way>('wechat');
  const { order, payable } = useNursingOrder(orderId);
  const { bill, standing, pay, isPaying } = usePayment(payable, {
    order,
    ended: (how, { isSurcharge }) => {
      if (how === 'refused') toast('支付失败，即将跳转服务记录...', { duration: READING });
      if (how === 'paid' && !isSurcharge) open('SuccessApplication', { orderId }, { instead: true });
      else closeIn(how === 'refused' ? READING : 0);
    },
  });
  const stands = bill && standing(bill);
  const isDue = bill?.state === 'due' || bill?.state === 'over';
  // Calculate the seconds left to pay each time the order loads. `useTimeToPay` counts down from that value.
  const left = useMemo(() => order.data && secondsToPay(order.data), [order.data]);
  const { isOver, words, leaving } = useTimeToPay(left);
  useHeader({ title: '在线支付', back: close, loses: isDue && !stands && !isPaying && leaving });
  return (
    <Loaded load={order}>
      {data => (
        <>
          <ScrollPage load={order}>
            <PaymentHead
              amount={billOf(data).amount ?? NaN}
              state={isDue ? undefined : stateOf(data)[0]}
              standing={stands}
              time={isDue && words}
              facts={[
                ['服务用户', patientText(data)],
                ['服务项目', data.serviceName],
              ]}
            />
            {isDue && !stands && <PayWays kind="nursing" chosen={way} choose={setWay} />}
          </ScrollPage>
          <PaymentFoot
            bill={bill}
            confirming={stands === 'confirming'}
            paying={isPaying}
            isOver={isOver}
            text="立即支付"
            pay={() => closesIn === undefined && pay(billOf(data), way)}
            look={['查看预约', close]}
            again={showFirst}
          />
        </>
      )}
    </Loaded>
  );
}
