import { defineModel } from '../../trelliskit/screens/model';
import { session } from '../../trelliskit/session';

/** Which of the first screens is shown, and how many messages wait there: the screens are made anew after a booking. */
export const TabSpace = defineModel({ tab: 0, unread: 0, launched: false }, (set, get) => ({
  show: (tab: number) => set({ tab }),
  count: (unread: number) => set({ unread }),
  shown: () => get().tab,
  /** Whether the service has just been launched; asked a second time, it no longer has. */
  takeLaunch() {
    const { launched } = get();
    set({ launched: true });
    return !launched;
  },
}));

const names = ['AppointmentRevisitPage', 'NetworkConsultRoomPage', 'MyRevisitPage', 'MinePage'];

/** Usage reports know each of them as a page of its own. */
export const tabPageName = (tab = TabSpace.shown()) => `RN_${session.features}_${names[tab]}`;
