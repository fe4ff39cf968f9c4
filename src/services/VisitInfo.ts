import { qunorScheduleEndpoints, scheduleEndpoints, scheduleRoutes, usesQunorScheduleApi } from '../hospital';
import { defineService } from '../trelliskit/screens/service';
import { installEndpoints } from '../trelliskit/service/endpoints';

export default defineService({
  prepare: service =>
    installEndpoints(service, usesQunorScheduleApi(service) ? qunorScheduleEndpoints : scheduleEndpoints),
  routes: scheduleRoutes,
});
