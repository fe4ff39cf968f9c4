import { orderEndpoints, prescriptionOrderRoutes, runsInHostReportViewer } from '../orders';
import { closeHostReportViewer, closeService } from '../trelliskit/screens/closeService';
import { defineService } from '../trelliskit/screens/service';
import { wasOpenedByPush } from '../trelliskit/service';

const features = '10049';

export default defineService({
  features,
  endpoints: [orderEndpoints],
  routes: prescriptionOrderRoutes,
  usagePage: ({ name }) => `RN_${features}_${name}`,
  firstUsagePage: `RN_${features}_AppointmentRevisitPage`,
  close(service) {
    if (!runsInHostReportViewer(service)) closeService(service, null);
    else if (wasOpenedByPush(service)) closeService(service, 'popView_push');
    else closeHostReportViewer(service);
  },
});
