import { useEffect, useEffectEvent, useRef } from 'react';
import type { Service } from '../../trelliskit/service';
import { defineModel } from '../../trelliskit/service/model';

/**
 * Holds the selected home tab and the unread message count. Component state can't hold these values, because the tabs
 * remount when the navigation stack is reset after a booking.
 */
export const TabSpace = defineModel({ tab: 0, unread: 0, turn: 0 }, (set, get) => ({
  show: (tab: number) => set({ tab }),
  renew: () => set({ turn: get().turn + 1 }),
  count: (unread: number) => set({ unread }),
  shown: () => get().tab,
}));

/**
 * The launch parameters can request a screen, which must open only once. `takeLaunch` therefore returns true only on
 * its first call.
 */
const LaunchSpace = defineModel({ isTaken: false }, (set, get) => ({
  takeLaunch() {
    const { isTaken } = get();
    // `isTaken` is kept out of `TabSpace` so that this update doesn't re-render the tabs.
    set({ isTaken: true });
    return !isTaken;
  },
}));
export const takeLaunch = (service: Service) => LaunchSpace.actionsFor(service).takeLaunch();

/**
 * Calls `reload` whenever the user presses the 网络诊室 (consultation rooms) or 我的就诊 (my visits) tab.
 * `turn` counts these presses.
 */
export function useTabPress(reload: () => void) {
  const { turn } = TabSpace.use();
  const known = useRef(turn);
  const renew = useEffectEvent(reload);
  useEffect(() => {
    if (known.current !== turn) renew();
    known.current = turn;
  }, [turn]);
}

/** Index of the tab from which consultations are booked. */
export const BOOKING = 0;

const names = ['AppointmentRevisitPage', 'NetworkConsultRoomPage', 'MyRevisitPage', 'MinePage'];

/** Returns the page name under which a tab is reported to usage analytics. Each tab counts as a separate page. */
export const tabPageName = (service: Service, tab = TabSpace.actionsFor(service).shown()) =>
  `RN_${service.features}_${names[tab]}`;
