import { byEdition, exceptIn } from '../trelliskit/service/editions';

/**
 * Whether this edition's iOS host shows two services inside its native report viewer: prescriptions and medical
 * records. The code calls this viewer the "browser".
 */
export const standsInBrowser = exceptIn('TEPOM', 'RILOM_DOCTOR');

/** The name of the place where a patient can pay for a prescription in person. The default is 医院 (hospital). */
export const placeToPay = byEdition({ RILOM: 'RILOM' }, '医院');
