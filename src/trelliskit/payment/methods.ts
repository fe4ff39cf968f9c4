import MessagesSquare from 'lucide-react-native/icons/messages-square';
import Wallet from 'lucide-react-native/icons/wallet';
import type { PaymentOperations } from '../host/operations';
import type { Icon } from '../views';

/** The kinds of order that can be paid for. */
export type OrderKind = 'consultation' | 'prescription' | 'inspection' | 'nursing';

interface PaymentMethodInfo {
  name: string;
  icon: Icon;
  color: string;
  /** The host operation to call for each kind of order. This payment method supports only the kinds listed here. */
  operations: { [K in OrderKind]?: keyof PaymentOperations };
}

const methods = {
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
} satisfies Record<string, PaymentMethodInfo>;

export type PaymentMethod = keyof typeof methods;

/**
 * The payment methods, in display order. To add a method, add an entry to `methods` above, and declare the method's
 * host operations in the `PaymentOperations` type.
 */
export const paymentMethods: Readonly<Record<PaymentMethod, PaymentMethodInfo>> = methods;
