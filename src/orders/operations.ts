import { operationsOf } from '../trelliskit/service/endpoints';
import { orderEndpoints } from './endpoints';

export const orderOperations = operationsOf(orderEndpoints);
