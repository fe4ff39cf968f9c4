import { screensOf } from '../trelliskit/screens/lazy';
import type { Routes } from '../trelliskit/screens/navigation';
import type { ExpertDepartment, ExpertDoctor } from './experts/ExpertsPage';
import type { Clinic, DutyDoctor } from './schedule/records';

export {
  expertEndpoints,
  qunorScheduleEndpoints,
  scheduleEndpoints,
  surgeryEndpoints,
} from './endpoints';
export { hasQunorSchedule } from './rules';

declare module '../trelliskit/screens/navigation' {
  interface Screens {
    /** The first screen of several services. */
    Root: undefined;
    RootPage: undefined;
    OperationState: undefined;
    NotifyPushPage: undefined;
    SpecialistTeamPage: { item: Clinic; firstDeptName: string };
    DoctorHomePage: { item: DutyDoctor; deptName: string; firstDeptName: string };
    DeptDetailPage: { item: ExpertDepartment };
    DoctorInfoDetailPage: { item: ExpertDoctor };
  }
}

const screen = screensOf(() => import('./screens'));

export const introductionRoutes = { Root: screen('HospitalIntroducePage') } satisfies Routes;
export const surgeryRoutes = { OperationState: screen('OperationStatePage') } satisfies Routes;
export const noticeRoutes = { NotifyPushPage: screen('NotifyPushPage') } satisfies Routes;
export const scheduleRoutes = {
  RootPage: screen('VisitInfoRootPage'),
  SpecialistTeamPage: screen('SpecialistTeamPage'),
  DoctorHomePage: screen('DoctorHomePage'),
} satisfies Routes;
export const expertRoutes = {
  RootPage: screen('ExpertsPage'),
  DoctorInfoDetailPage: screen('DoctorInfoDetailPage'),
  DeptDetailPage: screen('DeptDetailPage'),
} satisfies Routes;
