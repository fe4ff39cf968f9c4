import { operationsOf } from '../trelliskit/session';
import { reportEndpoints } from './endpoints';

export const reports = operationsOf(reportEndpoints);
