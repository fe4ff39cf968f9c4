import MessagesSquare from 'lucide-react-native/icons/messages-square';
import Wallet from 'lucide-react-native/icons/wallet';
import type { Payments } from '../host/operations';
import type { Icon } from '../views';

/** The kinds of order that can be paid for. */
export type PaidFor = 'consultation' | 'prescription' | 'inspection' | 'nursing';

interface PayWay {
  name: string;
  icon: Icon;
  color: string;
  /** The host operation to call for each kind of order. This payment method supports only the kinds listed here. */
  operations: { [K in PaidFor]?: keyof Payments };
}

const known = {
  alipay: {
    name: '支付宝',
    icon: Wallet,
    color: '#1677FF',
    operations: {
      prescription: 'alipayPrescription',
      inspection: 'alipayInspection',
      nursing: 'alipayNurService',
    },
  },
  wechat: {
    name: '微信支付',
    icon: MessagesSquare,
    color: '#0A9A4B',
    operations: {
      consultation: 'weixinAppointment',
      prescription: 'weixinPrescription',
      inspection: 'weixinInspection',
      nursing: 'weixinNurService',
    },
  },
} satisfies Record<string, PayWay>;

export type Way = keyof typeof known;

/**
 * The payment methods, in display order. To add a method, add an entry to `known` above, and declare the method's host
 * operations in the `Payments` type.
 */
export const payWays: Readonly<Record<Way, PayWay>> = known;
