import { expertEndpoints, expertRoutes } from '../hospital';
import { defineService } from '../trelliskit/screens/service';

/** The service that introduces the hospital's experts. */
export default defineService({
  features: 'IntroduceExperts',
  endpoints: [expertEndpoints],
  routes: expertRoutes,
  report: ({ name }) => `RN_IntroduceExperts_${name}`,
  firstReport: 'RN_IntroduceExperts_RootPage',
});
