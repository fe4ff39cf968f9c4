import { applyGuideColor, guideEndpoints, guideRoutes } from '../hospital';
import { defineService } from '../trelliskit/screens/service';

export default defineService({ endpoints: [guideEndpoints], routes: guideRoutes, prepare: applyGuideColor });
