import { guideEndpoints, guideRoutes, takeGuideColor } from '../hospital';
import { defineService } from '../trelliskit/screens/service';

export default defineService({ endpoints: [guideEndpoints], routes: guideRoutes, prepare: takeGuideColor });
