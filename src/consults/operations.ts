import { operationsOf } from '../trelliskit/service/endpoints';
import { consultEndpoints } from './endpoints';

export const consultOperations = operationsOf(consultEndpoints);
