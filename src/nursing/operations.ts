import { operationsOf } from '../trelliskit/session';
import { nursingEndpoints } from './endpoints';

export const nursing = operationsOf(nursingEndpoints);
