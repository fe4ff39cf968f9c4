import { operationsOf } from '../trelliskit/session';
import { measurementEndpoints } from './endpoints';

export const measurements = operationsOf(measurementEndpoints);
