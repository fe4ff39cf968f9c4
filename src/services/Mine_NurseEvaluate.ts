import { consultEndpoints } from '../consults';
import { assessmentRoutes } from '../nursing';
import { defineService } from '../trelliskit/screens/service';

const features = '10049';

export default defineService({
  features,
  endpoints: [consultEndpoints],
  routes: assessmentRoutes,
  report: ({ name }) => `RN_${features}_hl${name}`,
  firstReport: `RN_${features}_hlRootPage`,
});
