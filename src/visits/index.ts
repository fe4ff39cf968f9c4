import type { Fields } from '../trelliskit/rules/json';
import { screensOf } from '../trelliskit/screens/lazy';
import type { Routes } from '../trelliskit/screens/navigation';
import type { TreatingDoctor } from './doctors/doctor';

export { colorOfVisit, documentKinds, readVisit, type VisitSummary } from './visit';

declare module '../trelliskit/screens/navigation' {
  interface Screens {
    /**
     * `visit` holds the visit's unparsed fields. If `invites` is true, the screen can invite the user to rate the visit
     * and to fill in the inpatient follow-up form.
     */
    VisitRecord: { visit: Fields; invites?: boolean };
    MyDoctorPage: undefined;
    VisitListPage: TreatingDoctor;
  }
}

const visit = screensOf(() => import('./detail/screens'));
const doctor = screensOf(() => import('./doctors/screens'));

/**
 * The route for a visit's details. A service must also include the report routes so that the user can open the visit's
 * documents.
 */
export const visitRoutes = { VisitRecord: visit('VisitRecordPage') } satisfies Routes;

export const doctorRoutes = {
  MyDoctorPage: screensOf(() => import('./doctors/MyDoctorPage'))('MyDoctorPage'),
  VisitListPage: doctor('VisitListPage'),
} satisfies Routes;
