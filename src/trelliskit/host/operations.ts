type Json = Record<string, unknown>;

/** One or two visits or reports that go along with a consultation or a nursing order. */
export type MedicalRecordSelection = readonly {
  type: 'visiteRecord' | 'reportRecord';
  appName?: unknown;
  visitDic: Json;
}[];

/**
 * The root in front asks for these. The host unmounts it on "popView", "popRootView" and "loginOutAction", and also when
 * Android's back key reaches the activity (`invokeDefaultOnBackPressed`), as it does from most first screens. A service
 * may be opened above another: the covered one goes on, but asks for nothing that would show or close something until
 * the host has unmounted the upper one. In front is the root that the user has touched last, or that has started since.
 * One that is started ahead isn't, as long as its view has no size: keep it out of the layout (`View.GONE`) or out of the
 * window until it is shown.
 */
interface Running {
  /** Close the service: "popView_push" when a push message had opened it, else nothing, "popView" or the reason. */
  popView: string | null;
  /** Close the service together with the host's screens that led to it. */
  popRootView: 'popView' | 'popView_push';
  /** The online hospital's first screen is there: take the host's own spinner away. */
  hideLoadView: '' | 'popView_push';
  /**
   * The ticket is no longer valid; with the platform's message. The service only shows what hasn't come: the host tells
   * the user, closes every service and has them sign in. It may hear this several times. A service that it leaves open
   * asks the platform for nothing until the user touches it.
   */
  ticketError: string;
  /** The account has signed in elsewhere; the same. Reports say this of a ticket that is no longer valid, too. */
  singleAppLogin: string;
  /** Show a short message (iOS hosts without `showOnlyMsg`). */
  hud: string;
}

interface AccountAndMembers {
  /** The account has another phone number. */
  changeMobile: string;
  /** Sign the user out: the host closes every service, and takes over. Those of the account ask for nothing more. */
  loginOutAction: 'loginOutAction';
  /** Send the SMS code by the host's own means; with what the platform answered. */
  sendMobileMessage: Json;
  /** Open the host's feedback. */
  feedBack: 'feedBack';
  /** The member chosen in selection mode. */
  selectedOne: Json;
  /** A member was added (the member), changed, or deleted (VOMAR: with the number of the member's card). */
  changeMemberInfoList: Json | 'changeMember' | 'deleteMember';
  /** Whether the account's holder is among the members: "1" or "0". */
  judgeWhetherThereIsSelf: { isHaveSelf: string };
  /** A card was bound ("增加医疗卡") or deleted (VOMAR: with its number). */
  addOrDeleteCard: '增加医疗卡' | '删除医疗卡' | { cardNo: string };
  /** Another default patient: the member. */
  resetDefaultPatient: Json;
  /** Open the host's own first-visit registration. */
  gotoH5FirstVisitRegistration: { serviceCode: string };
}

/** A report as the platform lists it, with all that it says of it. Any field may be missing. */
export interface ListedReport {
  /** Who asks the platform for the report says these. */
  hospitalNo?: string | number;
  patientId?: string;
  visitId?: string;
  reportNo?: string;
  /** "1" laboratory, "2" examination, "4" pathology, "5" prescription, "6" medical record, "7" physical examination. */
  reportType?: string | number;
  reportName?: string;
  [more: string]: unknown;
}

interface Reports {
  /** Share a report. */
  ShareReport: {
    sharePlat: 'wechat' | 'wechatCircle' | 'QQ' | 'mail';
    addShareReportParms: ListedReport;
  };
  /** Show a report's images in the host's own viewer. */
  dcmScan: ListedReport;
  /** Show how a laboratory report's values have moved over time. */
  IndexTracking: ListedReport;
  /** Evaluate the doctors of `parmas`; `RnPage` "notEvaluate" declines. Answered by "reportVoteSuccess". */
  Evaluate: Json;
  /** Fill in the form that follows a stay, for the visit in `parmas`. Answered by "reportFollowUpSuccess". */
  FollowUp: { RnPage: 'visiteRecord'; parmas: Json };
  /** The doctor whose visits are listed, for sharing them. */
  sendShareParms: Json;
  /** Open a talk with a pharmacist about the patient of the launch field `patient_Info`. */
  Pharmacist_Consult: unknown;
  /** Records chosen for a consultation that the host runs itself. */
  consultCallback: MedicalRecordSelection;
}

/** Screens pay through `usePayment`. */
export interface Payments {
  /** Pay for a consultation: its order's id. */
  weixinAppointment: string;
  /** Pay for a prescription: its order's id. */
  weixinPrescription: string;
  alipayPrescription: string;
  /** Pay for tests and examinations: their order's id. */
  weixinInspection: string;
  alipayInspection: string;
  /** Pay for home nursing. */
  weixinNurService: NursePayRequest;
  alipayNurService: NursePayRequest;
}

export interface NursePayRequest {
  orderId: string;
  /** "1" for the order itself, "2" for what came on top. */
  costType: string;
  payAmount: string | number;
  serviceCode: '10185';
}

/** A consultation's order, with all else that the system knows of it. */
export interface ConsultRoom {
  /** The order's id. */
  consultBillId: string;
  /** The doctor, as far as he is known: name, title, picture and id. */
  doctorName?: string;
  realName?: string;
  userTitle?: string;
  doctorUserUrl?: string;
  dUserId?: string;
  /** "1": the order has just been paid. */
  isPayStatus?: string;
  [more: string]: unknown;
}

/** Where a room is entered from: 3 a booking, 4 the payment of an earlier one, 5 the orders. */
interface EnteredRoom extends ConsultRoom {
  activityType: 3 | 4 | 5;
}

/** Screens enter the chat through `with-host/chat`. */
interface Chat {
  /** Open the consultation room of an order (Android, and iOS hosts without `RnPushNative`). */
  rongSubsequent: EnteredRoom;
  /** Open the evaluation of a consultation (the same). */
  patient_vote: EnteredRoom;
}

/** Screens use `with-host/places`. */
interface Places {
  /** Find out the position, for the pharmacies nearby (iOS). */
  getLocationInfoOnly: '';
  /** Find out the position (Android); answered by the event of the same name. */
  getLocationInfo: '';
  /** Look for places; answered by the event of the same name. */
  getPOISearchList: PlaceSearch;
  /** Show the way to a drugstore (Android). */
  callDrugStoreMap: Json;
  /** Show the way to a place, in the map application that the user then picks (iOS). */
  callMap: MapLaunchRequest;
  /** The same in the chosen application (Android). */
  callMapWithLocation: MapLaunchRequest;
  /** Call a number: "tel:" and the number (iOS). */
  callPhone: string;
  /** Open a web address (iOS). */
  linkUrl: string;
}

export interface PlaceSearch {
  /** From 1. */
  page: number;
  /** "0" looks around the position, "1" for the keyword. */
  type: '0' | '1';
  city: string;
  keywords: string;
  latitude: string;
  longitude: string;
}

export interface MapLaunchRequest {
  destination: string;
  /** Each map has coordinates of its own. */
  location: Record<'baidu' | 'gaode' | 'tencent', { lat?: string; lon?: string }>;
  selectedMap: '' | 'baidu' | 'gaode' | 'tencent';
}

/** Screens use `photos`. */
interface Photos {
  /** Show pictures in full, to zoom and to turn (iOS). */
  browsePhotos: { photos: readonly { attachUrl: string }[]; currentPage: number };
  /** Take photos of records; answered by "sendImgsToRN". */
  openCamera: 'openCamera';
  /** Take a photo (Android); answered by "RntakePicture". The names of these two are the wrong way round. */
  NativeChoosePicture: '';
  /** Pick pictures from the album (Android); answered by "RntakePicture". */
  NativeCamera: '';
  /** Photograph a certificate (Android); answered by "fristVisitBase". */
  creamIdcard: CertificateCameraRequest;
}

export interface CertificateCameraRequest {
  /** "0" for the front of an ID card, "1" for its back, "2" for any other certificate. */
  cardType: '0' | '1' | '2';
  /** The certificate's name, for others than ID cards. */
  cardName: string;
}

interface Meters {
  /** Connect the meter for blood pressure ("1") or blood sugar ("2"); each reading comes as an event. */
  BluetoothLink: '1' | '2';
}

/**
 * What the system asks of the host through `TaveloApp.operateNative(operation, argument)`.
 * The argument always arrives as text; a record as its JSON.
 *
 * The system can't know what a host leaves out: the buttons for these operations stay, and do nothing then. So a host
 * opens a service when it has what the service asks for.
 */
export interface HostOps
  extends Running,
    AccountAndMembers,
    Reports,
    Payments,
    Chat,
    Places,
    Photos,
    Meters {}

/** With these a service asks to be closed. */
export const closingOps: readonly (keyof HostOps)[] = ['popView', 'popRootView', 'loginOutAction'];

/** With these the platform's refusal of an account's ticket reaches the host. */
export const refusalOps: readonly (keyof HostOps)[] = ['ticketError', 'singleAppLogin'];

/** These show nothing and close nothing: the host hears them at once, whatever is in front. */
export const quietOps: readonly (keyof HostOps)[] = [
  'hideLoadView',
  'ticketError',
  'singleAppLogin',
  'changeMobile',
  'loginOutAction',
  'sendMobileMessage',
  'changeMemberInfoList',
  'judgeWhetherThereIsSelf',
  'addOrDeleteCard',
  'resetDefaultPatient',
  'getLocationInfoOnly',
  'getLocationInfo',
  'getPOISearchList',
];
