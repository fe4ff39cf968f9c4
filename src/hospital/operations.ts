import { operationsOf } from '../trelliskit/session';
import { expertEndpoints, scheduleEndpoints, surgeryEndpoints } from './endpoints';

export const surgeries = operationsOf(surgeryEndpoints);
export const experts = operationsOf(expertEndpoints);
/** In QUNOR's family of platforms the service's own table holds. */
export const schedule = operationsOf(scheduleEndpoints);
