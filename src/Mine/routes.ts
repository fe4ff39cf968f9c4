import { cardRoutes } from '../BindCard/routes';
import { CreateMemberPage } from './create/CreateMemberPage';
import { MemberDetailPage } from './detail/MemberDetailPage';
import { EditPersonDataPage } from './edit/EditPersonDataPage';
import { MemberListPage } from './list/MemberListPage';
import { FaceRecognitionIntroduce } from './sharing/FaceRecognitionIntroduce';
import { MRAuthoInformedConsentPage } from './sharing/MRAuthoInformedConsentPage';
import { MRAuthorizationPage } from './sharing/MRAuthorizationPage';

/** The screens of members and their cards, the same in both services. */
export const memberRoutes = {
  MemberListPage,
  CreateMemberPage,
  MemberDetailPage,
  EditPersonDataPage,
  FaceRecognitionIntroduce,
  MRAuthorizationPage,
  MRAuthoInformedConsentPage,
  ...cardRoutes,
};
