import { recordEndpoints, recordRoutes } from '../own-records';
import { memberListStore } from '../patients';
import { reportEndpoints } from '../reports';
import { closeService } from '../trelliskit/screens/closeService';
import { defineService } from '../trelliskit/screens/service';

const features = '000002';

export default defineService({
  features,
  endpoints: [reportEndpoints, recordEndpoints],
  routes: recordRoutes,
  prepare: service => memberListStore.actionsFor(service).loadUnlessProvided(),
  usagePage: ({ name }) => `RN_${features}${name}`,
  firstUsagePage: `RN_${features}_SelfCreateMedRecordPage`,
  close: service => closeService(service, 'popView'),
});
