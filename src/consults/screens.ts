export { SubmitAppointmentPage } from './application/SubmitAppointmentPage';
export { DepartmentListPage, SearchDepartmentListPage } from './doctors/DepartmentListPage';
export { DoctorDetailPage, DoctorIntroducePage } from './doctors/DoctorDetailPage';
export { DoctorListPage, MyDoctorListPage, SearchDoctorListPage } from './doctors/DoctorListPage';
export { ScanQueryCodePage, ScanWebViewPage } from './doctors/ScanQueryCodePage';
export { PaymentAppointmentPage } from './payment/PaymentAppointmentPage';
export { MyRevisitPage } from './rooms/MyRevisitPage';
export { RevisitInfoDetailPage } from './rooms/RevisitInfoDetailPage';
export { VisitInfoDetailPage } from './rooms/VisitInfoDetailPage';
