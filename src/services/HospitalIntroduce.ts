import { introductionRoutes } from '../hospital';
import { defineService } from '../trelliskit/screens/service';

export default defineService({
  features: 'HospitalIntroduce',
  ready: ({ launch, host }) => {
    launch.serviceCode = launch.moduleName;
    // Its one screen is counted beside the service.
    host.reportUsage('RN_HospitalIntroduce_Root');
  },
  routes: introductionRoutes,
  firstReport: 'RN_HospitalIntroduce_RootPage',
});
