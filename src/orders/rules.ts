import { byEdition, exceptIn } from '../trelliskit/service/editions';

/** iOS hosts show prescriptions and their records in a report browser, which is closed by itself. */
export const standsInBrowser = exceptIn('TEPOM', 'RILOM_DOCTOR');

/** Where a prescription is paid that can't be paid here. */
export const placeToPay = byEdition({ RILOM: 'RILOM' }, '医院');
