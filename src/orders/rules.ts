import { byEdition, exceptIn } from '../trelliskit/service/editions';

/**
 * Editions whose iOS host shows prescriptions and medical records inside its own report browser. The browser is closed
 * with `closeInBrowser`.
 */
export const standsInBrowser = exceptIn('TEPOM', 'RILOM_DOCTOR');

/** The place name shown for a prescription that must be paid in person. */
export const placeToPay = byEdition({ RILOM: 'RILOM' }, '医院');
