import type { Service } from '../../trelliskit/service';
import { pause } from '../../trelliskit/service/hooks';
import { type ConsultRoom, type EnteredFrom, enterRoom } from '../../trelliskit/with-host/chat';

/** The host's room of a new order takes a moment to be there. */
const SOON = 3000;

/** Enters the room of an order that has just been made, with the patient's visits below it. */
export async function enterNewRoom(
  { service, busy }: Service,
  chat: ConsultRoom,
  from: EnteredFrom,
  showVisits: () => void,
) {
  await busy(() => pause(SOON), '正在进入诊室');
  showVisits();
  enterRoom(service, chat, from);
}
