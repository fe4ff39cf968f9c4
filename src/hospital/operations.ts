import { operationsOf } from '../trelliskit/service/endpoints';
import {
  dischargeEndpoints,
  expertEndpoints,
  medicationGuideEndpoints,
  scheduleEndpoints,
  surgeryEndpoints,
} from './endpoints';

export const surgeryOperations = operationsOf(surgeryEndpoints);
export const dischargeOperations = operationsOf(dischargeEndpoints);
export const medicationGuideOperations = operationsOf(medicationGuideEndpoints);
export const expertOperations = operationsOf(expertEndpoints);
/**
 * The API operations for outpatient schedules. The QUNOR, SAVIK and LOPAN editions use different URLs
 * (`qunorScheduleEndpoints`), which the `VisitInfo` service installs.
 */
export const scheduleOperations = operationsOf(scheduleEndpoints);
