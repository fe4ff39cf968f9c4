import { medicineRecordRoutes, orderEndpoints } from '../orders';
import { closeInBrowser, closeService } from '../trelliskit/screens/closeService';
import { defineService } from '../trelliskit/screens/service';
import { isEdition } from '../trelliskit/session';

export default defineService({
  features: '10049',
  endpoints: [orderEndpoints],
  routes: medicineRecordRoutes,
  firstReport: 'RN_10049_blRootPage',
  close: () => (isEdition('TEPOM', 'RILOM_DOCTOR') ? closeService() : closeInBrowser()),
});
