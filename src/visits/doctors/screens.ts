export { MyDoctorPage } from './MyDoctorPage';
export { VisitListPage } from './VisitListPage';
