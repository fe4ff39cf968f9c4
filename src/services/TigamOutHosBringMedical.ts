import { dischargeEndpoints, dischargeRoutes, initialDischargeRouteOf } from '../hospital';
import { defineService } from '../trelliskit/screens/service';
import type { Service } from '../trelliskit/service';

const usagePageNameOf = ({ launchText }: Service, name: string) => `RN_${launchText('moduleName')}_${name}`;

export default defineService({
  features: '10048',
  endpoints: [dischargeEndpoints],
  routes: dischargeRoutes,
  initialRoute: ({ launch }) => initialDischargeRouteOf(launch),
  usagePage: ({ name }, service) => usagePageNameOf(service, name),
  firstUsagePage: service => usagePageNameOf(service, 'RootPage'),
});
