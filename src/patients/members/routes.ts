import { screensOf } from '../../trelliskit/screens/later';
import { cardRoutes } from '../cards/routes';
import { MemberListPage } from './list/MemberListPage';

const screen = screensOf(() => import('./screens'));

/** The screens of members and their cards, the same in both services. */
export const memberRoutes = {
  MemberListPage,
  CreateMemberPage: screen('CreateMemberPage'),
  MemberDetailPage: screen('MemberDetailPage'),
  EditPersonDataPage: screen('EditPersonDataPage'),
  PrivacyPolicyAge: screen('ProtocolDocumentPage'),
  FaceRecognitionIntroduce: screen('FaceRecognitionIntroduce'),
  MRAuthorizationPage: screen('MRAuthorizationPage'),
  MRAuthoInformedConsentPage: screen('MRAuthoInformedConsentPage'),
  ...cardRoutes,
};
