import type { Fields } from '../trelliskit/rules/json';
import { lazyScreens } from '../trelliskit/screens/lazy';
import type { Routes } from '../trelliskit/screens/navigation';

export { medicineEndpoints } from './endpoints';
export { findsPharmacies, listsPharmacies, medicinePage } from './rules';

/** The route parameters of `DrugList`, `DrugDetail` and `UsageDetail`. */
interface MedicineAsked {
  /**
   * The prescription's `patientId` and `reportNo`, plus the medicines to show. `DrugList` receives a list of medicines
   * in `specialDrugs`. `DrugDetail` and `UsageDetail` receive the fields of one medicine.
   */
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

const pharmacy = lazyScreens(() => import('./pharmacies/screens'));
const medicine = lazyScreens(() => import('./usage/screens'));

/**
 * The pharmacy and medicine screens that can be opened from a prescription. The reports module adds these routes to its
 * own routes.
 */
export const prescriptionRoutes = {
  NearHosPage: pharmacy('NearHosPage'),
  NearByHospitalsRILOM: pharmacy('NearByHospitalsRILOM'),
  MedicinalHerbDrugDetail: medicine('MedicinalHerbDrugDetail'),
  DrugList: medicine('DrugList'),
  DrugDetail: medicine('DrugDetail'),
  UsageDetail: medicine('UsageDetail'),
  UsageDiscriptionsPage: medicine('UsageDiscriptionsPage'),
} satisfies Routes;

/** Loads and shows how to take a medicine. Exported for screens in other feature modules. */
export const MedicineUsage = medicine('MedicineUsage');
/** Shows the sections of an already loaded medication guide. Exported for screens in other feature modules. */
export const MedicineGuide = medicine('MedicineGuide');
