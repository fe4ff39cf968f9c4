import { choosingRoutes } from '../choosing';
import { healthViewRoutes } from '../measurements';
import { addressRoutes } from '../orders';
import type { MemberInfo } from '../patients';
import { picturePage } from '../trelliskit/photos/route';
import { lazyScreens } from '../trelliskit/screens/lazy';
import type { Routes } from '../trelliskit/screens/navigation';
import type { OptionalConsumablesChoice } from './apply/order';
import type { AssessmentRecord } from './assess/record';
import type { NursingOrder } from './care/order';
import type { NursingServiceInfo, NursingServiceItem } from './service';

export { nursingEndpoints } from './endpoints';

interface OrderSummary {
  orderId: string;
  serviceName: string;
}

declare module '../trelliskit/screens/navigation' {
  interface Screens {
    NurseMainRoot: undefined;
    NurServiceListPage: { item: { categoryId: string; categoryName: string } };
    ServiceDescriptionPage: { listItem: NursingServiceItem };
    ReservationServicePage: { serviceInfo: NursingServiceInfo };
    AgreementLetterPage: { callBack(): void } | undefined;
    ChooseEvaluationRecordPage: {
      patient: MemberInfo;
      chosen?: AssessmentRecord;
      callBack(selected: AssessmentRecord): void;
    };
    ChooseBasicPackagePage: { item: NursingServiceInfo; basicPrice: number };
    CostConsumablesPackagePage: { item: NursingServiceInfo };
    ChooseConsumablesPackagePage: {
      item: NursingServiceInfo;
      consumableArr: OptionalConsumablesChoice['consumableArr'];
      callBack(choice: OptionalConsumablesChoice): void;
    };
    PayServiceViewPage: { orderId: string; isFromSubmitPage?: '1' };
    SuccessApplication: { orderId: string };
    ServiceRecordListPage: undefined;
    ServiceDetailPage: { orderId: string };
    NursingServiceRecordPage: { recordId: string };
    EvaluateNurseServicePage: { params: NursingOrder };
    /**
     * `consumType` selects the consumables to list: 1 for the basic package, 2 for the optional package, 3 for extras
     * that are billed as a surcharge.
     */
    ConsumablesPackageDetialPage: { data: OrderSummary; consumType: number };
    /**
     * `consumType` selects the nursing procedures to list: 4 for the booked procedures, 5 for extras that are billed as
     * a surcharge.
     */
    CostConsumablesPackageDetialPage: { data: OrderSummary; consumType: number };
    SuppConsumablesPackageDetialPage: { data: OrderSummary };
    /** The screen with all members' nursing assessments. */
    RootPage: undefined;
  }
}

const screen = lazyScreens(() => import('./screens'));

export const nursingRoutes = {
  NurseMainRoot: lazyScreens(() => import('./home/NurseMainRoot'))('NurseMainRoot'),
  NurServiceListPage: screen('NurServiceListPage'),
  ServiceDescriptionPage: screen('ServiceDescriptionPage'),
  ReservationServicePage: screen('ReservationServicePage'),
  AgreementLetterPage: screen('AgreementLetterPage'),
  ChooseEvaluationRecordPage: screen('ChooseEvaluationRecordPage'),
  ChooseBasicPackagePage: screen('ChooseBasicPackagePage'),
  CostConsumablesPackagePage: screen('CostConsumablesPackagePage'),
  ChooseConsumablesPackagePage: screen('ChooseConsumablesPackagePage'),
  PayServiceViewPage: screen('PayServiceViewPage'),
  SuccessApplication: screen('SuccessApplication'),
  ServiceRecordListPage: screen('ServiceRecordListPage'),
  ServiceDetailPage: screen('ServiceDetailPage'),
  NursingServiceRecordPage: screen('NursingServiceRecordPage'),
  EvaluateNurseServicePage: screen('EvaluateNurseServicePage'),
  ConsumablesPackageDetialPage: screen('ConsumablesPackageDetialPage'),
  CostConsumablesPackageDetialPage: screen('CostConsumablesPackageDetialPage'),
  SuppConsumablesPackageDetialPage: screen('SuppConsumablesPackageDetialPage'),
  PreviewPicturePage: picturePage,
  ...addressRoutes,
  ...healthViewRoutes,
  ...choosingRoutes,
} satisfies Routes;

export const assessmentRoutes = {
  RootPage: lazyScreens(() => import('./assess/pages'))('AssessmentsPage'),
  PreviewPicturePage: picturePage,
} satisfies Routes;
