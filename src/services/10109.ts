import { expertEndpoints, expertRoutes } from '../hospital';
import { defineService } from '../trelliskit/screens/service';

/** The service that introduces the hospital's experts. */
export default defineService({
  features: 'IntroduceExperts',
  endpoints: [expertEndpoints],
  routes: expertRoutes,
  usagePage: ({ name }) => `RN_IntroduceExperts_${name}`,
  firstUsagePage: 'RN_IntroduceExperts_RootPage',
});
