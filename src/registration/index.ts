import { screensOf } from '../trelliskit/screens/lazy';
import type { Routes } from '../trelliskit/screens/navigation';
import type { Recognised, Registration } from './registration';

export { registrationEndpoints } from './endpoints';

/** The photos of a certificate, front and back. */
export type CertificatePhotos = readonly (string | undefined)[];

/** What is known of the patient before the hospital's own form. */
export interface PatientInfo {
  certificateType: string;
  patientName: string;
  sex: string;
  identityCard: string;
  birthday: string;
  familyAddress: string;
  nation: string;
  patientHead: string;
}

export interface FormToFill {
  registration: Registration;
  info: PatientInfo;
  photos: CertificatePhotos;
}
/** A registration that was sent is only shown. */
type FormAsked = FormToFill | { firstVisitId: string };

declare module '../trelliskit/screens/navigation' {
  interface Screens {
    UploadingCertificate_VEKOR: { registration: Registration };
    FirstVisitRegistration_VEKOR: {
      registration: Registration;
      certificateType?: string;
      photos: CertificatePhotos;
      recognised?: Recognised;
    };
    RegistrationFormVekor: FormAsked;
    RegistrationFormPelov: FormAsked;
    RegistrationFormNopim: FormAsked;
    RegistrationInfomation_VEKOR: { registration: Registration; firstVisitId: string };
  }
}

const screen = screensOf(() => import('./screens'));

/** Somebody who has never been to the hospital gets a card from home; card binding leads here. */
export const registrationRoutes = {
  FirstVisitRegistrationRootPage_VEKOR: screen('FirstVisitRegistrationRootPage'),
  UploadingCertificate_VEKOR: screen('UploadingCertificatePage'),
  FirstVisitRegistration_VEKOR: screen('BaseInformationPage'),
  RegistrationFormVekor: screen('RegistrationFormVekor'),
  RegistrationFormPelov: screen('RegistrationFormPelov'),
  RegistrationFormNopim: screen('RegistrationFormNopim'),
  RegistrationInfomation_VEKOR: screen('RegistrationResultPage'),
} satisfies Routes;
