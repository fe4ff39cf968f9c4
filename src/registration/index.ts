import type { MemberInfo } from '../patients';
import { picturePage } from '../trelliskit/photos/route';
import { screensOf } from '../trelliskit/screens/lazy';
import type { Routes, RouteTarget, ScreenProps } from '../trelliskit/screens/navigation';
import { namedAtLaunch, openedByPush, type Service } from '../trelliskit/service';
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

interface Steps {
  FirstVisitRegistrationRootPage_VEKOR: {
    originalPage: Origin;
    hospitalNo: string;
    patient?: MemberInfo;
    /** The registration that a push message is about: it is shown, and none begins. */
    firstVisitId?: string;
  };
  UploadingCertificate_VEKOR: { registration: Registration };
  FirstVisitRegistration_VEKOR: {
    registration: Registration;
    certificateType?: string;
    photos: CertificatePhotos;
    recognised?: Recognised;
    draft?: StoredRegistration;
  };
  RegistrationForm_VEKOR: FormAsked;
  /** From the list, or from a message, the way back leads there. */
  RegistrationInfomation_VEKOR: {
    registration: Registration;
    firstVisitId: string;
    isFromHistory?: boolean;
  };
}

type OlderName<S> = S extends `${infer Name}_VEKOR` ? Name : never;
type ByOlderName = { [S in keyof Steps as OlderName<S>]: Steps[S] };
/** What a step is drawn with, under either of its names. */
export type StepProps<S extends keyof Steps> = ScreenProps<S | OlderName<S>>;

declare module '../trelliskit/screens/navigation' {
  interface Screens extends Steps, ByOlderName {
    RegistrationHistory: {
      registration: Registration;
      /** The steps that led here are done with: the way back leads past them. */
      endsSteps?: boolean;
    };
    RegistrationFormVekor: FormAsked;
    RegistrationFormPelov: FormAsked;
    RegistrationFormNopim: FormAsked;
  }
}

/** Where a service starts that was opened from a push message about a registration. */
export function registrationOfMessage(service: Service): RouteTarget | undefined {
  const firstVisitId = namedAtLaunch(service, 'firstVisitId');
  if (!openedByPush(service) || !firstVisitId) return undefined;
  const hospitalNo = service.launchText('hospitalNo');
  const params = { originalPage: '3', hospitalNo, firstVisitId } as const;
  return { name: 'FirstVisitRegistrationRootPage_VEKOR', params };
}

const screen = screensOf(() => import('./screens'));
const steps = {
  FirstVisitRegistrationRootPage: screen('FirstVisitRegistrationRootPage'),
  UploadingCertificate: screen('UploadingCertificatePage'),
  FirstVisitRegistration: screen('BaseInformationPage'),
  RegistrationForm: screen('RegistrationForm'),
  RegistrationInfomation: screen('RegistrationResultPage'),
};

/** Somebody who has never been to the hospital gets a card from home; card binding leads here. */
export const registrationRoutes = {
  ...steps, // their older names
  FirstVisitRegistrationRootPage_VEKOR: steps.FirstVisitRegistrationRootPage,
  UploadingCertificate_VEKOR: steps.UploadingCertificate,
  FirstVisitRegistration_VEKOR: steps.FirstVisitRegistration,
  RegistrationForm_VEKOR: steps.RegistrationForm,
  RegistrationInfomation_VEKOR: steps.RegistrationInfomation,
  RegistrationFormVekor: steps.RegistrationForm,
  RegistrationFormPelov: steps.RegistrationForm,
  RegistrationFormNopim: steps.RegistrationForm,
  RegistrationHistory: screen('RegistrationHistory'),
  PreviewPicture_VEKOR: picturePage,
  // The feedback in the same services shows its pictures by these names.
  PreviewPicture: picturePage,
  PriviewUrl: picturePage,
} satisfies Routes;
