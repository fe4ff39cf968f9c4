import { useState } from 'react';
import { PaymentHead, useTimeToPay } from '../../trelliskit/form/paymentHead';
import { PayWays } from '../../trelliskit/form/payWays';
import { amountOf } from '../../trelliskit/rules/money';
import { useHeader } from '../../trelliskit/screens/header';
import { type ScreenProps, useFirst, useLeave, useOpen } from '../../trelliskit/screens/navigation';
import { useService } from '../../trelliskit/service';
import { useSubmit, useTimer } from '../../trelliskit/service/hooks';
import { Button, Foot, ScrollPage } from '../../trelliskit/views';
import { usePaid, usePayment } from '../../trelliskit/with-host/payment';
import { isCancelled, isUnpaid, loadOrder, secondsToPay } from './order';

const ways = { alipayNurService: '支付宝', weixinNurService: '微信支付' } as const;
type Way = keyof typeof ways;
const SERVICE = '10185';
const AMOUNT = '支付金额';
/** How long the patient can read why nothing was paid. */
const READING = 2000;

/** Pays for a nurse's visit, or for what came on top of it. */
export function PayServiceViewPage({ route }: ScreenProps<'PayServiceViewPage'>) {
  const { service, tell, busy, toast } = useService();
  const { params, isFromSubmitPage } = route.params;
  const { orderId, costType, patient, serviceInfoArr } = params;
  const open = useOpen();
  const leave = useLeave();
  const showFirst = useFirst();
  /** In how many milliseconds the page closes by itself. */
  const [closesIn, closeIn] = useState<number>();
  const [way, setWay] = useState<Way>('weixinNurService');
  const { isOver, words, leaving } = useTimeToPay(secondsToPay(params));
  const payAmount = serviceInfoArr.find(({ serviceName }) => serviceName === AMOUNT)?.serviceInfo ?? '';
  const amount = amountOf(payAmount) ?? NaN;

  useTimer(() => {
    if (isFromSubmitPage !== '1') return void leave();
    showFirst();
    open('ServiceRecordListPage');
  }, closesIn);
  const ended = (paid?: boolean) => {
    if (paid === false) toast('支付失败，即将跳转服务记录...', { duration: READING });
    if (paid && costType === '1') open('SuccessApplication', { params }, { instead: true });
    else closeIn(paid === false ? READING : 0); // whether it was paid, the list and the order tell
  };
  const { pay, paying } = usePayment(ended);
  const submit = useSubmit(async () => {
    // It may have been cancelled or paid elsewhere since.
    const now = await busy(loadOrder(service, orderId));
    if (!now.ok) return tell(now);
    if (now.data && isUnpaid(now.data)) pay(way, { orderId, costType, payAmount, serviceCode: SERVICE });
    else ended();
  });
  // The host may never tell how it ended; the platform does.
  const reload = async () => {
    const order = await loadOrder(service, orderId);
    if (order.ok && order.data && !isUnpaid(order.data)) ended(!isCancelled(order.data));
  };
  const isHanded = usePaid('NurService', { reload }, [`${orderId} ${costType}`])(`${orderId} ${costType}`);
  const isConfirming = isHanded && !paying;
  useHeader({ title: '在线支付', back: () => closeIn(0), loses: !isHanded && leaving });
  return (
    <>
      <ScrollPage>
        <PaymentHead
          amount={amount}
          confirming={isConfirming}
          time={words}
          facts={[
            ['服务用户', patient],
            ...serviceInfoArr
              .filter(({ serviceName }) => serviceName !== AMOUNT)
              .map(({ serviceName, serviceInfo }) => [serviceName, serviceInfo] as const),
          ]}
        />
        {!isConfirming && <PayWays<Way> ways={ways} chosen={way} choose={setWay} />}
      </ScrollPage>
      <Foot>
        {isConfirming ? (
          <Button text="查看预约" kind="main" wide press={() => closeIn(0)} />
        ) : (
          <Button
            text={isOver ? '预约单超时' : paying ? '支付中...' : '立即支付'}
            kind="main"
            wide
            disabled={isOver || paying || closesIn !== undefined || Number.isNaN(amount)}
            press={submit}
          />
        )}
      </Foot>
    </>
  );
}
