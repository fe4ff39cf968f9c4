import { isEdition } from '../trelliskit/session';
import { medicineSettings } from './settings';

/** The edition lists the pharmacies nearby itself; elsewhere a map shows them. */
export const listsPharmacies = () => isEdition('RILOM');
export const findsPharmacies = () => listsPharmacies() || !!medicineSettings.map.host;

const hasSheets = () => isEdition('PAVEK', 'VOMAR');
/** How a single medicine is taken: on a sheet of guidance, or with all that is known of its use. */
export const medicinePage = () => (hasSheets() ? 'DrugDetail' : 'UsageDetail');
/** The texts on a medicine's use come as a list with titles. */
export const titlesTexts = () => !hasSheets();
