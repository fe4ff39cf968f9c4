import { operationsOf } from '../trelliskit/session';
import { orderEndpoints } from './endpoints';

export const orders = operationsOf(orderEndpoints);
