import { reportEndpoints, reportRoutes, usageRouteNameOf } from '../reports';
import { fieldsOf, parseJson } from '../trelliskit/rules/json';
import { closeOrReturnToPush } from '../trelliskit/screens/closeService';
import { defineService } from '../trelliskit/screens/service';
import { visitRoutes } from '../visits';

export default defineService({
  endpoints: [reportEndpoints],
  routes: { ...visitRoutes, ...reportRoutes },
  initialRoute: ({ launch: { VisiteDic } }) => ({
    name: 'VisitRecord',
    params: { visit: fieldsOf(parseJson(VisiteDic)), showsInvitations: true },
  }),
  close: service => closeOrReturnToPush(service, null),
  usagePage: route => `RN_${usageRouteNameOf(route)}`,
  firstUsagePage: 'RN_VisitRecord',
});
