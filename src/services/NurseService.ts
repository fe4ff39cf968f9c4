import { choosingEndpoints, loadPlatformToken } from '../choosing';
import { measurementEndpoints } from '../measurements';
import { nursingEndpoints, nursingRoutes } from '../nursing';
import { orderEndpoints } from '../orders';
import { memberEndpoints } from '../patients';
import { reportEndpoints, usageRouteNameOf, viewerParamsOf } from '../reports';
import { closeOrReturnToPush, closeService } from '../trelliskit/screens/closeService';
import type { RouteTarget } from '../trelliskit/screens/navigation';
import { defineService } from '../trelliskit/screens/service';
import { launchValueOf, wasOpenedByPush } from '../trelliskit/service';

const features = '10049';

export default defineService({
  features,
  endpoints: [
    reportEndpoints,
    measurementEndpoints,
    memberEndpoints,
    orderEndpoints,
    choosingEndpoints,
    nursingEndpoints,
  ],
  routes: nursingRoutes,
  prepare(service) {
    loadPlatformToken(service);
  },
  initialRoute({ service, launch, launchText, host }): RouteTarget | undefined {
    if (launchText('isAgreementLetter')) return { name: 'AgreementLetterPage', params: undefined };
    const orderId = launchValueOf(service, 'orderId');
    if (wasOpenedByPush(service)) return { name: 'ServiceDetailPage', params: { orderId } };
    const targetPage = launchValueOf(service, 'targetPage');
    if (!targetPage) return undefined;
    // Report the first screen here: `usagePage` covers only later screens, and `firstUsagePage` always names the main
    // screen.
    host.reportUsage(`RN_${features}_${targetPage}`);
    return { name: targetPage as 'ServiceDetailPage', params: { ...viewerParamsOf(launch), orderId } };
  },
  usagePage: route => `RN_${features}_${usageRouteNameOf(route, 'ScanReport')}`,
  firstUsagePage: `RN_${features}_NurseMainRoot`,
  close(service) {
    if (wasOpenedByPush(service) || !launchValueOf(service, 'targetPage'))
      closeOrReturnToPush(service, 'popView');
    else closeService(service, null);
  },
});
