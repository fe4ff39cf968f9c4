import { isEdition } from '../trelliskit/session';

/** Two families of platforms keep the outpatient schedule, each with paths and fields of its own. */
export const hasQunorSchedule = () => isEdition('QUNOR', 'SAVIK', 'LOPAN');

/** The hospital heads the texts on a medicine itself. */
export const titlesGuides = () => isEdition('TIGAM');

/** The medication guide has a colour of its own in nearly all editions. */
export const GUIDE = '#6D99ED';
export const hasGuideColor = () => !isEdition('VOMAR');

/** FOSKU introduces its doctors, but not their departments. */
export const introducesDepartments = () => !isEdition('FOSKU');
