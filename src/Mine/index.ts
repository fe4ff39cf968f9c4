import { cardEndpoints } from '../BindCard/endpoints';
import { defineService } from '../trelliskit/service';
import type { LaunchRecord } from '../trelliskit/session';
import { memberEndpoints } from './endpoints';
import { MemberListSpace } from './MemberListSpace';
import { memberRoutes } from './routes';

const pages = new Map([
  ['authoInformedConsentForm', 'MRAuthoInformedConsentPage'],
  ['authoSwitchList', 'MRAuthorizationPage'],
]);
const firstPage = ({ authoPage }: LaunchRecord) => pages.get(String(authoPage));

export const ManageMemberRoot = defineService({
  endpoints: [memberEndpoints, cardEndpoints],
  routes: memberRoutes,
  start: firstPage,
  ready(launch) {
    if (!firstPage(launch)) MemberListSpace.load();
  },
  report: route => `RN_${route.name}`,
  firstReport: 'RN_MemberListPage',
});
