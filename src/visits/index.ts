import type { Fields } from '../trelliskit/rules/json';
import { lazyScreens } from '../trelliskit/screens/lazy';
import type { Routes } from '../trelliskit/screens/navigation';
import type { TreatingDoctor } from './doctors/doctor';

export { documentKindsOf, parseVisit, type VisitSummary, visitTypeColorOf } from './visit';

declare module '../trelliskit/screens/navigation' {
  interface Screens {
    /**
     * `visit` is the visit's data, not yet parsed. `showsInvitations` allows the screen to show two prompts: one to
     * rate the visit, and one to fill in the inpatient follow-up form.
     */
    VisitRecord: { visit: Fields; showsInvitations?: boolean };
    MyDoctorPage: undefined;
    VisitListPage: TreatingDoctor;
  }
}

const visitScreen = lazyScreens(() => import('./detail/screens'));
const doctorScreen = lazyScreens(() => import('./doctors/screens'));

/**
 * The route of the visit details screen. That screen opens the visit's documents in the report viewer, so a service
 * that uses `visitRoutes` also needs `reportRoutes`.
 */
export const visitRoutes = { VisitRecord: visitScreen('VisitRecordPage') } satisfies Routes;

export const doctorRoutes = {
  MyDoctorPage: lazyScreens(() => import('./doctors/MyDoctorPage'))('MyDoctorPage'),
  VisitListPage: doctorScreen('VisitListPage'),
} satisfies Routes;
