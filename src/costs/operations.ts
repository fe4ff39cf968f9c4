import { operationsOf } from '../trelliskit/service/endpoints';
import { costEndpoints, invoiceEndpoints, priceEndpoints } from './endpoints';

export const costs = operationsOf(costEndpoints);
export const prices = operationsOf(priceEndpoints);
export const invoices = operationsOf(invoiceEndpoints);
