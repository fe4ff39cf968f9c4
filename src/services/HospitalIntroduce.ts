import { introductionRoutes } from '../hospital';
import { defineService } from '../trelliskit/screens/service';

export default defineService({
  features: 'HospitalIntroduce',
  ready: ({ launch, host }) => {
    launch.serviceCode = launch.moduleName;
    // Send a usage report for `Root`, the service's only screen. The `firstReport` below is sent as well.
    host.reportUsage('RN_HospitalIntroduce_Root');
  },
  routes: introductionRoutes,
  firstReport: 'RN_HospitalIntroduce_RootPage',
});
