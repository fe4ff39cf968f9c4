import type { Fields } from '../trelliskit/rules/json';
import { screensOf } from '../trelliskit/screens/lazy';
import type { Routes } from '../trelliskit/screens/navigation';
import type { TreatingDoctor } from './doctors/doctor';
import type { VisitSummary } from './visit';

export { colorOfVisit, dayOfVisit, documentKinds, readVisit, type VisitSummary, visitTypes } from './visit';

/** What the pages on medicines are given beside the medicine itself: whose prescription at which hospital it is. */
interface MedicineAsked {
  otherParam: Fields;
  hospitalNo?: string;
}

declare module '../trelliskit/screens/navigation' {
  interface Screens {
    /** `invites`: to evaluate the visit, and to fill in the form that follows a stay. */
    VisitRecord: { visit: VisitSummary; invites?: boolean };
    MyDoctorPage: undefined;
    VisitListPage: TreatingDoctor;

    NearHosPage: undefined;
    NearByHospitalsRILOM: undefined;

    MedicinalHerbDrugDetail: { parmas: Fields };
    DrugList: MedicineAsked;
    DrugDetail: MedicineAsked;
    UsageDetail: MedicineAsked;
    UsageDiscriptionsPage: { html: string };
  }
}

const visit = screensOf(() => import('./detail/screens'));
const doctor = screensOf(() => import('./doctors/screens'));
const pharmacy = screensOf(() => import('./pharmacies/screens'));
const medicine = screensOf(() => import('./medicines/screens'));

/** A visit with its documents, which the routes of reports show. */
export const visitRoutes = { VisitRecord: visit('VisitRecordPage') } satisfies Routes;

export const doctorRoutes = {
  MyDoctorPage: doctor('MyDoctorPage'),
  VisitListPage: doctor('VisitListPage'),
} satisfies Routes;

/** Where prescriptions lead to; whatever shows reports needs them. */
export const prescriptionRoutes = {
  NearHosPage: pharmacy('NearHosPage'),
  NearByHospitalsRILOM: pharmacy('NearByHospitalsRILOM'),
  MedicinalHerbDrugDetail: medicine('MedicinalHerbDrugDetail'),
  DrugList: medicine('DrugList'),
  DrugDetail: medicine('DrugDetail'),
  UsageDetail: medicine('UsageDetail'),
  UsageDiscriptionsPage: medicine('UsageDiscriptionsPage'),
} satisfies Routes;

/** How to take a medicine, for a screen of another subject. */
export const MedicineUsage = medicine('MedicineUsage');
/** A medicine's sheet of guidance, for a screen of another subject. */
export const MedicineGuide = medicine('MedicineGuide');
