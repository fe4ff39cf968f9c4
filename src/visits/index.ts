import type { Fields } from '../trelliskit/rules/json';
import { screensOf } from '../trelliskit/screens/lazy';
import type { Routes } from '../trelliskit/screens/navigation';
import type { TreatingDoctor } from './doctors/doctor';

export { colorOfVisit, documentKinds, readVisit, type VisitSummary } from './visit';

declare module '../trelliskit/screens/navigation' {
  interface Screens {
    /** A visit as it came. `invites`: to evaluate it, and to fill in the form that follows a stay. */
    VisitRecord: { visit: Fields; invites?: boolean };
    MyDoctorPage: undefined;
    VisitListPage: TreatingDoctor;
  }
}

const visit = screensOf(() => import('./detail/screens'));
const doctor = screensOf(() => import('./doctors/screens'));

/** A visit with its documents, which the routes of reports show. */
export const visitRoutes = { VisitRecord: visit('VisitRecordPage') } satisfies Routes;

export const doctorRoutes = {
  MyDoctorPage: screensOf(() => import('./doctors/MyDoctorPage'))('MyDoctorPage'),
  VisitListPage: doctor('VisitListPage'),
} satisfies Routes;
