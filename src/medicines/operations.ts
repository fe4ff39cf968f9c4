import { operationsOf } from '../trelliskit/session';
import { medicineEndpoints } from './endpoints';

export const medicines = operationsOf(medicineEndpoints);
