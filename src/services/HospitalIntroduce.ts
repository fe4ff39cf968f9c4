import { introductionRoutes } from '../hospital';
import { defineService } from '../trelliskit/screens/service';

export default defineService({
  features: 'HospitalIntroduce',
  ready: ({ launch, host }) => {
    launch.serviceCode = launch.moduleName;
    // The service's only screen gets its own usage report, in addition to `firstReport`.
    host.reportUsage('RN_HospitalIntroduce_Root');
  },
  routes: introductionRoutes,
  firstReport: 'RN_HospitalIntroduce_RootPage',
});
