import { operationsOf } from '../trelliskit/service/endpoints';
import { recordEndpoints } from './endpoints';

export const records = operationsOf(recordEndpoints);
