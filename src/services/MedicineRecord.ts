import { medicineRecordRoutes, orderEndpoints, standsInBrowser } from '../orders';
import { closeInBrowser, closeService } from '../trelliskit/screens/closeService';
import { defineService } from '../trelliskit/screens/service';

export default defineService({
  features: '10049',
  endpoints: [orderEndpoints],
  routes: medicineRecordRoutes,
  firstReport: 'RN_10049_blRootPage',
  close: service => (standsInBrowser(service) ? closeInBrowser(service) : closeService(service, null)),
});
