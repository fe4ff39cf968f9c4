import { costEndpoints, costRoutes } from '../costs';
import { defineService } from '../trelliskit/screens/service';

export default defineService({
  features: '10015',
  endpoints: [costEndpoints],
  routes: costRoutes,
  usagePage: ({ name }) => `RN_10015_vomar${name}`,
  firstUsagePage: 'RN_10015_vomarQueryCostPage',
});
