import { byEdition, exceptEditions } from '../trelliskit/service/editions';

/**
 * Whether the iOS host shows the prescription and medical record services inside its native report viewer. If true,
 * closing either service also closes the viewer, unless a push message opened the prescriptions.
 */
export const runsInHostReportViewer = exceptEditions('TEPOM', 'RILOM_DOCTOR');

/** The name of the place where a patient can pay for a prescription in person. The default is 医院 (hospital). */
export const paymentPlaceName = byEdition({ RILOM: 'RILOM' }, '医院');
