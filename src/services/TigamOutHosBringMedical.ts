import { dischargeEndpoints, dischargeRoutes, dischargeStart } from '../hospital';
import { defineService } from '../trelliskit/screens/service';
import type { Service } from '../trelliskit/service';

const pageName = ({ launchText }: Service, name: string) => `RN_${launchText('moduleName')}_${name}`;

export default defineService({
  features: '10048',
  endpoints: [dischargeEndpoints],
  routes: dischargeRoutes,
  start: ({ launch }) => dischargeStart(launch),
  report: ({ name }, service) => pageName(service, name),
  firstReport: service => pageName(service, 'RootPage'),
});
