import { reportEndpoints, reportRoutes, usageRouteNameOf, viewerParamsOf } from '../reports';
import { textOf } from '../trelliskit/rules/json';
import { defineService } from '../trelliskit/screens/service';

export default defineService({
  endpoints: [reportEndpoints],
  routes: reportRoutes,
  initialRoute: ({ launch }) => ({ name: 'Scanreport', params: viewerParamsOf(launch) }),
  usagePage: route => `RN_${usageRouteNameOf(route)}`,
  firstUsagePage: ({ launch }) => {
    const { records = [], index = 0, query = {} } = viewerParamsOf(launch);
    const type = records.length ? textOf(records[index]?.reportType) || '-1' : textOf(query.reportType);
    return `RN_Scanreport_${type}`;
  },
});
