export { BaseInformationPage } from './BaseInformationPage';
export { FirstVisitRegistrationRootPage } from './FirstVisitRegistrationRootPage';
export { RegistrationForm } from './forms/RegistrationForm';
export { RegistrationHistory } from './RegistrationHistory';
export { RegistrationResultPage } from './RegistrationResultPage';
export { UploadingCertificatePage } from './UploadingCertificatePage';
