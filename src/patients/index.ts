import { ProtocolDocumentPage } from '../agreements';
import { lazyScreens } from '../trelliskit/screens/lazy';
import type { Routes } from '../trelliskit/screens/navigation';
import type { BindCardRequest, Question, QuestionAnswer } from './cards/BindCardService';
import type { CardOption } from './cards/cardHospitals';
import type { PreviousPage } from './members/create/previousPage';
import type { MemberDetail } from './members/detail/detailRecord';
import type { MemberInfo } from './members/member';

export { type CardOption, type HospitalInfo, loadHospitals } from './cards/cardHospitals';
export { cardEndpoints, memberEndpoints } from './endpoints';
export { PreviousPage } from './members/create/previousPage';
export { loadMemberDetail } from './members/detail/detailRecord';
export { RESIDENT_ID_TYPE, tidyIdNo } from './members/idNumber';
export {
  DEFAULT_NAME,
  idDocumentsOf,
  isAccountHolder,
  type MemberInfo,
  memberText,
  parseMember,
  receivedRecordOf,
  withDocumentsFrom,
} from './members/member';
export { memberListStore, useMemberList, useSelectedMember } from './members/memberListStore';
export { cardOperations, memberOperations } from './operations';
export { memberTerm, noMembersText } from './rules';

/** The route parameters of the card binding forms, and of `VerifyMobileDUNAKPage`, which opens one of them. */
export interface CardFormParams {
  otherParam: CardOption;
  patient: MemberInfo;
  /** The patient's card number, if the hospital has provided it. */
  cardNo?: string;
  /** The result of the QR code scanner. */
  scanned?: { text: string };
}

declare module '../trelliskit/screens/navigation' {
  interface Screens {
    MemberListPage: undefined;
    CreateMemberPage:
      | {
          previousPage?: (typeof PreviousPage)[keyof typeof PreviousPage];
          /** Receives the new member. Called only if `previousPage` is `Host` or `SelectConsultMember`. */
          callBack?(member: MemberInfo): void;
        }
      | undefined;
    MemberDetailPage: { item: MemberInfo };
    EditPersonDataPage: {
      item: MemberInfo;
      /** The member's full record. If omitted, the form hides the health fields: they would wrongly look empty. */
      detail?: MemberDetail;
      /**
       * True if the form was opened while choosing a member for a consultation. The form then hides the health fields
       * and does not let the user change the type of identity document.
       */
      forConsultation?: boolean;
      /**
       * Called after an edit request succeeds. Also called if the request gets no readable response, because the
       * platform may still have saved the edit.
       */
      changed?(): void;
    };
    PrivacyPolicyAge: undefined;
    FaceRecognitionIntroduce: undefined;
    /**
     * The route parameter is the member whose medical records are to be shared. It is `undefined` if the host passes
     * the member in the launch parameters instead.
     */
    MRAuthorizationPage: MemberInfo | undefined;
    MRAuthoInformedConsentPage: undefined;

    /** If `hospitalNo` is omitted, the screen shows the first hospital in the list. */
    CardList: { patient: MemberInfo; hospitalNo?: string };
    SeleHos: { hospitalNo?: string };
    OrdinaryCard: CardFormParams;
    IdCard: CardFormParams;
    HealthCodeCard: CardFormParams;
    ScanQueryCode: { backTo: 'HealthCodeCard' };
    HelpToCard: undefined;
    NumVerifi: { otherParam: BindCardRequest };
    VerifyIdentityPage: { params: BindCardRequest };
    QuestionTwoPage: {
      params: { questionAnswer: QuestionAnswer; otherParams: BindCardRequest; OtherQuestion: Question };
    };
    VerifyMobileDUNAKPage: CardFormParams;
  }
}

const listScreen = lazyScreens(() => import('./members/list/MemberListPage'));
const memberScreen = lazyScreens(() => import('./members/screens'));
const cardScreen = lazyScreens(() => import('./cards/screens'));

/** The member and card screens. The `Mine_ManageMember` and `bindCard` services include all of them. */
export const patientRoutes = {
  MemberListPage: listScreen('MemberListPage'),
  CreateMemberPage: memberScreen('CreateMemberPage'),
  PrivacyPolicyAge: ProtocolDocumentPage,
  MemberDetailPage: memberScreen('MemberDetailPage'),
  EditPersonDataPage: memberScreen('EditPersonDataPage'),
  FaceRecognitionIntroduce: memberScreen('FaceRecognitionIntroduce'),
  MRAuthorizationPage: memberScreen('MRAuthorizationPage'),
  MRAuthoInformedConsentPage: memberScreen('MRAuthoInformedConsentPage'),
  CardList: cardScreen('CardList'),
  SeleHos: cardScreen('SeleHos'),
  OrdinaryCard: cardScreen('OrdinaryCard'),
  IdCard: cardScreen('IdCard'),
  HealthCodeCard: cardScreen('HealthCodeCard'),
  ScanQueryCode: cardScreen('ScanQueryCode'),
  HelpToCard: cardScreen('HelpToCard'),
  NumVerifi: cardScreen('NumVerifi'),
  VerifyIdentityPage: cardScreen('VerifyIdentityPage'),
  QuestionTwoPage: cardScreen('QuestionTwoPage'),
  VerifyMobileDUNAKPage: cardScreen('VerifyMobileDUNAKPage'),
} satisfies Routes;
