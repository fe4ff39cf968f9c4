import { type MemberInfo, patientRoutes } from '../patients';
import { originalPrescriptionRoutes, reportRoutes } from '../reports';
import type { MedicalRecordSelection } from '../trelliskit/host';
import type { Fields } from '../trelliskit/rules/json';
import { lazyScreens } from '../trelliskit/screens/lazy';
import type { Routes } from '../trelliskit/screens/navigation';
import type { DocumentsOfTypeParams } from './records/reportTypes';
import type { VisitQuery } from './records/visitReports';

export { choosingEndpoints } from './endpoints';
export { useMissingDataCheck } from './members/missingData';
export { useOpenVisit } from './records/openVisit';
export { joinDiagnosesAndReportNames, type RelatedRecord, toRelatedRecords } from './records/related';
export { loadPlatformToken } from './token';

/** Route parameters shared by the screens that list medical records. */
interface RecordScreenParams {
  /**
   * What the records are opened for: "1" for a form in this app, "2" or "" for viewing only, any other code for a form
   * in the host. Defaults to the launch parameter `sourceModule`.
   */
  sourceModule?: string;
}

interface DocumentScreenParams extends RecordScreenParams {
  /** Defaults to the visit in the launch parameter `rowData`. */
  visit?: VisitQuery;
}

interface VisitScreenParams extends RecordScreenParams {
  /** Defaults to the launch parameter of the same name. */
  pid?: string;
  /** "0" for a nucleic acid test, for which the screen has a different title. */
  acidAssay?: string;
  /**
   * Receives the records that the user selected. Before the call, the record list closes, together with any screens
   * opened from the list.
   */
  callBack?(selection: MedicalRecordSelection): void;
}

declare module '../trelliskit/screens/navigation' {
  interface Screens {
    /**
     * `callBack` receives the selected member. If the user edits a member, `callBack` is called with no argument. The
     * caller should then discard its selected member, whose details may be out of date.
     */
    SelectCounseltantsPage: { callBack(member?: MemberInfo): void };
    CreateNewCounseltantPage: Pick<NonNullable<Screens['CreateMemberPage']>, 'callBack'> | undefined;
    /** `callBack` tells the caller that its copy of the member's details may be out of date. */
    EditCounseltantInfoPage: { item: MemberInfo; callBack(): void };
    RootRecord: VisitScreenParams | undefined;
    /** A simpler version of the `RootRecord` picker, with two tabs: hospital visits and self-entered records. */
    SimpleVisitRecordTabList: VisitScreenParams | undefined;
    ReportClassPage: DocumentsOfTypeParams;
    SelectReport: DocumentScreenParams | undefined;
    InternetSelectReport: DocumentScreenParams | undefined;

    /** A questionnaire web page from the platform. `done` receives the message that the page posts on completion. */
    Questionnaire: {
      title: string;
      url: string;
      /**
       * True if the questionnaire has already been filled in. The user can then leave without a warning about lost
       * input.
       */
      filled: boolean;
      /** Patient details, for questionnaire pages that need them. */
      patientInfo?: Fields;
      done(message: Fields): void;
    };
  }
}

const choosingScreen = lazyScreens(() => import('./screens'));

/**
 * The screens in which the user selects a booking's patient and attaches medical records. Consultations and nursing
 * both use these screens.
 */
export const choosingRoutes = {
  SelectCounseltantsPage: choosingScreen('SelectCounseltantsPage'),
  CreateMemberPage: patientRoutes.CreateMemberPage,
  PrivacyPolicyAge: patientRoutes.PrivacyPolicyAge,
  CreateNewCounseltantPage: choosingScreen('CreateNewCounseltantPage'),
  EditCounseltantInfoPage: choosingScreen('EditCounseltantInfoPage'),
  RootRecord: choosingScreen('RootRecord'),
  SimpleVisitRecordTabList: choosingScreen('SimpleVisitRecordTabList'),
  ReportClassPage: choosingScreen('ReportClassPage'),
  SelectReport: choosingScreen('SelectReport'),
  InternetSelectReport: choosingScreen('SelectReport'),
  Questionnaire: choosingScreen('Questionnaire'),
  ...reportRoutes,
  ...originalPrescriptionRoutes,
} satisfies Routes;
