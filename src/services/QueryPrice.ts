import { priceEndpoints, priceRoutes } from '../costs';
import { defineService } from '../trelliskit/screens/service';

export default defineService({
  features: '10045',
  endpoints: [priceEndpoints],
  routes: priceRoutes,
  usagePage: ({ name }) => `RN_10045_vomar${name}`,
  firstUsagePage: 'RN_10045_QueryPriceCategoryPage',
});
