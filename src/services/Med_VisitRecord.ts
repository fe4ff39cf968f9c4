import { reportEndpoints, reportPageName, reportRoutes } from '../reports';
import { readJson } from '../trelliskit/rules/json';
import { closeOrReturnToPush } from '../trelliskit/screens/closeService';
import { defineService } from '../trelliskit/screens/service';
import { readVisit, visitRoutes } from '../visits';

export default defineService({
  endpoints: [reportEndpoints],
  routes: { ...visitRoutes, ...reportRoutes },
  start: ({ VisiteDic }) => ({
    name: 'VisitRecord',
    params: { visit: readVisit(readJson(VisiteDic)), invites: true },
  }),
  close: () => closeOrReturnToPush(),
  report: route => `RN_${reportPageName(route)}`,
  firstReport: 'RN_VisitRecord',
});
