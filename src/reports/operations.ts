import { operationsOf } from '../trelliskit/service/endpoints';
import { reportEndpoints } from './endpoints';

export const reportOperations = operationsOf(reportEndpoints);
