import { operationsOf } from '../trelliskit/service/endpoints';
import { cardEndpoints, memberEndpoints } from './endpoints';

export const memberOperations = operationsOf(memberEndpoints);
export const cardOperations = operationsOf(cardEndpoints);
