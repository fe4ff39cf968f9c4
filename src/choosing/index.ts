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

/** What a host that opens the screens doesn't name here stands in the launch record. */
interface RecordsAsked {
  /** Who wants the records; nothing where they are only looked at. */
  sourceModule?: string;
}

interface DocumentsAsked extends RecordsAsked {
  visit?: VisitAsked;
}

interface VisitsAsked extends RecordsAsked {
  pid?: string;
  acidAssay?: string;
  /** Gets what was chosen, in the list or on the screens that it leads to; they close then. */
  callBack?(selection: MedicalRecordSelection): void;
}

declare module '../trelliskit/screens/navigation' {
  interface Screens {
    /** Gets the chosen member, or nothing when the earlier choice no longer holds. */
    SelectCounseltantsPage: { callBack(member?: MemberInfo): void };
    CreateNewCounseltantPage: Pick<NonNullable<Screens['CreateMemberPage']>, 'callBack'> | undefined;
    /** `callBack`: the member may have changed, so an earlier choice no longer holds. */
    EditCounseltantInfoPage: { item: MemberInfo; callBack(): void };
    RootRecord: VisitsAsked | undefined;
    /** The same with the hospital's visits and the patient's own records alone. */
    SimpleVisitRecordTabList: VisitsAsked | undefined;
    ReportClassPage: DocumentsOfType;
    SelectReport: DocumentsAsked | undefined;
    InternetSelectReport: DocumentsAsked | undefined;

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
  }
}

const choosing = screensOf(() => import('./screens'));

/** For whom something is booked, and which earlier records go along: the same for doctors and nurses. */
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
