import { medicineRecordRoutes, orderEndpoints, runsInHostReportViewer } from '../orders';
import { closeHostReportViewer, closeService } from '../trelliskit/screens/closeService';
import { defineService } from '../trelliskit/screens/service';

export default defineService({
  features: '10049',
  endpoints: [orderEndpoints],
  routes: medicineRecordRoutes,
  firstUsagePage: 'RN_10049_blRootPage',
  close(service) {
    if (runsInHostReportViewer(service)) closeHostReportViewer(service);
    else closeService(service, null);
  },
});
