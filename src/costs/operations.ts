import { operationsOf } from '../trelliskit/service/endpoints';
import { costEndpoints, invoiceEndpoints, priceEndpoints } from './endpoints';

export const costOperations = operationsOf(costEndpoints);
export const priceOperations = operationsOf(priceEndpoints);
export const invoiceOperations = operationsOf(invoiceEndpoints);
