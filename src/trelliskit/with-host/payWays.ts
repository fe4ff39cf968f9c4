import MessagesSquare from 'lucide-react-native/icons/messages-square';
import Wallet from 'lucide-react-native/icons/wallet';
import type { Payments } from '../host/operations';
import type { Icon } from '../views';

/** What is paid for. */
export type PaidFor = 'consultation' | 'prescription' | 'inspection' | 'nursing';

interface PayWay {
  name: string;
  icon: Icon;
  color: string;
  /** What the host is asked for. What isn't named here can't be paid this way. */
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

/** The ways to pay, in their order on the screen. A new one is an entry here, with its operations in `host`. */
export const payWays: Readonly<Record<Way, PayWay>> = known;
