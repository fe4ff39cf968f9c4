import type { launchParameters } from '../trelliskit/host/launch';
import type { ServiceRoot } from '../trelliskit/screens/service';

type ServiceLoader = () => Promise<{ default: ServiceRoot }>;

/** The code loader for each `moduleName`. A service's code is loaded when the service is first opened. */
export const serviceLoaders: Record<string, ServiceLoader> = {
  bindCard: () => import('../services/bindCard'),
  Mine_ManageMember: () => import('../services/Mine_ManageMember'),
  ServiceAgreement: () => import('../services/PrivacyPolicy'),
  PrivacyPolicy: () => import('../services/PrivacyPolicy'),
  MyFeedBack: () => import('../services/MyFeedBack'),
  Mine_MyAccount: () => import('../services/Mine_MyAccount'),
  Med_VisitRecord: () => import('../services/Med_VisitRecord'),
  Mine_MyDoctor: () => import('../services/Mine_MyDoctor'),
  Scan_reports: () => import('../services/Scan_reports'),
  QueryCost: () => import('../services/QueryCost'),
  QueryPrice: () => import('../services/QueryPrice'),
  MyInvoice: () => import('../services/MyInvoice'),
  HealthRecord: () => import('../services/HealthRecord'),
  InternetHospital: () => import('../services/InternetHospital'),
  Prescription: () => import('../services/Prescription'),
  NurseService: () => import('../services/NurseService'),
  Mine_NurseEvaluate: () => import('../services/Mine_NurseEvaluate'),
  MedicineRecord: () => import('../services/MedicineRecord'),
  SelfCreateMedRecord: () => import('../services/SelfCreateMedRecord'),
  HospitalIntroduce: () => import('../services/HospitalIntroduce'),
  OperationState: () => import('../services/OperationState'),
  Mine_NotifyPush: () => import('../services/Mine_NotifyPush'),
  TigamOutHosBringMedical: () => import('../services/TigamOutHosBringMedical'),
  MedicationGuide: () => import('../services/MedicationGuide'),
  VisitInfo: () => import('../services/VisitInfo'),
  '10109': () => import('../services/10109'),
} satisfies Record<keyof typeof launchParameters, ServiceLoader>;
