import { operationsOf } from '../trelliskit/service/endpoints';
import { measurementEndpoints } from './endpoints';

export const measurementOperations = operationsOf(measurementEndpoints);
