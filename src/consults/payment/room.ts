import { type ChatModel, chatOfNewOrder, EnteredFrom, enterRoom } from '../../trelliskit/host/chat';
import { busy } from '../../trelliskit/overlay';
import { here } from '../../trelliskit/session';

/** The host's room of a new order takes a moment to be there. */
const SOON = 3000;

/**
 * Enters the room of an order that has just been made, with the patient's visits below it. `booked`: from the
 * application, not from a list.
 */
export async function enterNewRoom(
  application: ChatModel,
  orderId: string,
  dUserId: string,
  showVisits: () => void,
  booked: boolean,
) {
  await busy(here(new Promise<void>(resolve => setTimeout(resolve, SOON))));
  showVisits();
  const from = booked ? EnteredFrom.Booking : EnteredFrom.Payment;
  enterRoom(chatOfNewOrder(application, orderId, dUserId), from);
}
