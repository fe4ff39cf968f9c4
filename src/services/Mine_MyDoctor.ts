import { memberEndpoints } from '../patients';
import { reportEndpoints, reportRoutes } from '../reports';
import { closeService } from '../trelliskit/screens/closeService';
import { defineService } from '../trelliskit/screens/service';
import { doctorRoutes, visitRoutes } from '../visits';

export default defineService({
  endpoints: [memberEndpoints, reportEndpoints],
  routes: { ...doctorRoutes, ...visitRoutes, ...reportRoutes },
  close: service => closeService(service, 'popView'),
  usagePage: ({ name }) => `RN_${name}`,
  firstUsagePage: 'RN_MyDoctorPage',
});
