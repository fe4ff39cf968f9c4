export { DeptDetailPage, DoctorInfoDetailPage } from './experts/details';
export { ExpertsPage } from './experts/ExpertsPage';
export { HospitalIntroducePage } from './introduction/HospitalIntroducePage';
export { NotifyPushPage } from './notices/NotifyPushPage';
export { DoctorHomePage } from './schedule/DoctorHomePage';
export { SpecialistTeamPage } from './schedule/SpecialistTeamPage';
export { VisitInfoRootPage } from './schedule/VisitInfoRootPage';
export { OperationStatePage } from './surgery/OperationStatePage';
