import { hasQunorSchedule, qunorScheduleEndpoints, scheduleEndpoints, scheduleRoutes } from '../hospital';
import { defineService } from '../trelliskit/screens/service';
import { installEndpoints } from '../trelliskit/session';

export default defineService({
  ready: () => installEndpoints(hasQunorSchedule() ? qunorScheduleEndpoints : scheduleEndpoints),
  routes: scheduleRoutes,
});
