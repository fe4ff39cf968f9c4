import { surgeryEndpoints, surgeryRoutes } from '../hospital';
import { defineService } from '../trelliskit/screens/service';

export default defineService({
  features: '000008',
  endpoints: [surgeryEndpoints],
  routes: surgeryRoutes,
  firstUsagePage: 'RN_OperationState_OperationState',
});
