import { cardEndpoints } from '../BindCard/endpoints';
import { defineService } from '../trelliskit/service';
import { memberEndpoints } from './endpoints';
import { memberRoutes } from './routes';

const pages: Record<string, string> = {
  authoInformedConsentForm: 'MRAuthoInformedConsentPage',
  authoSwitchList: 'MRAuthorizationPage',
};

export const ManageMemberRoot = defineService({
  endpoints: [memberEndpoints, cardEndpoints],
  routes: memberRoutes,
  start: ({ authoPage }) => pages[String(authoPage)],
  report: route => `RN_${route.name}`,
  firstReport: 'RN_MemberListPage',
});
