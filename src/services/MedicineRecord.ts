import { isInReportViewer, medicineRecordRoutes, orderEndpoints } from '../orders';
import { closeReportViewer, closeService } from '../trelliskit/screens/closeService';
import { defineService } from '../trelliskit/screens/service';

export default defineService({
  features: '10049',
  endpoints: [orderEndpoints],
  routes: medicineRecordRoutes,
  firstUsagePage: 'RN_10049_blRootPage',
  close(service) {
    if (isInReportViewer(service)) closeReportViewer(service);
    else closeService(service, null);
  },
});
