import { type MemberInfo, patientRoutes } from '../patients';
import { originalPrescriptionRoutes, reportRoutes } from '../reports';
import { picturePage } from '../trelliskit/photos/route';
import type { Fields } from '../trelliskit/rules/json';
import { screensOf } from '../trelliskit/screens/lazy';
import type { Routes } from '../trelliskit/screens/navigation';
import type { ChatModel } from '../trelliskit/with-host/chat';
import type { Department } from './doctors/departments';
import type { BookingKind, DoctorProfile } from './doctors/doctor';
import type { ScheduleSlot } from './doctors/schedule';
import type { VisitAsked } from './records/visitReports';

export { relatedRecords } from './application/records';
export { diagnosisOf } from './diagnosis';
export { choosingEndpoints, consultEndpoints } from './endpoints';
export { tabPageName } from './home/tabSpace';
export { useMissing } from './members/missing';
export { consults } from './operations';

interface RecordsAsked {
  visit: VisitAsked;
  /** Who wants the records; nothing where they are only looked at. */
  sourceModule?: string;
  onlyShown?: boolean;
}

/** How a booking began, which all of its screens hand on. */
interface Booking {
  titleName?: string;
  isFamousDoctors?: BookingKind;
}

declare module '../trelliskit/screens/navigation' {
  interface Screens {
    /** Gets the chosen member, or nothing when the earlier choice no longer holds. */
    SelectCounseltantsPage: { callBack(member?: MemberInfo): void };
    CreateNewCounseltantPage: Screens['CreateMemberPage'];
    /** `callBack`: the member may have changed, so an earlier choice no longer holds. */
    EditCounseltantInfoPage: { item: MemberInfo; callBack(): void };
    /** The form that opens it hears the choice as the event "接收病历". A host that opens it names all in the launch record. */
    RootRecord: { pid?: string; sourceModule?: string; acidAssay?: string } | undefined;
    SelectReport: RecordsAsked;
    InternetSelectReport: RecordsAsked;

    MyTabNavigator: undefined;
    DepartmentListPage: Booking | undefined;
    SearchDepartmentListPage: Booking;
    DoctorListPage: (Booking & { item?: Department }) | undefined;
    SearchDoctorListPage: { isFamousDoctors?: BookingKind } | undefined;
    MyDoctorListPage: undefined;
    DoctorDetailPage: { dUserId: string; isFamousDoctors?: BookingKind };
    DoctorIntroducePage: { dUserId: string };
    ScanQueryCodePage: undefined;
    ScanWebViewPage: { scanResult: string };
    SubmitAppointmentPage: { docDetailInfo: DoctorProfile; visitInfo: ScheduleSlot; price: string };
    /** A page of the platform to fill in; `done` gets what it has told. */
    Questionnaire: {
      title: string;
      address: string;
      /** Its answers are kept already: leaving loses nothing. */
      filled: boolean;
      /** For a page that wants to know the patient. */
      patientInfo?: Fields;
      done(told: Fields): void;
    };
    PaymentAppointmentPage: {
      docDetailInfo: Pick<
        DoctorProfile,
        'dUserId' | 'price' | 'realName' | 'userTitle' | 'deptName' | 'hospitalName' | 'headIcon'
      >;
      /** Of a booking that goes on; an order from a list has none. */
      visitInfo?: ScheduleSlot;
      chatModel: ChatModel;
      consultOrderId: string;
      payOutTimeTotal: number;
      visitTime: string;
    };
    MyRevisitPage: undefined;
    /** An order from a list, or only its id. */
    VisitInfoDetailPage: { infoDetail: ChatModel & { furthConsultOrderId: string } };
    RevisitInfoDetailPage: { infoDetail: { furthConsultOrderId: string } };
  }
}

const choosing = screensOf(() => import('./choosing'));
const screen = screensOf(() => import('./screens'));

/** For whom something is booked, and which earlier records go along: the same for doctors and nurses. */
export const choosingRoutes = {
  SelectCounseltantsPage: choosing('SelectCounseltantsPage'),
  CreateMemberPage: patientRoutes.CreateMemberPage,
  PrivacyPolicyAge: patientRoutes.PrivacyPolicyAge,
  CreateNewCounseltantPage: choosing('CreateNewCounseltantPage'),
  EditCounseltantInfoPage: choosing('EditCounseltantInfoPage'),
  RootRecord: choosing('RootRecord'),
  SelectReport: choosing('SelectReport'),
  InternetSelectReport: choosing('SelectReport'),
  ...reportRoutes,
  ...originalPrescriptionRoutes,
} satisfies Routes;

export const questionnaireRoutes = { Questionnaire: screen('Questionnaire') } satisfies Routes;

export const consultRoutes = {
  MyTabNavigator: screen('MyTabNavigator'),
  DepartmentListPage: screen('DepartmentListPage'),
  SearchDepartmentListPage: screen('SearchDepartmentListPage'),
  DoctorListPage: screen('DoctorListPage'),
  SearchDoctorListPage: screen('SearchDoctorListPage'),
  MyDoctorListPage: screen('MyDoctorListPage'),
  DoctorDetailPage: screen('DoctorDetailPage'),
  DoctorIntroducePage: screen('DoctorIntroducePage'),
  ScanQueryCodePage: screen('ScanQueryCodePage'),
  ScanWebViewPage: screen('ScanWebViewPage'),
  SubmitAppointmentPage: screen('SubmitAppointmentPage'),
  ...questionnaireRoutes,
  PaymentAppointmentPage: screen('PaymentAppointmentPage'),
  MyRevisitPage: screen('VisitsAbovePage'),
  VisitInfoDetailPage: screen('VisitInfoDetailPage'),
  RevisitInfoDetailPage: screen('RevisitInfoDetailPage'),
  PreviewPicturePage: picturePage,
  ...choosingRoutes,
} satisfies Routes;
