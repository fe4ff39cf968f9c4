import { reportRoutes } from '../reports';
import { textOf } from '../trelliskit/rules/json';
import { lazyScreens } from '../trelliskit/screens/lazy';
import type { Routes, RouteTarget } from '../trelliskit/screens/navigation';
import type { LaunchParameters, Service } from '../trelliskit/service';
import { type DischargeDrug, type DischargeStay, launchStayOf, parseStay } from './discharge/records';
import type { ExpertDepartment, ExpertDoctor } from './experts/ExpertsPage';
import type { SpecialDrug } from './guide/drug';
import { hasMedicationGuideColor, MEDICATION_GUIDE_COLOR } from './rules';
import type { Clinic, DutyDoctor } from './schedule/records';

export {
  dischargeEndpoints,
  expertEndpoints,
  medicationGuideEndpoints,
  qunorScheduleEndpoints,
  scheduleEndpoints,
  surgeryEndpoints,
} from './endpoints';
export { usesQunorScheduleApi } from './rules';

declare module '../trelliskit/screens/navigation' {
  interface Screens {
    /** Several services use `Root` or `RootPage` as the route name of their first screen. */
    Root: undefined;
    RootPage: undefined;
    OperationState: undefined;
    NotifyPushPage: undefined;
    SpecialistTeamPage: { item: Clinic; firstDeptName: string };
    DoctorHomePage: { item: DutyDoctor; deptName: string; firstDeptName: string };
    /** `name` is the patient's name. */
    OutHospitalInfoPage: { item: DischargeStay; name: string };
    UsageDetailPage: { item: DischargeDrug };
    UsageDiscription: { html: string };
    MedicationGuide: undefined;
    SearchMedication: undefined;
    SpecialDrugDetail: { listItem: SpecialDrug };
    DeptDetailPage: { item: ExpertDepartment };
    DoctorInfoDetailPage: { item: ExpertDoctor };
  }
}

const screen = lazyScreens(() => import('./screens'));

export const introductionRoutes = { Root: screen('HospitalIntroducePage') } satisfies Routes;
export const surgeryRoutes = { OperationState: screen('OperationStatePage') } satisfies Routes;
export const noticeRoutes = { NotifyPushPage: screen('NotifyPushPage') } satisfies Routes;
export const scheduleRoutes = {
  RootPage: lazyScreens(() => import('./schedule/VisitInfoRootPage'))('VisitInfoRootPage'),
  SpecialistTeamPage: screen('SpecialistTeamPage'),
  DoctorHomePage: screen('DoctorHomePage'),
} satisfies Routes;
export const expertRoutes = {
  RootPage: lazyScreens(() => import('./experts/ExpertsPage'))('ExpertsPage'),
  DoctorInfoDetailPage: screen('DoctorInfoDetailPage'),
  DeptDetailPage: screen('DeptDetailPage'),
} satisfies Routes;

export const dischargeRoutes = {
  RootPage: lazyScreens(() => import('./discharge/DischargeStayListPage'))('DischargeStayListPage'),
  OutHospitalInfoPage: screen('OutHospitalInfoPage'),
  UsageDetailPage: screen('UsageDetailPage'),
  UsageDiscription: reportRoutes.UsageDiscriptionsPage,
  PDFDisplayPage: reportRoutes.PDFDisplayPage,
} satisfies Routes;

/**
 * Some hosts show their own list of hospital stays and pass the selected stay at launch. Returns the route to that
 * stay's page, or `undefined` if the host passed no stay.
 */
export function initialDischargeRouteOf(launch: LaunchParameters): RouteTarget | undefined {
  const stay = launchStayOf(launch);
  if (!Object.keys(stay).length) return undefined;
  return { name: 'OutHospitalInfoPage', params: { item: parseStay(stay), name: textOf(launch.name) } };
}

export const medicationGuideRoutes = {
  MedicationGuide: lazyScreens(() => import('./guide/MedicationGuidePage'))('MedicationGuidePage'),
  SearchMedication: screen('SearchMedication'),
  SpecialDrugDetail: screen('SpecialDrugDetail'),
} satisfies Routes;

export const applyMedicationGuideColor = (service: Service) => {
  if (hasMedicationGuideColor(service))
    service.theme = {
      ...service.theme,
      mainColor: MEDICATION_GUIDE_COLOR,
      secondaryColor: MEDICATION_GUIDE_COLOR,
    };
};
