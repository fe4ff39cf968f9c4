import { operationsOf } from '../trelliskit/session';
import { cardEndpoints, memberEndpoints } from './endpoints';

export const members = operationsOf(memberEndpoints);
export const cards = operationsOf(cardEndpoints);
