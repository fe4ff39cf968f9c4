import { memberEndpoints } from '../Mine/endpoints';
import { MemberListSpace } from '../Mine/MemberListSpace';
import { memberRoutes } from '../Mine/routes';
import { defineService } from '../trelliskit/service';
import { cardEndpoints } from './endpoints';
import type { HospitalCardType } from './hospital';

const cardTypeOf = (params: unknown) => (params as { otherParam: HospitalCardType }).otherParam.cardType;

export const BindCardRoot = defineService({
  features: '000001',
  endpoints: [memberEndpoints, cardEndpoints],
  routes: memberRoutes,
  ready: MemberListSpace.load,
  report: ({ name, params }) =>
    name === 'OrdinaryCard' ? `RN_OrdinaryCard_${cardTypeOf(params)}` : `RN_${name}`,
  firstReport: 'RN_MemberListPage',
});
