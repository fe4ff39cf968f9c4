import { useEffect, useEffectEvent, useRef } from 'react';
import type { Service } from '../../trelliskit/service';
import { defineModel } from '../../trelliskit/service/model';

/** Which of the first screens is shown, and how many messages wait there: the screens are made anew after a booking. */
export const TabSpace = defineModel({ tab: 0, unread: 0, turn: 0 }, (set, get) => ({
  show: (tab: number) => set({ tab }),
  renew: () => set({ turn: get().turn + 1 }),
  count: (unread: number) => set({ unread }),
  shown: () => get().tab,
}));

/**
 * Whether the service has just been launched; asked a second time, it no longer has. Kept apart from the tabs, which
 * would be drawn anew for it.
 */
const LaunchSpace = defineModel({ isTaken: false }, (set, get) => ({
  takeLaunch() {
    const { isTaken } = get();
    set({ isTaken: true });
    return !isTaken;
  },
}));
export const takeLaunch = (service: Service) => LaunchSpace.of(service).takeLaunch();

/** Who presses the tab of a list wants to see how things are now: it loads anew. */
export function useTabPress(reload: () => void) {
  const { turn } = TabSpace.use();
  const known = useRef(turn);
  const renew = useEffectEvent(reload);
  useEffect(() => {
    if (known.current !== turn) renew();
    known.current = turn;
  }, [turn]);
}

/** The tab from which consultations are booked. */
export const BOOKING = 0;

const names = ['AppointmentRevisitPage', 'NetworkConsultRoomPage', 'MyRevisitPage', 'MinePage'];

/** Usage reports know each of them as a page of its own. */
export const tabPageName = (service: Service, tab = TabSpace.of(service).shown()) =>
  `RN_${service.features}_${names[tab]}`;
