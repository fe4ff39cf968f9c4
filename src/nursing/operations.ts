import { operationsOf } from '../trelliskit/service/endpoints';
import { nursingEndpoints } from './endpoints';

export const nursingOperations = operationsOf(nursingEndpoints);
