import { choosingEndpoints, loadToken } from '../choosing';
import { measurementEndpoints } from '../measurements';
import { nursingEndpoints, nursingRoutes } from '../nursing';
import { orderEndpoints } from '../orders';
import { memberEndpoints } from '../patients';
import { handOverOf, reportEndpoints, reportPageName } from '../reports';
import { closeOrReturnToPush, closeService } from '../trelliskit/screens/closeService';
import type { RouteTarget } from '../trelliskit/screens/navigation';
import { defineService } from '../trelliskit/screens/service';
import { namedAtLaunch, openedByPush } from '../trelliskit/service';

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
  ready: service => void loadToken(service),
  start({ service, launch, launchText }): RouteTarget | undefined {
    if (launchText('isAgreementLetter')) return { name: 'AgreementLetterPage', params: undefined };
    const orderId = namedAtLaunch(service, 'orderId');
    if (openedByPush(service)) return { name: 'ServiceDetailPage', params: { orderId } };
    const page = namedAtLaunch(service, 'targetPage');
    if (page) return { name: page as 'ServiceDetailPage', params: { ...handOverOf(launch), orderId } };
  },
  report: route => `RN_${features}_${reportPageName(route, 'ScanReport')}`,
  firstReport: `RN_${features}_NurseMainRoot`,
  close: service =>
    openedByPush(service) || !namedAtLaunch(service, 'targetPage')
      ? closeOrReturnToPush(service, 'popView')
      : closeService(service, null),
});
