import type { Fields } from '../trelliskit/rules/json';
import { lazyScreens } from '../trelliskit/screens/lazy';
import type { Routes } from '../trelliskit/screens/navigation';

export { medicineEndpoints } from './endpoints';
export { canFindPharmacies, hasPharmacyList, medicineScreenName } from './rules';

interface MedicineParams {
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
    DrugList: MedicineParams;
    DrugDetail: MedicineParams;
    UsageDetail: MedicineParams;
    UsageDiscriptionsPage: { html: string };
  }
}

const pharmacyScreen = lazyScreens(() => import('./pharmacies/screens'));
const medicineScreen = lazyScreens(() => import('./usage/screens'));

/**
 * The pharmacy and medicine screens that can be opened from a prescription. The reports module adds these routes to its
 * own routes.
 */
export const medicineRoutes = {
  NearHosPage: pharmacyScreen('NearHosPage'),
  NearByHospitalsRILOM: pharmacyScreen('NearByHospitalsRILOM'),
  MedicinalHerbDrugDetail: medicineScreen('MedicinalHerbDrugDetail'),
  DrugList: medicineScreen('DrugList'),
  DrugDetail: medicineScreen('DrugDetail'),
  UsageDetail: medicineScreen('UsageDetail'),
  UsageDiscriptionsPage: medicineScreen('UsageDiscriptionsPage'),
} satisfies Routes;

/** Loads and shows how to take a medicine. Exported for screens in other feature modules. */
export const MedicineUsage = medicineScreen('MedicineUsage');
/** Shows the sections of an already loaded medication guide. Exported for screens in other feature modules. */
export const MedicineGuideSections = medicineScreen('MedicineGuideSections');
