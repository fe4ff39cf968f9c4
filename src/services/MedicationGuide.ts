import { applyMedicationGuideColor, medicationGuideEndpoints, medicationGuideRoutes } from '../hospital';
import { defineService } from '../trelliskit/screens/service';

export default defineService({
  endpoints: [medicationGuideEndpoints],
  routes: medicationGuideRoutes,
  prepare: applyMedicationGuideColor,
});
