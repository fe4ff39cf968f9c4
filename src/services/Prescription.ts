import { consultEndpoints } from '../consults';
import { prescriptionOrderRoutes } from '../orders';
import { closeOrReturnToPush, closeService } from '../trelliskit/screens/closeService';
import { defineService } from '../trelliskit/screens/service';
import { isEdition } from '../trelliskit/session';

const features = '10049';

export default defineService({
  features,
  endpoints: [consultEndpoints],
  routes: prescriptionOrderRoutes,
  report: ({ name }) => `RN_${features}_${name}`,
  firstReport: `RN_${features}_AppointmentRevisitPage`,
  close: () => (isEdition('TEPOM', 'RILOM_DOCTOR') ? closeService() : closeOrReturnToPush('popView')),
});
