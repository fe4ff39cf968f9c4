import { cardEndpoints } from '../patients/cards/endpoints';
import { memberEndpoints } from '../patients/members/endpoints';
import { MemberListSpace } from '../patients/members/MemberListSpace';
import { memberRoutes } from '../patients/members/routes';
import { defineService } from '../trelliskit/screens/service';
import type { LaunchRecord } from '../trelliskit/session';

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
