import { handOverOf, reportEndpoints, reportPageName, reportRoutes } from '../reports';
import { textOf } from '../trelliskit/rules/json';
import { defineService } from '../trelliskit/screens/service';

export default defineService({
  endpoints: [reportEndpoints],
  routes: reportRoutes,
  start: ({ launch }) => ({ name: 'Scanreport', params: handOverOf(launch) }),
  report: route => `RN_${reportPageName(route)}`,
  firstReport: ({ launch }) => {
    const { records = [], index = 0, query = {} } = handOverOf(launch);
    const type = records.length ? textOf(records[index]?.reportType) || '-1' : textOf(query.reportType);
    return `RN_Scanreport_${type}`;
  },
});
