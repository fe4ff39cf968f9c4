import { deviceOS } from '../device/platform';
import type { ConsultRoom } from '../host/operations';
import { type Fields, textOf } from '../rules/json';
import type { Service } from '../service';
import { whenInFront } from '../service/serviceStack';

export type { ConsultRoom } from '../host/operations';

/** The order data needed to enter a consultation's chat room. */
export type ChatModel = Fields;

export interface ListedOrder {
  furthConsultOrderId: string;
  doctorUserName: string;
  profession: string;
  headIcon: string;
}

/** Converts an entry of an order list into the data that the chat room needs. */
export const chatFromOrder = <O extends ListedOrder>(order: O) => ({
  ...order,
  doctorName: order.doctorUserName,
  realName: order.doctorUserName,
  userTitle: order.profession,
  consultBillId: order.furthConsultOrderId,
  doctorUserUrl: order.headIcon,
  isPayStatus: '0',
});

interface BookingDetails {
  payAmount?: unknown;
  headIcon?: unknown;
}

/**
 * Builds the chat room's data for an order that was just paid, or that needs no payment. `booking` holds the order's
 * details, and `dUserId` is the doctor's user ID.
 */
export const chatFromNewOrder = <O extends BookingDetails>(booking: O, orderId: string, dUserId: string) => ({
  ...booking,
  price: booking.payAmount,
  status: '20',
  consultBillId: orderId,
  dUserId,
  doctorUserUrl: textOf(booking.headIcon),
  isPayStatus: '1',
});

/**
 * Codes that tell the host which screen opened the chat room. No code is sent when the room is opened through the iOS
 * native module `RnPushNative`.
 */
export const EnteredFrom = { Booking: 3, Payment: 4, Orders: 5 } as const;
export type EnteredFrom = (typeof EnteredFrom)[keyof typeof EnteredFrom];

/** Opens a consultation's chat room in the host. */
export const enterRoom = (
  service: Service,
  chat: ConsultRoom,
  enteredFrom: EnteredFrom = EnteredFrom.Orders,
) => openInHost(service, chat, { android: 'rongSubsequent', ios: 'RongCloudDemo' }, enteredFrom);

/** Opens the host's page for rating a consultation. */
export const openEvaluation = (service: Service, chat: ConsultRoom) =>
  openInHost(service, chat, { android: 'patient_vote', ios: 'RevisitEvaluate' }, EnteredFrom.Orders);

interface HostPage {
  android: 'rongSubsequent' | 'patient_vote';
  ios: 'RongCloudDemo' | 'RevisitEvaluate';
}

function openInHost(
  { service, host }: Service,
  chatModel: ConsultRoom,
  { android, ios }: HostPage,
  activityType: EnteredFrom,
) {
  const nativeModule = deviceOS === 'ios' && host.modules.RnPushNative;
  if (nativeModule)
    whenInFront(service, () => nativeModule.OpenRongCloudVC({ message: 'demo', openPage: ios, chatModel }));
  else host.send(android, { ...chatModel, activityType });
}
