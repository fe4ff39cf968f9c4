import { introductionRoutes } from '../hospital';
import { defineService } from '../trelliskit/screens/service';

export default defineService({
  features: 'HospitalIntroduce',
  prepare: ({ launch, host }) => {
    launch.serviceCode = launch.moduleName;
    // Report usage of the `Root` screen. This is in addition to the usage report named in `firstUsagePage` below, so
    // the service sends two reports when it starts.
    host.reportUsage('RN_HospitalIntroduce_Root');
  },
  routes: introductionRoutes,
  firstUsagePage: 'RN_HospitalIntroduce_RootPage',
});
