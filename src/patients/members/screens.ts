export { CreateMemberPage } from './create/CreateMemberPage';
export { MemberDetailPage } from './detail/MemberDetailPage';
export { EditPersonDataPage } from './edit/EditPersonDataPage';
export { FaceRecognitionIntroduce } from './sharing/FaceRecognitionIntroduce';
export { MRAuthoInformedConsentPage } from './sharing/MRAuthoInformedConsentPage';
export { MRAuthorizationPage } from './sharing/MRAuthorizationPage';
