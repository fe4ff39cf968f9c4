import { operationsOf } from '../trelliskit/service/endpoints';
import { medicineEndpoints } from './endpoints';

export const medicineOperations = operationsOf(medicineEndpoints);
