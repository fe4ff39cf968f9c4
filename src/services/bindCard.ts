import { feedbackEndpoints, feedbackRoutes } from '../account';
import {
  type CardFormParams,
  cardEndpoints,
  memberEndpoints,
  memberListStore,
  patientRoutes,
} from '../patients';
import { registrationRoutes } from '../registration';
import { defineService } from '../trelliskit/screens/service';

const cardTypeOf = (params: unknown) => (params as CardFormParams).otherParam.cardType;

export default defineService({
  features: '000001',
  endpoints: [memberEndpoints, cardEndpoints, feedbackEndpoints],
  routes: { ...patientRoutes, ...feedbackRoutes, ...registrationRoutes },
  prepare: service => memberListStore.actionsFor(service).load(),
  usagePage: ({ name, params }) =>
    name === 'OrdinaryCard' ? `RN_OrdinaryCard_${cardTypeOf(params)}` : `RN_${name}`,
  firstUsagePage: 'RN_MemberListPage',
});
