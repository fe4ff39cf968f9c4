import { isEdition } from '../trelliskit/session';

/** The edition lists the pharmacies nearby itself; elsewhere a map shows them. */
export const listsPharmacies = () => isEdition('RILOM');
/** How a single medicine is taken: on a page of guidance, or with all that is known of its use. */
export const medicinePage = () => (isEdition('PAVEK', 'VOMAR') ? 'DrugDetail' : 'UsageDetail');
