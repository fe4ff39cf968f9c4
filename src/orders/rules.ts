import { byEdition, exceptIn } from '../trelliskit/service/editions';

/**
 * Whether this edition's iOS host shows prescriptions and medical records inside its native report viewer. "Browser" in
 * the name refers to that viewer.
 */
export const standsInBrowser = exceptIn('TEPOM', 'RILOM_DOCTOR');

/** The place that the patient is told to visit to pay for a prescription in person. The default is 医院 (hospital). */
export const placeToPay = byEdition({ RILOM: 'RILOM' }, '医院');
