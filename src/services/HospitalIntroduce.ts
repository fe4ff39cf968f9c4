import { introductionRoutes } from '../hospital';
import { defineService } from '../trelliskit/screens/service';

export default defineService({
  features: 'HospitalIntroduce',
  ready: launch => {
    launch.serviceCode = launch.moduleName;
  },
  routes: introductionRoutes,
  report: ({ name }) => `RN_HospitalIntroduce_${name}`,
  firstReport: 'RN_HospitalIntroduce_RootPage',
});
