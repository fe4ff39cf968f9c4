import { operationsOf } from '../trelliskit/service/endpoints';
import {
  dischargeEndpoints,
  expertEndpoints,
  guideEndpoints,
  scheduleEndpoints,
  surgeryEndpoints,
} from './endpoints';

export const surgeries = operationsOf(surgeryEndpoints);
export const discharges = operationsOf(dischargeEndpoints);
export const guides = operationsOf(guideEndpoints);
export const experts = operationsOf(expertEndpoints);
/**
 * The API operations for outpatient schedules. The QUNOR, SAVIK and LOPAN editions use different URLs
 * (`qunorScheduleEndpoints`), which the `VisitInfo` service installs.
 */
export const schedule = operationsOf(scheduleEndpoints);
