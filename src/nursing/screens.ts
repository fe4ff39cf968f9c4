export { AgreementLetterPage } from './apply/AgreementLetterPage';
export { ReservationServicePage } from './apply/ReservationServicePage';
export { ChooseEvaluationRecordPage } from './assess/pages';
export { EvaluateNurseServicePage } from './care/EvaluateNurseServicePage';
export { NursingServiceRecordPage } from './care/NursingServiceRecordPage';
export { PayServiceViewPage } from './care/PayServiceViewPage';
export { ServiceDetailPage } from './care/ServiceDetailPage';
export { ServiceRecordListPage } from './care/ServiceRecordListPage';
export { SuccessApplication } from './care/SuccessApplication';
export { ChooseConsumablesPackagePage } from './charges/ChooseConsumablesPackagePage';
export {
  ChooseBasicPackagePage,
  ConsumablesPackageDetialPage,
  CostConsumablesPackageDetialPage,
  CostConsumablesPackagePage,
  SuppConsumablesPackageDetialPage,
} from './charges/pages';
export { NurServiceListPage } from './home/NurServiceListPage';
export { ServiceDescriptionPage } from './home/ServiceDescriptionPage';
