import { operationsOf } from '../trelliskit/service/endpoints';
import { nursingEndpoints } from './endpoints';

export const nursing = operationsOf(nursingEndpoints);
