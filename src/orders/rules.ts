import { byEdition, exceptIn } from '../trelliskit/service/editions';

/**
 * Whether this edition's iOS host runs the prescription and medical record services inside the host's native report
 * viewer. "Browser" in `standsInBrowser` means that viewer, not a web browser.
 */
export const standsInBrowser = exceptIn('TEPOM', 'RILOM_DOCTOR');

/** The name of the place where a patient can pay for a prescription in person. The default is 医院 (hospital). */
export const placeToPay = byEdition({ RILOM: 'RILOM' }, '医院');
