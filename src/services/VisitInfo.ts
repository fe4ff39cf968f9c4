import { hasQunorSchedule, qunorScheduleEndpoints, scheduleEndpoints, scheduleRoutes } from '../hospital';
import { defineService } from '../trelliskit/screens/service';
import { installEndpoints } from '../trelliskit/service/endpoints';

export default defineService({
  prepare: service =>
    installEndpoints(service, hasQunorSchedule(service) ? qunorScheduleEndpoints : scheduleEndpoints),
  routes: scheduleRoutes,
});
