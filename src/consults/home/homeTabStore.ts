import { useEffect, useEffectEvent, useRef } from 'react';
import type { Service } from '../../trelliskit/service';
import { defineModel } from '../../trelliskit/service/model';

/**
 * Holds the selected home tab and the unread message count. Component state can't hold these values, because the tabs
 * remount when the navigation stack is reset after a booking. `unreadCount` is undefined until the host sends a count.
 */
export const homeTabStore = defineModel(
  { tabIndex: 0, unreadCount: undefined as number | undefined, pressCount: 0 },
  (set, get) => ({
    select: (tabIndex: number) => set({ tabIndex }),
    countPress: () => set({ pressCount: get().pressCount + 1 }),
    setUnreadCount: (unreadCount: number) => set({ unreadCount }),
    getSelectedIndex: () => get().tabIndex,
  }),
);

/**
 * The launch parameters can request a screen, which must open only once. `consumeLaunchRequest` therefore returns true
 * only on its first call.
 */
const launchRequestStore = defineModel({ isConsumed: false }, (set, get) => ({
  consumeLaunchRequest() {
    const { isConsumed } = get();
    // `isConsumed` is kept out of `homeTabStore` so that this update doesn't re-render the tabs.
    set({ isConsumed: true });
    return !isConsumed;
  },
}));
export const consumeLaunchRequest = (service: Service) =>
  launchRequestStore.actionsFor(service).consumeLaunchRequest();

/**
 * Calls `reload` whenever the user presses the 网络诊室 (consultation rooms) or 我的就诊 (my visits) tab.
 * `pressCount` counts these presses.
 */
export function useTabPress(reload: () => void) {
  const { pressCount } = homeTabStore.use();
  const lastPressCount = useRef(pressCount);
  const onPress = useEffectEvent(reload);
  useEffect(() => {
    if (lastPressCount.current !== pressCount) onPress();
    lastPressCount.current = pressCount;
  }, [pressCount]);
}

export const BOOKING_TAB_INDEX = 0;
export const VISITS_TAB_INDEX = 2;
export const isVisitsTabSelected = (service: Service) =>
  homeTabStore.actionsFor(service).getSelectedIndex() === VISITS_TAB_INDEX;

const pageNames = ['AppointmentRevisitPage', 'NetworkConsultRoomPage', 'MyRevisitPage', 'MinePage'];

/** Returns the page name under which a tab is reported to usage analytics. Each tab counts as a separate page. */
export const tabPageNameOf = (
  service: Service,
  tabIndex = homeTabStore.actionsFor(service).getSelectedIndex(),
) => `RN_${service.features}_${pageNames[tabIndex]}`;
