import { choosingRoutes } from '../choosing';
import { picturePage } from '../trelliskit/photos/route';
import { lazyScreens } from '../trelliskit/screens/lazy';
import type { Routes } from '../trelliskit/screens/navigation';
import type { ChatModel } from '../trelliskit/with-host/chat';
import type { Department } from './doctors/departments';
import type { BookingKind, DoctorProfile } from './doctors/doctor';
import type { ScheduleSlot } from './doctors/schedule';

export { consultEndpoints } from './endpoints';
export { isVisitsTabSelected, tabPageNameOf } from './home/homeTabStore';

/** The screen title and the kind of doctor to book. The department screens pass both on to the doctor list. */
interface BookingParams {
  titleName?: string;
  isFamousDoctors?: BookingKind;
}

declare module '../trelliskit/screens/navigation' {
  interface Screens {
    MyTabNavigator: undefined;
    DepartmentListPage: BookingParams | undefined;
    SearchDepartmentListPage: BookingParams;
    /**
     * `launched` is true if the launch parameter `isNucleicAcidAssay` opened this screen, to book a nucleic acid test.
     * In that case, going back closes the service.
     */
    DoctorListPage: (BookingParams & { item?: Department; launched?: boolean }) | undefined;
    SearchDoctorListPage: { isFamousDoctors?: BookingKind } | undefined;
    MyDoctorListPage: undefined;
    DoctorDetailPage: { dUserId: string; isFamousDoctors?: BookingKind };
    DoctorIntroducePage: { dUserId: string };
    ScanQueryCodePage: undefined;
    ScanWebViewPage: { scanResult: string };
    /** `visitInfo` is the reserved appointment slot, with its `reserveId`. `price` is the price of this slot. */
    SubmitAppointmentPage: { docDetailInfo: DoctorProfile; visitInfo: ScheduleSlot; price: string };
    PaymentAppointmentPage: {
      docDetailInfo: Pick<
        DoctorProfile,
        'dUserId' | 'price' | 'realName' | 'userTitle' | 'deptName' | 'hospitalName' | 'headIcon'
      >;
      /** The appointment slot that is being booked. Omitted when the user pays for an existing order. */
      visitInfo?: ScheduleSlot;
      chatModel: ChatModel;
      consultOrderId: string;
      payOutTimeTotal: number;
      /** The time when the payment period of an existing order ends, in milliseconds. */
      paymentDeadline?: number;
      visitTime: string;
    };
    MyRevisitPage: undefined;
    /** `infoDetail` is an order from a list, or an object with only the order's ID. */
    VisitInfoDetailPage: {
      infoDetail: ChatModel & { furthConsultOrderId: string };
      paymentDeadline?: number;
    };
    RevisitInfoDetailPage: { infoDetail: { furthConsultOrderId: string } };
  }
}

const consultScreen = lazyScreens(() => import('./screens'));

/**
 * The screens for booking and attending consultations. The booking tab (`AppointmentRevisitPage`) asks the user to
 * accept the terms. A service that opens a booking without this tab must do so itself (`askForRevisitConsent`).
 */
export const consultRoutes = {
  MyTabNavigator: lazyScreens(() => import('./home/tabs'))('MyTabNavigator'),
  DepartmentListPage: consultScreen('DepartmentListPage'),
  SearchDepartmentListPage: consultScreen('SearchDepartmentListPage'),
  DoctorListPage: consultScreen('DoctorListPage'),
  SearchDoctorListPage: consultScreen('SearchDoctorListPage'),
  MyDoctorListPage: consultScreen('MyDoctorListPage'),
  DoctorDetailPage: consultScreen('DoctorDetailPage'),
  DoctorIntroducePage: consultScreen('DoctorIntroducePage'),
  ScanQueryCodePage: consultScreen('ScanQueryCodePage'),
  ScanWebViewPage: consultScreen('ScanWebViewPage'),
  SubmitAppointmentPage: consultScreen('SubmitAppointmentPage'),
  PaymentAppointmentPage: consultScreen('PaymentAppointmentPage'),
  MyRevisitPage: consultScreen('MyRevisitPage'),
  VisitInfoDetailPage: consultScreen('VisitInfoDetailPage'),
  RevisitInfoDetailPage: consultScreen('RevisitInfoDetailPage'),
  PreviewPicturePage: picturePage,
  ...choosingRoutes,
} satisfies Routes;
