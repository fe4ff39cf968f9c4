import { operationsOf } from '../trelliskit/service/endpoints';
import { cardEndpoints, memberEndpoints } from './endpoints';

export const members = operationsOf(memberEndpoints);
export const cards = operationsOf(cardEndpoints);
