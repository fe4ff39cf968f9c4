import { orderEndpoints, prescriptionOrderRoutes } from '../orders';
import { closeInBrowser, closeService } from '../trelliskit/screens/closeService';
import { defineService } from '../trelliskit/screens/service';
import { isEdition, openedByPush } from '../trelliskit/session';

const features = '10049';

export default defineService({
  features,
  endpoints: [orderEndpoints],
  routes: prescriptionOrderRoutes,
  report: ({ name }) => `RN_${features}_${name}`,
  firstReport: `RN_${features}_AppointmentRevisitPage`,
  close() {
    if (isEdition('TEPOM', 'RILOM_DOCTOR')) closeService();
    else if (openedByPush()) closeService('popView_push');
    else closeInBrowser();
  },
});
