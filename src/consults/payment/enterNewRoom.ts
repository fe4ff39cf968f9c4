import type { Service } from '../../trelliskit/service';
import { pause } from '../../trelliskit/service/hooks';
import { type ConsultRoom, type EnteredFrom, enterRoom } from '../../trelliskit/with-host/chat';

/** Delay in milliseconds before entering a new order's chat room, which takes a moment to become available. */
const ROOM_OPENING_DELAY = 3000;

/**
 * Waits for a new order's chat room to become available (a fixed delay), then opens the room. Also selects the visits
 * tab, so that the user sees this tab after leaving the room.
 */
export async function enterNewRoom(
  { service, busy }: Service,
  chat: ConsultRoom,
  enteredFrom: EnteredFrom,
  showVisits: () => void,
) {
  await busy(() => pause(ROOM_OPENING_DELAY), '正在进入诊室');
  showVisits();
  enterRoom(service, chat, enteredFrom);
}
