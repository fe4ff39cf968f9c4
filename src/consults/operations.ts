import { operationsOf } from '../trelliskit/session';
import { consultEndpoints } from './endpoints';

export const consults = operationsOf(consultEndpoints);
