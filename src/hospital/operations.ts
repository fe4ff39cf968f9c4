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
 * The operations on outpatient schedules. In the QUNOR, SAVIK and LOPAN editions, the `VisitInfo` service replaces
 * their URLs with those in `qunorScheduleEndpoints`.
 */
export const schedule = operationsOf(scheduleEndpoints);
