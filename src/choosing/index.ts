import { type MemberInfo, patientRoutes } from '../patients';
import { originalPrescriptionRoutes, reportRoutes } from '../reports';
import type { Fields } from '../trelliskit/rules/json';
import { screensOf } from '../trelliskit/screens/lazy';
import type { Routes } from '../trelliskit/screens/navigation';
import type { VisitAsked } from './records/visitReports';

export { choosingEndpoints } from './endpoints';
export { useMissing } from './members/missing';
export { joinedDiagnosis, type RelatedRecord, relatedRecords } from './records/related';
export { loadToken } from './token';

interface RecordsAsked {
  visit: VisitAsked;
  /** Who wants the records; nothing where they are only looked at. */
  sourceModule?: string;
  onlyShown?: boolean;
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
  SelectReport: choosing('SelectReport'),
  InternetSelectReport: choosing('SelectReport'),
  Questionnaire: choosing('Questionnaire'),
  ...reportRoutes,
  ...originalPrescriptionRoutes,
} satisfies Routes;
