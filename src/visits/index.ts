import type { Fields } from '../trelliskit/rules/json';
import { screensOf } from '../trelliskit/screens/lazy';
import type { Routes } from '../trelliskit/screens/navigation';
import type { TreatingDoctor } from './doctors/doctor';

export { colorOfVisit, documentKinds, readVisit, type VisitSummary } from './visit';

declare module '../trelliskit/screens/navigation' {
  interface Screens {
    /** `visit` is the visit exactly as received. `invites` enables the rating and inpatient follow-up invitations. */
    VisitRecord: { visit: Fields; invites?: boolean };
    MyDoctorPage: undefined;
    VisitListPage: TreatingDoctor;
  }
}

const visit = screensOf(() => import('./detail/screens'));
const doctor = screensOf(() => import('./doctors/screens'));

/** The route for a visit's details. Opening the visit's documents also requires the report routes. */
export const visitRoutes = { VisitRecord: visit('VisitRecordPage') } satisfies Routes;

export const doctorRoutes = {
  MyDoctorPage: screensOf(() => import('./doctors/MyDoctorPage'))('MyDoctorPage'),
  VisitListPage: doctor('VisitListPage'),
} satisfies Routes;
