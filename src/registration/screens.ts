export { BaseInformationPage } from './BaseInformationPage';
export { FirstVisitRegistrationRootPage } from './FirstVisitRegistrationRootPage';
export {
  RegistrationFormNopim,
  RegistrationFormPelov,
  RegistrationFormVekor,
} from './forms/RegistrationForm';
export { RegistrationResultPage } from './RegistrationResultPage';
export { UploadingCertificatePage } from './UploadingCertificatePage';
