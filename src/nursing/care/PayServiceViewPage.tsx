import { useState } from 'react';
import { leavesUnpaid, PayWays } from '../../trelliskit/form/payWays';
import { usePayment } from '../../trelliskit/host/payment';
import { toast } from '../../trelliskit/overlay';
import { money } from '../../trelliskit/rules/money';
import { useHeader } from '../../trelliskit/screens/header';
import { useSubmit, useTimer } from '../../trelliskit/screens/hooks';
import { type ScreenProps, useFirst, useLeave, useOpen } from '../../trelliskit/screens/navigation';
import { Button, Card, Foot, Notice, ScrollPage } from '../../trelliskit/views';
import { Fact } from '../../trelliskit/views/facts';
import { secondsToPay } from './order';

const ways = { alipayNurService: '支付宝', weixinNurService: '微信支付' } as const;
type Way = keyof typeof ways;
const SERVICE = '10185';
/** How long the patient can read why nothing was paid. */
const READING = 2000;

/** Pays for a nurse's visit, or for what came on top of it. */
export function PayServiceViewPage({ route }: ScreenProps<'PayServiceViewPage'>) {
  const { params, isFromSubmitPage, callBack } = route.params;
  const { orderId, costType, serviceInfoArr } = params;
  const open = useOpen();
  const leave = useLeave();
  const showFirst = useFirst();
  const [failed, setFailed] = useState(false);
  const [way, setWay] = useState<Way>('weixinNurService');
  const seconds = secondsToPay(params);
  const isOver = seconds !== undefined && seconds <= 0;
  const minutes = Math.floor((seconds ?? 0) / 60);
  const payAmount = serviceInfoArr.find(({ serviceName }) => serviceName === '支付金额')?.serviceInfo ?? '';

  const goBack = () => {
    callBack?.();
    if (isFromSubmitPage !== '1') return void leave();
    showFirst();
    open('ServiceRecordListPage');
  };
  const { pay, paying } = usePayment(paid => {
    if (paid === false) {
      toast('支付失败，即将跳转服务记录...', { duration: READING });
      return setFailed(true);
    }
    if (paid && costType === '1') {
      // An order opened from a push message lies below, and must not ask for the money again.
      callBack?.();
      return open('SuccessApplication', { params }, { instead: true });
    }
    goBack(); // whether it was paid, the list and the order tell
  });
  useTimer(goBack, failed ? READING : undefined);
  const back = useSubmit(async () => {
    if (isOver || seconds === undefined || (await leavesUnpaid(seconds))) goBack();
  });
  useHeader({ title: '在线支付', back });
  return (
    <>
      <ScrollPage>
        {seconds !== undefined && (
          <Notice>
            {isOver ? '预约单已超时，请重新下单' : `请于${minutes}分钟内完成支付，超时自动失效`}
          </Notice>
        )}
        <Card>
          {serviceInfoArr.map(({ serviceName, serviceInfo }, at) => (
            <Fact key={serviceName} label={serviceName} kind="ends">
              {at === serviceInfoArr.length - 1 ? money(serviceInfo) : serviceInfo}
            </Fact>
          ))}
        </Card>
        <PayWays<Way> ways={ways} chosen={way} choose={setWay} />
      </ScrollPage>
      <Foot>
        <Button
          text={isOver ? '预约单超时' : paying ? '支付中...' : '立即支付'}
          kind="main"
          wide
          disabled={isOver || paying || failed}
          press={() => pay(way, { orderId, costType, payAmount, serviceCode: SERVICE })}
        />
      </Foot>
    </>
  );
}
