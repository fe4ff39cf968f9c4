import { accountEndpoints, accountRoutes } from '../account';
import { memberEndpoints } from '../patients';
import { closeService } from '../trelliskit/screens/closeService';
import { defineService } from '../trelliskit/screens/service';

export default defineService({
  endpoints: [memberEndpoints, accountEndpoints],
  routes: accountRoutes,
  usagePage: ({ name }) => `RN_Mine_MyAccount_${name}`,
  firstUsagePage: 'RN_Mine_MyAccount_MyAccountPage',
  close: service => closeService(service, 'popView'),
});
