import { defineModel } from '../../trelliskit/screens/model';
import { session } from '../../trelliskit/session';

/** Which of the first screens is shown. */
export const TabSpace = defineModel({ tab: 0 }, (set, get) => ({
  show: (tab: number) => set({ tab }),
  shown: () => get().tab,
}));

const names = ['AppointmentRevisitPage', 'NetworkConsultRoomPage', 'MyRevisitPage', 'MinePage'];

/** Usage reports know each of them as a page of its own. */
export const tabPageName = (tab = TabSpace.shown()) => `RN_${session.features}_${names[tab]}`;
