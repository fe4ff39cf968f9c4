import { Notice } from '../views';

/** The status text for an order whose payment may have been made but is not yet confirmed by the platform. */
export const CONFIRMING_TEXT = '支付确认中';

/** The notice for an order with the `CONFIRMING_TEXT` status. It tells the patient not to pay a second time. */
export const ConfirmingNotice = () => (
  <Notice>款项正在确认，到账后会自动更新，无需重复支付。如果没有付款，几分钟后可以再付。</Notice>
);

/** The notice for a cancelled order that may nevertheless have been paid. */
export const TooLateNotice = () => <Notice>订单取消后付款无效。如已扣款，请联系医院收费处办理退款。</Notice>;
