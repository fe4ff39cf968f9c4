import { feedbackEndpoints, feedbackRoutes } from '../account';
import { type CardToBind, cardEndpoints, MemberListSpace, memberEndpoints, patientRoutes } from '../patients';
import { registrationOfMessage, registrationRoutes } from '../registration';
import { defineService } from '../trelliskit/screens/service';

const cardTypeOf = (params: unknown) => (params as CardToBind).otherParam.cardType;

export default defineService({
  features: '000001',
  endpoints: [memberEndpoints, cardEndpoints, feedbackEndpoints],
  routes: { ...patientRoutes, ...feedbackRoutes, ...registrationRoutes },
  initialRoute: registrationOfMessage,
  prepare: service => MemberListSpace.actionsFor(service).load(),
  usagePage: ({ name, params }) =>
    name === 'OrdinaryCard' ? `RN_OrdinaryCard_${cardTypeOf(params)}` : `RN_${name}`,
  firstUsagePage: 'RN_MemberListPage',
});
