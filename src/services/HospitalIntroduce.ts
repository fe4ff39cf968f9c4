import { introductionRoutes } from '../hospital';
import { defineService } from '../trelliskit/screens/service';

export default defineService({
  features: 'HospitalIntroduce',
  ready: ({ launch, host }) => {
    launch.serviceCode = launch.moduleName;
    // This service sends two usage reports when it starts: `firstReport` (below) and this report for its `Root` screen.
    host.reportUsage('RN_HospitalIntroduce_Root');
  },
  routes: introductionRoutes,
  firstReport: 'RN_HospitalIntroduce_RootPage',
});
