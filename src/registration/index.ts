import type { MemberInfo } from '../patients';
import { picturePage } from '../trelliskit/photos/route';
import { lazyScreens } from '../trelliskit/screens/lazy';
import type { Routes, ScreenProps } from '../trelliskit/screens/navigation';
import type { CertificatePhotos, Origin, RecognisedInfo, Registration } from './registration';
import type { StoredRegistration } from './storedRegistration';

export { registrationEndpoints } from './endpoints';

/** The patient's basic details. The user enters them before filling in the hospital's registration form. */
export interface PatientInfo {
  /** The ID document's type and number. A newborn has neither. */
  certificateType?: string;
  identityCard?: string;
  patientName: string;
  sex: string;
  birthday: string;
  familyAddress: string;
  nation: string;
  patientHead: string;
}

export interface EditableFormParams {
  registration: Registration;
  info: PatientInfo;
  photos: CertificatePhotos;
  /** The draft being resumed. */
  draft?: StoredRegistration;
}
/**
 * Route parameters of a registration form. An editable form takes `EditableFormParams`. A read-only form takes the ID
 * of a submitted registration.
 */
type FormParams = EditableFormParams | { firstVisitId: string };

interface StepParamList {
  FirstVisitRegistrationRootPage_VEKOR: {
    originalPage: Origin;
    hospitalNo: string;
    patient?: MemberInfo;
  };
  UploadingCertificate_VEKOR: { registration: Registration };
  FirstVisitRegistration_VEKOR: {
    registration: Registration;
    certificateType?: string;
    photos: CertificatePhotos;
    recognised?: RecognisedInfo;
    draft?: StoredRegistration;
  };
  RegistrationForm_VEKOR: FormParams;
  /** The screen that shows a registration's result. */
  RegistrationInfomation_VEKOR: {
    registration: Registration;
    firstVisitId: string;
    /**
     * True if the screen was opened from the registration history or for a push message. Makes the back button return to
     * the previous screen.
     */
    isFromHistory?: boolean;
  };
}

type LegacyName<S> = S extends `${infer Name}_VEKOR` ? Name : never;
type LegacyStepParamList = { [S in keyof StepParamList as LegacyName<S>]: StepParamList[S] };
/**
 * The props of a registration step's screen. Each step has two route names, one with the `_VEKOR` suffix and one
 * without. This type covers both.
 */
export type StepProps<S extends keyof StepParamList> = ScreenProps<S | LegacyName<S>>;

declare module '../trelliskit/screens/navigation' {
  interface Screens extends StepParamList, LegacyStepParamList {
    RegistrationHistory: {
      registration: Registration;
      /** True if the user has just submitted, saved or deleted a registration. Going back then skips its steps. */
      closesStepsOnBack?: boolean;
    };
    RegistrationFormVekor: FormParams;
    RegistrationFormPelov: FormParams;
    RegistrationFormNopim: FormParams;
  }
}

const screen = lazyScreens(() => import('./screens'));
const stepScreens = {
  FirstVisitRegistrationRootPage: screen('FirstVisitRegistrationRootPage'),
  UploadingCertificate: screen('UploadingCertificatePage'),
  FirstVisitRegistration: screen('BaseInformationPage'),
  RegistrationForm: screen('RegistrationForm'),
  RegistrationInfomation: screen('RegistrationResultPage'),
};

/**
 * The screens of first-visit registration, which creates a patient's file at a hospital before the first visit. The
 * user reaches these screens from card binding.
 */
export const registrationRoutes = {
  ...stepScreens, // the registration steps under their older route names, without the `_VEKOR` suffix
  FirstVisitRegistrationRootPage_VEKOR: stepScreens.FirstVisitRegistrationRootPage,
  UploadingCertificate_VEKOR: stepScreens.UploadingCertificate,
  FirstVisitRegistration_VEKOR: stepScreens.FirstVisitRegistration,
  RegistrationForm_VEKOR: stepScreens.RegistrationForm,
  RegistrationInfomation_VEKOR: stepScreens.RegistrationInfomation,
  RegistrationFormVekor: stepScreens.RegistrationForm,
  RegistrationFormPelov: stepScreens.RegistrationForm,
  RegistrationFormNopim: stepScreens.RegistrationForm,
  RegistrationHistory: screen('RegistrationHistory'),
  PreviewPicture_VEKOR: picturePage,
  // The next two routes are for the feedback screens, which every service with registration includes. `MyFeedBack` has
  // no registration and lists the routes itself.
  PreviewPicture: picturePage,
  PriviewUrl: picturePage,
} satisfies Routes;
