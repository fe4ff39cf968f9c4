import type { Fields } from '../trelliskit/rules/json';
import { screensOf } from '../trelliskit/screens/lazy';
import type { Routes } from '../trelliskit/screens/navigation';

export { medicineEndpoints } from './endpoints';
export { findsPharmacies, listsPharmacies, medicinePage } from './rules';

/** The route parameters of `DrugList`, `DrugDetail` and `UsageDetail`. */
interface MedicineAsked {
  /**
   * Holds the prescription's `patientId` and `reportNo`. For `DrugList`, it also holds the list `specialDrugs`. For the
   * other two screens, it also holds one medicine's fields.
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

const pharmacy = screensOf(() => import('./pharmacies/screens'));
const medicine = screensOf(() => import('./usage/screens'));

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

/** The component that shows a medicine's usage instructions, exported for screens in other feature modules. */
export const MedicineUsage = medicine('MedicineUsage');
/** The component that shows a medicine's guide, exported for screens in other feature modules. */
export const MedicineGuide = medicine('MedicineGuide');
