import { operationsOf } from '../trelliskit/session';
import { recordEndpoints } from './endpoints';

export const records = operationsOf(recordEndpoints);
