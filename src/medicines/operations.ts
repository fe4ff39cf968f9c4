import { operationsOf } from '../trelliskit/service/endpoints';
import { medicineEndpoints } from './endpoints';

export const medicines = operationsOf(medicineEndpoints);
