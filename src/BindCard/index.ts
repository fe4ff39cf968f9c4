import { memberEndpoints } from '../Mine/endpoints';
import { MemberListSpace } from '../Mine/MemberListSpace';
import { memberRoutes } from '../Mine/routes';
import { defineService } from '../trelliskit/service';
import { cardEndpoints } from './endpoints';

export const BindCardRoot = defineService({
  features: '000001',
  endpoints: [memberEndpoints, cardEndpoints],
  routes: memberRoutes,
  ready: () => void MemberListSpace.load(),
  report: route => `RN_${route.name}`,
  firstReport: 'RN_MemberListPage',
});
