import type { Service } from '../../trelliskit/service';
import { pause } from '../../trelliskit/service/hooks';
import { type ConsultRoom, type EnteredFrom, enterRoom } from '../../trelliskit/with-host/chat';

/** Delay in milliseconds before entering a new order's chat room, which takes a moment to become available. */
const SOON = 3000;

/**
 * Opens a new order's chat room after a fixed delay, which gives the room time to become available. Switches to the
 * visits tab just before opening the room, so that the user returns to that tab.
 */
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
