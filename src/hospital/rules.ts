import { isEdition } from '../trelliskit/session';

/** Two families of platforms keep the outpatient schedule, each with paths and fields of its own. */
export const hasQunorSchedule = () => isEdition('QUNOR', 'SAVIK', 'LOPAN');

/** FOSKU introduces its doctors, but not their departments. */
export const introducesDepartments = () => !isEdition('FOSKU');
