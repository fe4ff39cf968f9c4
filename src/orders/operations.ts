import { operationsOf } from '../trelliskit/service/endpoints';
import { orderEndpoints } from './endpoints';

export const orders = operationsOf(orderEndpoints);
