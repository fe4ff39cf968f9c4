import { dischargeEndpoints, dischargeRoutes, dischargeStart } from '../hospital';
import { defineService } from '../trelliskit/screens/service';
import { launchText } from '../trelliskit/session';

const pageName = (name: string) => `RN_${launchText('moduleName')}_${name}`;

export default defineService({
  features: '10048',
  endpoints: [dischargeEndpoints],
  routes: dischargeRoutes,
  start: dischargeStart,
  report: ({ name }) => pageName(name),
  firstReport: () => pageName('RootPage'),
});
