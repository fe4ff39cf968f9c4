import { useMemo, useState } from 'react';
import type { PaymentMethod } from '../../trelliskit/payment/methods';
import { PaymentFooter } from '../../trelliskit/payment/PaymentFooter';
import { PaymentHeader } from '../../trelliskit/payment/PaymentHeader';
import { PaymentMethodList } from '../../trelliskit/payment/PaymentMethodList';
import { usePayment } from '../../trelliskit/payment/usePayment';
import { useTimeToPay } from '../../trelliskit/payment/useTimeToPay';
import { withCents } from '../../trelliskit/rules/money';
import { useHeader } from '../../trelliskit/screens/header';
import {
  type ScreenProps,
  useCloseScreen,
  useNavigate,
  usePopToTop,
} from '../../trelliskit/screens/navigation';
import { Loaded } from '../../trelliskit/screens/states';
import { useService } from '../../trelliskit/service';
import { useTimer } from '../../trelliskit/service/hooks';
import { ScrollPage } from '../../trelliskit/views';
import { billOf, patientText, secondsLeftToPay, statusTagOf, useNursingOrder } from './order';

/** How long the payment failure message is shown before the page closes, in milliseconds. */
const FAILURE_MESSAGE_DURATION = 2000;

/** Lets the user pay for a nurse's visit or for its surcharge. */
export function PayServiceViewPage({ route }: ScreenProps<'PayServiceViewPage'>) {
  const { toast } = useService();
  const { orderId, isFromSubmitPage } = route.params;
  const navigate = useNavigate();
  const closeScreen = useCloseScreen();
  const popToTop = usePopToTop();
  /** The delay before the page closes, in milliseconds. While it is `undefined`, the page stays open. */
  const [closeDelay, setCloseDelay] = useState<number>();
  useTimer(() => {
    if (isFromSubmitPage === '1') {
      popToTop();
      navigate('ServiceRecordListPage');
    } else closeScreen();
  }, closeDelay);
  const close = () => setCloseDelay(0);

  const [method, setMethod] = useState<PaymentMethod>('wechat');
  const { order, paymentAdapter } = useNursingOrder(orderId);
  const { bill, paymentStatusOf, pay, isOpeningPayment } = usePayment(paymentAdapter, {
    order,
    onEnd: (outcome, { isSurcharge }) => {
      if (outcome === 'refused') {
        toast('支付失败，即将跳转服务记录...', { duration: FAILURE_MESSAGE_DURATION });
        setCloseDelay(FAILURE_MESSAGE_DURATION);
      } else if (outcome === 'paid' && !isSurcharge)
        navigate('SuccessApplication', { orderId }, { replace: true });
      else close();
    },
  });
  const paymentStatus = bill && paymentStatusOf(bill);
  const isUnpaid = bill?.state === 'due' || bill?.state === 'overdue';
  // Calculate the seconds left to pay each time the order loads. `useTimeToPay` counts down from that value.
  const initialSecondsLeft = useMemo(() => order.data && secondsLeftToPay(order.data), [order.data]);
  const { isExpired, text: timeLeftText, leaveWarning } = useTimeToPay(initialSecondsLeft);
  useHeader({
    title: '在线支付',
    onBack: close,
    leaveWarning: isUnpaid && !paymentStatus && !isOpeningPayment && leaveWarning,
  });
  return (
    <Loaded load={order}>
      {loadedOrder => (
        <>
          <ScrollPage load={order}>
            <PaymentHeader
              amount={billOf(loadedOrder).amount ?? NaN}
              statusText={isUnpaid ? undefined : statusTagOf(loadedOrder)[0]}
              paymentStatus={paymentStatus}
              timeLeftMessage={isUnpaid && timeLeftText}
              facts={[
                ['服务用户', patientText(loadedOrder)],
                ['服务项目', loadedOrder.serviceName],
              ]}
            />
            {isUnpaid && !paymentStatus && (
              <PaymentMethodList kind="nursing" selected={method} onSelect={setMethod} />
            )}
          </ScrollPage>
          <PaymentFooter
            bill={bill}
            isConfirming={paymentStatus === 'confirming'}
            isOpeningPayment={isOpeningPayment}
            isCountdownOver={isExpired}
            payButtonText="立即支付"
            onPay={() => {
              const shownBill = billOf(loadedOrder);
              // After an application, the host gets the amount in the form's format, with two decimals.
              if (isFromSubmitPage === '1') shownBill.amountForHost = withCents(shownBill.amount);
              if (closeDelay === undefined) pay(shownBill, method);
            }}
          />
        </>
      )}
    </Loaded>
  );
}
