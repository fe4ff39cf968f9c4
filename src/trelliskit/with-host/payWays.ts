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
  /** The host operation for each kind of order. Kinds that aren't listed can't use this payment method. */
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

/** The payment methods, in display order. To add one, add an entry to `known` and its operations to `Payments`. */
export const payWays: Readonly<Record<Way, PayWay>> = known;
