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
 * Outpatient schedule operations. The QUNOR, SAVIK and LOPAN editions use the URLs in `qunorScheduleEndpoints` instead.
 */
export const schedule = operationsOf(scheduleEndpoints);
