import type { Fields } from '../trelliskit/rules/json';
import { screensOf } from '../trelliskit/screens/lazy';
import type { Routes } from '../trelliskit/screens/navigation';

export { medicineEndpoints } from './endpoints';
export { findsPharmacies, listsPharmacies, medicinePage } from './rules';

/** What the pages on medicines are given beside the medicine itself: whose prescription at which hospital it is. */
interface MedicineAsked {
  otherParam: Fields;
  hospitalNo: string;
}

declare module '../trelliskit/screens/navigation' {
  interface Screens {
    NearHosPage: undefined;
    NearByHospitalsRILOM: { hospitalNo: string };

    MedicinalHerbDrugDetail: { parmas: Fields };
    DrugList: MedicineAsked;
    DrugDetail: MedicineAsked;
    UsageDetail: MedicineAsked;
    UsageDiscriptionsPage: { html: string };
  }
}

const pharmacy = screensOf(() => import('./pharmacies/screens'));
const medicine = screensOf(() => import('./usage/screens'));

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
