import { consultEndpoints, consultRoutes, tabPageName } from '../consults';
import { memberEndpoints } from '../patients';
import { reportEndpoints, reportPageName } from '../reports';
import { host } from '../trelliskit/host';
import { closeService, closeToRoot } from '../trelliskit/screens/closeService';
import { defineService } from '../trelliskit/screens/service';
import { openedByPush } from '../trelliskit/session';

const features = '10049';

export default defineService({
  features,
  // Members have the last word: consultations know some of their operations in older versions.
  endpoints: [reportEndpoints, consultEndpoints, memberEndpoints],
  routes: consultRoutes,
  ready: () => host.send('hideLoadView', openedByPush() ? 'popView_push' : ''),
  report: route =>
    route.name === 'MyTabNavigator' ? tabPageName() : `RN_${features}_${reportPageName(route, 'ScanReport')}`,
  firstReport: `RN_${features}_AppointmentRevisitPage`,
  close: () => (openedByPush() ? closeToRoot('popView_push') : closeService()),
});
