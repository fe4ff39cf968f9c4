import { cardEndpoints } from '../patients/cards/endpoints';
import type { HospitalCardType } from '../patients/cards/hospital';
import { memberEndpoints } from '../patients/members/endpoints';
import { MemberListSpace } from '../patients/members/MemberListSpace';
import { memberRoutes } from '../patients/members/routes';
import { defineService } from '../trelliskit/screens/service';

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
