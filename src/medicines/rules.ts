import { isEdition } from '../trelliskit/session';
import { medicineSettings } from './settings';

/** The edition lists the pharmacies nearby itself; elsewhere a map shows them. */
export const listsPharmacies = () => isEdition('RILOM');
export const findsPharmacies = () => listsPharmacies() || !!medicineSettings.map.host;
/** How a single medicine is taken: on a page of guidance, or with all that is known of its use. */
export const medicinePage = () => (isEdition('PAVEK', 'VOMAR') ? 'DrugDetail' : 'UsageDetail');
