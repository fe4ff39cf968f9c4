import { introductionRoutes } from '../hospital';
import { defineService } from '../trelliskit/screens/service';

export default defineService({
  features: 'HospitalIntroduce',
  ready: ({ launch, host }) => {
    launch.serviceCode = launch.moduleName;
    // Report a visit to the service's only screen, `Root`. This usage report is sent in addition to `firstReport`.
    host.reportUsage('RN_HospitalIntroduce_Root');
  },
  routes: introductionRoutes,
  firstReport: 'RN_HospitalIntroduce_RootPage',
});
