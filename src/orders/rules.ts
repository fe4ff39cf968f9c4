import { byEdition, exceptIn } from '../trelliskit/service/editions';

/**
 * Whether the edition's iOS host shows prescriptions and medical records inside its native report viewer.
 * `closeInBrowser` closes that viewer.
 */
export const standsInBrowser = exceptIn('TEPOM', 'RILOM_DOCTOR');

/** The place name shown for a prescription that must be paid in person. */
export const placeToPay = byEdition({ RILOM: 'RILOM' }, '医院');
