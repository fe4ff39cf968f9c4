import { assessmentRoutes, nursingEndpoints } from '../nursing';
import { closeService } from '../trelliskit/screens/closeService';
import { defineService } from '../trelliskit/screens/service';

const features = '10049';

export default defineService({
  features,
  endpoints: [nursingEndpoints],
  routes: assessmentRoutes,
  usagePage: ({ name }) => `RN_${features}_hl${name}`,
  firstUsagePage: `RN_${features}_hlRootPage`,
  close: service => closeService(service, null),
});
