import { useEffect, useEffectEvent, useRef } from 'react';
import type { Service } from '../../trelliskit/service';
import { defineModel } from '../../trelliskit/service/model';

/**
 * Holds the selected home tab and the unread message count. Component state can't hold these values, because the tabs
 * remount when the navigation stack is reset after a booking.
 */
export const tabStore = defineModel({ tab: 0, unreadCount: 0, pressCount: 0 }, (set, get) => ({
  select: (tab: number) => set({ tab }),
  countPress: () => set({ pressCount: get().pressCount + 1 }),
  setUnreadCount: (unreadCount: number) => set({ unreadCount }),
  selectedTab: () => get().tab,
}));

/**
 * The launch parameters can request a screen, which must open only once. `consumeLaunch` therefore returns true only on
 * its first call.
 */
const launchStore = defineModel({ isConsumed: false }, (set, get) => ({
  consumeLaunch() {
    const { isConsumed } = get();
    // `isConsumed` is kept out of `tabStore` so that this update doesn't re-render the tabs.
    set({ isConsumed: true });
    return !isConsumed;
  },
}));
export const consumeLaunch = (service: Service) => launchStore.actionsFor(service).consumeLaunch();

/**
 * Calls `reload` whenever the user presses the 网络诊室 (consultation rooms) or 我的就诊 (my visits) tab.
 * `pressCount` counts these presses.
 */
export function useTabPress(reload: () => void) {
  const { pressCount } = tabStore.use();
  const lastCount = useRef(pressCount);
  const onPress = useEffectEvent(reload);
  useEffect(() => {
    if (lastCount.current !== pressCount) onPress();
    lastCount.current = pressCount;
  }, [pressCount]);
}

/** Index of the tab from which consultations are booked. */
export const BOOKING_TAB = 0;

const pageNames = ['AppointmentRevisitPage', 'NetworkConsultRoomPage', 'MyRevisitPage', 'MinePage'];

/** Returns the page name under which a tab is reported to usage analytics. Each tab counts as a separate page. */
export const tabPageName = (service: Service, tab = tabStore.actionsFor(service).selectedTab()) =>
  `RN_${service.features}_${pageNames[tab]}`;
