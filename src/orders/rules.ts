import { byEdition, exceptIn } from '../trelliskit/service/editions';

/**
 * Whether this edition's iOS host opens prescriptions and medical records inside its native report viewer (the
 * "browser"). To leave such a screen, the app closes the viewer with `closeInBrowser`.
 */
export const standsInBrowser = exceptIn('TEPOM', 'RILOM_DOCTOR');

/** The place name shown for a prescription that must be paid in person. */
export const placeToPay = byEdition({ RILOM: 'RILOM' }, '医院');
