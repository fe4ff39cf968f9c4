import { type MemberInfo, patientRoutes } from '../patients';
import { originalPrescriptionRoutes, reportRoutes } from '../reports';
import type { MedicalRecordSelection } from '../trelliskit/host';
import type { Fields } from '../trelliskit/rules/json';
import { screensOf } from '../trelliskit/screens/lazy';
import type { Routes } from '../trelliskit/screens/navigation';
import type { DocumentsOfType } from './records/reportTypes';
import type { VisitAsked } from './records/visitReports';

export { choosingEndpoints } from './endpoints';
export { useMissing } from './members/missing';
export { useOpenVisit } from './records/openVisit';
export { joinedDiagnosis, type RelatedRecord, relatedRecords } from './records/related';
export { loadToken } from './token';

/**
 * Route parameters of the screens that list medical records. `sourceModule` and `pid` default to the launch parameters
 * of the same names. `visit` defaults to the launch parameter `rowData`.
 */
interface RecordsAsked {
  /**
   * A code that identifies which feature asked the user to select records. If the code is empty or "2", the user can
   * only view the records.
   */
  sourceModule?: string;
}

interface DocumentsAsked extends RecordsAsked {
  visit?: VisitAsked;
}

interface VisitsAsked extends RecordsAsked {
  pid?: string;
  acidAssay?: string;
  /**
   * Receives the records that the user selected. It is called after the record list and any screens above the list have
   * closed.
   */
  callBack?(selection: MedicalRecordSelection): void;
}

declare module '../trelliskit/screens/navigation' {
  interface Screens {
    /**
     * `callBack` receives the selected member. It receives `undefined` after the user edits a member, so that the
     * caller can discard its earlier selection.
     */
    SelectCounseltantsPage: { callBack(member?: MemberInfo): void };
    CreateNewCounseltantPage: Pick<NonNullable<Screens['CreateMemberPage']>, 'callBack'> | undefined;
    /**
     * `callBack` is called when the member's details may have changed, so that the caller can discard its selection.
     */
    EditCounseltantInfoPage: { item: MemberInfo; callBack(): void };
    RootRecord: VisitsAsked | undefined;
    /** A simpler version of the `RootRecord` picker, with two tabs: hospital visits and self-entered records. */
    SimpleVisitRecordTabList: VisitsAsked | undefined;
    ReportClassPage: DocumentsOfType;
    SelectReport: DocumentsAsked | undefined;
    InternetSelectReport: DocumentsAsked | undefined;

    /** A questionnaire web page from the platform. `done` receives the message that the page posts on completion. */
    Questionnaire: {
      title: string;
      address: string;
      /** True if the answers are already saved, so leaving the page loses no input. */
      filled: boolean;
      /** Patient details, for questionnaire pages that need them. */
      patientInfo?: Fields;
      done(told: Fields): void;
    };
  }
}

const choosing = screensOf(() => import('./screens'));

/** Screens for selecting the patient of a booking and the records to attach. Shared by consultations and nursing. */
export const choosingRoutes = {
  SelectCounseltantsPage: choosing('SelectCounseltantsPage'),
  CreateMemberPage: patientRoutes.CreateMemberPage,
  PrivacyPolicyAge: patientRoutes.PrivacyPolicyAge,
  CreateNewCounseltantPage: choosing('CreateNewCounseltantPage'),
  EditCounseltantInfoPage: choosing('EditCounseltantInfoPage'),
  RootRecord: choosing('RootRecord'),
  SimpleVisitRecordTabList: choosing('SimpleVisitRecordTabList'),
  ReportClassPage: choosing('ReportClassPage'),
  SelectReport: choosing('SelectReport'),
  InternetSelectReport: choosing('SelectReport'),
  Questionnaire: choosing('Questionnaire'),
  ...reportRoutes,
  ...originalPrescriptionRoutes,
} satisfies Routes;
