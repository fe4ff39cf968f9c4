import { choosingEndpoints } from '../choosing';
import { consultEndpoints, consultRoutes, isVisitsTabSelected, tabPageNameOf } from '../consults';
import { orderEndpoints, orderRoutes } from '../orders';
import { memberEndpoints } from '../patients';
import { reportEndpoints, usageRouteNameOf } from '../reports';
import { matchesCode } from '../trelliskit/rules/json';
import { closeHostReportViewer, closeService, closeToRoot } from '../trelliskit/screens/closeService';
import type { RouteTarget } from '../trelliskit/screens/navigation';
import { defineService } from '../trelliskit/screens/service';
import { wasOpenedByPush } from '../trelliskit/service';

const features = '10049';

/**
 * Each pair holds a launch parameter and a screen. If the host sets the parameter to "1", the service starts on that
 * screen.
 */
const startScreens = [
  ['isInspectionDetail', 'InspectionDetailPage'],
  ['isInspectionList', 'InspectionListPage'],
  ['isInternetPrescription', 'InternetPrescriptionPage'],
] as const;

export default defineService({
  features,
  // Keep `orderEndpoints` after `reportEndpoints`. Both define some of the same operation names, and the later
  // definition is used.
  endpoints: [reportEndpoints, consultEndpoints, orderEndpoints, choosingEndpoints, memberEndpoints],
  routes: { ...consultRoutes, ...orderRoutes },
  initialRoute({ launch }): RouteTarget | undefined {
    for (const [flag, name] of startScreens)
      if (matchesCode(launch[flag], '1')) return { name, params: undefined };
  },
  prepare: ({ service, host }) => host.send('hideLoadView', wasOpenedByPush(service) ? 'popView_push' : ''),
  usagePage: (route, service) =>
    route.name === 'MyTabNavigator'
      ? tabPageNameOf(service)
      : `RN_${features}_${usageRouteNameOf(route, 'ScanReport')}`,
  firstUsagePage: `RN_${features}_AppointmentRevisitPage`,
  close(service, screen) {
    if (screen === 'InspectionDetailPage') closeHostReportViewer(service);
    else if (screen === 'InspectionListPage' || screen === 'InternetPrescriptionPage') closeToRoot(service);
    // On the visits tab, close only the service and keep the host's screens, even if a push message opened the service.
    else if (wasOpenedByPush(service) && !isVisitsTabSelected(service)) closeToRoot(service, 'popView_push');
    else closeService(service);
  },
});
