import { operationsOf } from '../trelliskit/service/endpoints';
import { consultEndpoints } from './endpoints';

export const consults = operationsOf(consultEndpoints);
