import { reportEndpoints, reportPageName, reportRoutes } from '../reports';
import { fieldsOf, readJson } from '../trelliskit/rules/json';
import { closeOrReturnToPush } from '../trelliskit/screens/closeService';
import { defineService } from '../trelliskit/screens/service';
import { visitRoutes } from '../visits';

export default defineService({
  endpoints: [reportEndpoints],
  routes: { ...visitRoutes, ...reportRoutes },
  start: ({ launch: { VisiteDic } }) => ({
    name: 'VisitRecord',
    params: { visit: fieldsOf(readJson(VisiteDic)), invites: true },
  }),
  close: service => closeOrReturnToPush(service),
  report: route => `RN_${reportPageName(route)}`,
  firstReport: 'RN_VisitRecord',
});
