import { busy } from '../../trelliskit/overlay';
import { pause } from '../../trelliskit/session';
import { type ConsultRoom, type EnteredFrom, enterRoom } from '../../trelliskit/with-host/chat';

/** The host's room of a new order takes a moment to be there. */
const SOON = 3000;

/** Enters the room of an order that has just been made, with the patient's visits below it. */
export async function enterNewRoom(chat: ConsultRoom, from: EnteredFrom, showVisits: () => void) {
  await busy(() => pause(SOON), '正在进入诊室');
  showVisits();
  enterRoom(chat, from);
}
