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
/** In QUNOR's family of platforms the service's own table holds. */
export const schedule = operationsOf(scheduleEndpoints);
