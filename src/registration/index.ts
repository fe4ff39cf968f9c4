import type { MemberInfo } from '../patients';
import { picturePage } from '../trelliskit/photos/route';
import { screensOf } from '../trelliskit/screens/lazy';
import type { Routes } from '../trelliskit/screens/navigation';
import type { CertificatePhotos, Origin, Recognised, Registration } from './registration';
import type { StoredRegistration } from './stored';

export { registrationEndpoints } from './endpoints';

/** What is known of the patient before the hospital's own form. */
export interface PatientInfo {
  /** A newborn has neither a certificate nor a number. */
  certificateType?: string;
  identityCard?: string;
  patientName: string;
  sex: string;
  birthday: string;
  familyAddress: string;
  nation: string;
  patientHead: string;
}

export interface FormToFill {
  registration: Registration;
  info: PatientInfo;
  photos: CertificatePhotos;
  /** The draft that is gone on with. */
  draft?: StoredRegistration;
}
/** A registration that was sent is only shown. */
type FormAsked = FormToFill | { firstVisitId: string };

declare module '../trelliskit/screens/navigation' {
  interface Screens {
    FirstVisitRegistrationRootPage_VEKOR: { originalPage: Origin; hospitalNo: string; patient?: MemberInfo };
    /** The form of `lookFor` may have arrived: the way back leads to it, unless it is found there. */
    RegistrationHistory: { registration: Registration; lookFor?: string };
    UploadingCertificate_VEKOR: { registration: Registration };
    FirstVisitRegistration_VEKOR: {
      registration: Registration;
      certificateType?: string;
      photos: CertificatePhotos;
      recognised?: Recognised;
      draft?: StoredRegistration;
    };
    RegistrationFormVekor: FormAsked;
    RegistrationFormPelov: FormAsked;
    RegistrationFormNopim: FormAsked;
    RegistrationForm_VEKOR: FormAsked;
    /** From the list, or from a message, the way back leads there. */
    RegistrationInfomation_VEKOR: {
      registration: Registration;
      firstVisitId: string;
      isFromHistory?: boolean;
    };
  }
}

const screen = screensOf(() => import('./screens'));

/** Somebody who has never been to the hospital gets a card from home; card binding leads here. */
export const registrationRoutes = {
  FirstVisitRegistrationRootPage_VEKOR: screen('FirstVisitRegistrationRootPage'),
  RegistrationHistory: screen('RegistrationHistory'),
  UploadingCertificate_VEKOR: screen('UploadingCertificatePage'),
  FirstVisitRegistration_VEKOR: screen('BaseInformationPage'),
  RegistrationFormVekor: screen('RegistrationForm'),
  RegistrationFormPelov: screen('RegistrationForm'),
  RegistrationFormNopim: screen('RegistrationForm'),
  RegistrationForm_VEKOR: screen('RegistrationForm'),
  RegistrationInfomation_VEKOR: screen('RegistrationResultPage'),
  PreviewPicture_VEKOR: picturePage,
  // The feedback in the same services shows its pictures by these names.
  PreviewPicture: picturePage,
  PriviewUrl: picturePage,
} satisfies Routes;
