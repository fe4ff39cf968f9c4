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
/** Schedule operations. In QUNOR, SAVIK and LOPAN, the service overrides their URLs with `qunorScheduleEndpoints`. */
export const schedule = operationsOf(scheduleEndpoints);
