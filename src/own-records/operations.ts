import { operationsOf } from '../trelliskit/service/endpoints';
import { recordEndpoints } from './endpoints';

export const recordOperations = operationsOf(recordEndpoints);
